/*
 * Keeps the framed pictures of a story in two dictionaries, one for pictures beside the characters
 * and one for those sent as messages, so one key can be in use in both at once. The public methods
 * pick the dictionary, and Build, Clear and ClearAll work on whichever they are given. An entry
 * and its scene object go together: Build clones a template and records it, Clear drops the record
 * and destroys the clone.
 */
using RvAppBase.Adv;

namespace Clubroom.Client.Story;

/// <summary>A framed picture that a story shows beside its characters.</summary>
public sealed record AdvIllustrationBox(string Key, SceneObject Root)
{
    /// <summary>
    /// Looked up once, when the record is made; null if the root has nothing at that path.
    /// </summary>
    public Image? Image { get; } = Root.Find("Pos/Illustration")?.Get<Image>();
}

/// <summary>The framed pictures of a story by their keys; those that are sent as messages have keys of their own.</summary>
public sealed class IllustrationBoxInstanceManager : AdvInstanceManagerBase
{
    private readonly Dictionary<string, AdvIllustrationBox> _InstanceList = [];
    private readonly Dictionary<string, AdvIllustrationBox> _LineInstanceList = [];

    public AdvIllustrationBox? GetIllustrationBox(string key) => _InstanceList.GetValueOrDefault(key);

    /// <summary>
    /// Throws on an unknown key, where GetIllustrationBox returns null, so the box must have been
    /// built first.
    /// </summary>
    public AdvIllustrationBox GetLineIllustrationBox(string key) =>
        _LineInstanceList.GetValueOrDefault(key) ?? throw new KeyNotFoundException($"[ADV]対象のKeyのオブジェクトが存在しません！ ---> {key}");

    public List<AdvIllustrationBox> GetIllustrationBoxs() => [.. _InstanceList.Values];

    public List<AdvIllustrationBox> GetLineIllustrationBoxs() => [.. _LineInstanceList.Values];

    public AdvIllustrationBox GetIllustrationBoxObject(string key, Transform? parent, SceneObject template) => Build(_InstanceList, key, parent, template);

    public AdvIllustrationBox GetLineIllustrationBoxObject(string key, Transform? parent, SceneObject template) => Build(_LineInstanceList, key, parent, template);

    public void ClearIllustrationBox(string key) => Clear(_InstanceList, key);

    public void ClearLineIllustrationBox(string key) => Clear(_LineInstanceList, key);

    public void AllClearIllustrationBox() => ClearAll(_InstanceList);

    public void AllClearLineIllustrationBox() => ClearAll(_LineInstanceList);

    public override void Dispose()
    {
        AllClearIllustrationBox();
        AllClearLineIllustrationBox();
    }

    private static AdvIllustrationBox Build(Dictionary<string, AdvIllustrationBox> boxes, string key, Transform? parent, SceneObject template)
    {
        // Checked before anything changes, so a missing parent leaves a box already under this key
        // in place.
        if (parent is null)
            throw new InvalidOperationException($"[ADV]イラストボックスを配置する親オブジェクトが存在しません！ ---> {key}");
        // Without this, a former box with the same key would stay in the scene with no entry left
        // to destroy it by.
        Clear(boxes, key);
        var root = template.Clone(parent.Owner);
        root.Active = true;
        root.Transform.LocalPosition = default;
        return boxes[key] = new(key, root);
    }

    private static void Clear(Dictionary<string, AdvIllustrationBox> boxes, string key)
    {
        // An unknown key does nothing, so clearing twice does no harm.
        if (boxes.Remove(key, out var box))
            box.Root.Destroy();
    }

    private static void ClearAll(Dictionary<string, AdvIllustrationBox> boxes)
    {
        // Loops over a copy of the keys, because Clear takes entries out of the same dictionary.
        foreach (var key in boxes.Keys.ToArray())
            Clear(boxes, key);
    }
}
