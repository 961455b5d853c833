namespace RvAppBase.Adv;

/// <summary>A story's script, ready to be played: its pages in their order.</summary>
public sealed class AdvData
{
    public List<Block> BlockList { get; } = [];

    /// <summary>Does something with every command, in the order of the script.</summary>
    public void CommandAction(Action<AdvCommandBase> action)
    {
        foreach (var command in BlockList.SelectMany(block => block.Commands))
            action(command);
    }
}

/// <summary>A page: what is shown from one tap to the next.</summary>
public sealed class Block
{
    /// <summary>The page is played only if all of these flags are set.</summary>
    public List<string> FlagKeywords { get; } = [];

    public List<Entry> Entries { get; } = [];

    public Message Message { get; } = new();

    public IEnumerable<AdvCommandBase> Commands => Entries.SelectMany(entry => entry.Commands);
}

/// <summary>A step of a page: commands that start together, and the part of the page's text that is typed with them.</summary>
public sealed class Entry
{
    /// <summary>How many steps the page had before this one.</summary>
    public int Count;

    /// <summary>How many seconds pass before the step begins.</summary>
    public float WaitTime;

    /// <summary>Whether the step shows a part of the page's text.</summary>
    public bool IsMessageQueue;

    /// <summary>Which part of the text it is.</summary>
    public int MessageQueueIndex;

    public List<AdvCommandBase> Commands { get; } = [];

    internal bool IsEmpty => !IsMessageQueue && WaitTime <= 0 && Commands.Count == 0;
}
