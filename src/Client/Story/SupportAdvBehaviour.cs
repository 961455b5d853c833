using System.Reflection;
using Clubroom.Client.Story.Commands;
using RvAppBase.Adv;

namespace Clubroom.Client.Story;

/// <summary>Lists for writers of stories what a script shows and plays, without playing it.</summary>
public sealed class SupportAdvBehaviour : AdvBehaviour
{
    private static readonly string[] Kinds = ["Character", "Background", "Still", "IllustrationBox", "Emotion", "Bgm", "Se", "Voice", "Movie"];

    /// <summary>An asset and the first command that names it, as scripts write it.</summary>
    public sealed record CommandData(string Path, string Text);

    /// <summary>The commands by the assets that they name first.</summary>
    public Dictionary<string, string> CommandList { get; } = [];

    /// <summary>The assets by their kind.</summary>
    public IReadOnlyDictionary<string, List<CommandData>> CategoryList { get; private set; } = new Dictionary<string, List<CommandData>>();

    /// <param name="callback">Called when the lists are made.</param>
    /// <param name="onFailure">Told why the script can't be read.</param>
    public void Init(AdvLinker advLinker, Action callback, Action<Exception> onFailure)
    {
        if (advLinker.IsScriptMode)
        {
            Read(AdvModel.OfScript(advLinker.ScriptText), advLinker.ScriptText);
            return;
        }
        var path = Rpath.ScenarioScript(advLinker.StoryType, advLinker.AdvId);
        AssetManager.Load<string>(path, false, script => Read(path, script));

        void Read(AdvModel model, string? script)
        {
            try
            {
                List(model, script, advLinker);
            }
            catch (Exception error)
            {
                onFailure(error);
                return;
            }
            callback();
        }
    }

    private void List(AdvModel model, string? script, AdvLinker story)
    {
        Model = model;
        model.Arguments[nameof(ScenarioVoicePlayCommand.ScenarioVoiceInfo)] = new ScenarioVoicePlayCommand.ScenarioVoiceInfo(true, story.StoryType, story.AdvId);
        CommandList.Clear();
        AdvParser.Parse(script, isResources: story.IsScriptMode).CommandAction(command =>
        {
            foreach (var path in command.GetAssetPaths(this).Keys)
                CommandList.TryAdd(path, $"@{command.GetType().GetCustomAttribute<AdvCommandAttribute>()!.Phrase}");
        });
        var sorted = CommandList.ToLookup(asset => Array.Find(Kinds, kind => asset.Key.Contains(kind, StringComparison.Ordinal)), asset => new CommandData(asset.Key, asset.Value));
        CategoryList = Kinds.ToDictionary(kind => kind, kind => sorted[kind].ToList());
    }
}
