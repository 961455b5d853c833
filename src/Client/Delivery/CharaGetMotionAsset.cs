using Clubroom.Client.Screens.Cards;
using static Define.Rarity;

namespace Clubroom.Client.Delivery;

/// <summary>Loads all that the presentation of new cards shows and plays before it starts, and keeps it until it ends.</summary>
public sealed class CharaGetMotionAsset
{
    /// <summary>The voice with which a student calls the player.</summary>
    internal const int UserCallVoice = 171;

    /// <summary>The voice of a card that is new to the player.</summary>
    private const int NewCardVoice = 1;

    private readonly Dictionary<string, object?> _PreloadAssetList = [];

    public bool IsPreloadFinished { get; private set; }

    /// <param name="cards">The cards of the presentation with their over-limit counts.</param>
    public void LoadAsset(IEnumerable<(int MstCardId, int OverLimitNum)> cards, Action onComplete)
    {
        var paths = cards.SelectMany(card => PathsOf(card.MstCardId, card.OverLimitNum)).Distinct().ToArray();
        var missing = paths.Length;
        if (missing == 0)
            Finish();
        foreach (var path in paths)
        {
            AssetManager.Load(path, true, asset =>
            {
                _PreloadAssetList[path] = asset;
                if (--missing == 0)
                    Finish();
            });
        }

        void Finish()
        {
            IsPreloadFinished = true;
            onComplete();
        }
    }

    public bool Contains(string path) => _PreloadAssetList.ContainsKey(path);

    /// <summary>A loaded asset; nothing if it is of another type.</summary>
    public T? GetAsset<T>(string path) where T : class => _PreloadAssetList.TryGetValue(path, out var asset)
        ? asset as T
        : throw new InvalidOperationException("【CharaGetMotion】asset not preloaded : " + path);

    public void UnloadAsset()
    {
        foreach (var path in _PreloadAssetList.Keys)
            AssetManager.Unload(path);
        _PreloadAssetList.Clear();
    }

    private static IEnumerable<string> PathsOf(int cardId, int overLimit)
    {
        var card = MasterUtil.Get<MstCards>(cardId);
        yield return Rpath.StandCharaSilhouette(card.mstCharacterId);
        yield return Rpath.StandCharaSilhouetteGlow(card.mstCharacterId);
        yield return Rpath.CardImage(card.id, 0);
        foreach (var path in CardThumbnailUtil.GetAssetPathDictionary(card.id, overLimit).Keys)
            yield return path;
        yield return Rpath.CardStillPath(card.id, false);
        if (overLimit > 0)
            yield return Rpath.CardStillPath(card.id, true);
        if ((RarityType)card.rarity == RarityType.SSR)
            yield return Rpath.CardSignLarge(card.mstCharacterId);
        yield return Rpath.Voice(card.mstCharacterId, UserCallVoice);
        // Not every card has a voice of its own.
        if (overLimit == 0 && AssetManager.Contains(Rpath.CardVoice(card.id, NewCardVoice)))
            yield return Rpath.CardVoice(card.id, NewCardVoice);
    }
}
