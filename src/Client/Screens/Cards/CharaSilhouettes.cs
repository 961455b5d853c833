/*
 * Draws the dark figures of the cards in coloured layers and lets their colours rise by clips. The
 * root first sets a view, either all cards in line or one card zoomed in on, which attaches each
 * card to a silhouette; the matching colour change is played after that. A lone card uses the solo
 * silhouette in both views. Colours come from the card's draw data, or from its rarity if it has
 * none. Dispose drops the pictures and turns the silhouettes off until they are attached again.
 */
using Clubroom.Client.Media.Animation;
using static Define.Rarity;
using static MasterModel.GachaMotionDefine;

namespace Clubroom.Client.Screens.Cards;

/// <summary>One silhouette, in layers of four colours.</summary>
public sealed class CharaSilhouetteBehaviour : Component
{
    private readonly ClipPlayer _Animation = null!;
    private readonly SceneObject _CharacterBlue_Trans = null!, _CharacterSilver_Trans = null!, _CharacterGold_Trans = null!, _CharacterRainbow_Trans = null!;

    // Every picture of the student's shape, and every picture of the light around it.
    private readonly Image[] _Character_Images = [], _Glow_Images = [];

    /// <summary>How many colours a card's silhouette rises while all stand in line; the first card comes to its last colour there.</summary>
    public static int RiseInLine(CharaGetMotionModel card) =>
        card.CharaSilhouetteData is { } colours ? Math.Max(0, LastColourInLine(card) - colours.firstColor) : 0;

    /// <summary>
    /// Needs a card whose MstCard was found and whose two silhouette pictures are among the loaded
    /// assets. It can be called again for another card without Dispose in between.
    /// </summary>
    public void Attach(CharaGetMotionModel card, CharaGetMotionAsset assets, SilhouetteType type)
    {
        Owner.Active = true;
        _Animation.StopSafe();
        _Animation.SetFirst(ANIM_SILHOUETTE_RARE_CHANGE_NONE);

        // The layers are switched after SetFirst, so that this choice stands over whatever the
        // clip's first frame sets. Exactly one layer matches a known colour.
        var colour = ColourOf(card, type);
        foreach (var (layer, its) in new[]
        {
            (_CharacterBlue_Trans, SilhouetteColor.Blue), (_CharacterSilver_Trans, SilhouetteColor.Silver),
            (_CharacterGold_Trans, SilhouetteColor.Gold), (_CharacterRainbow_Trans, SilhouetteColor.Rainbow),
        })
            layer.Active = its == colour;
        Show(_Character_Images, assets.GetAsset<Sprite>(Rpath.StandCharaSilhouette(card.MstCard!.mstCharacterId)));
        Show(_Glow_Images, assets.GetAsset<Sprite>(Rpath.StandCharaSilhouetteGlow(card.MstCard.mstCharacterId)));
    }

    /// <summary>
    /// Does nothing without draw data, as a colour taken from rarity has nowhere to rise.
    /// </summary>
    public void PlayFirstColorChangeAnimation(CharaGetMotionModel card)
    {
        if (card.CharaSilhouetteData is not { } colours)
            return;
        // The clips stand in the order of the colours, each named after the colour it ends in.
        // With firstColor 1 and a rise of 2, none is skipped and silver, then gold, are played;
        // with firstColor 2 and the same rise it is gold, then rainbow.
        string[] clips = [ANIM_SILHOUETTE_RARE_CHANGE_SILVER, ANIM_SILHOUETTE_RARE_CHANGE_GOLD, ANIM_SILHOUETTE_RARE_CHANGE_RAINBOW];
        Play([.. clips.Skip(colours.firstColor - 1).Take(RiseInLine(card))]);
    }

    /// <summary>
    /// Covers the rise from the second colour to the third in one clip, so a jump over several
    /// colours isn't played step by step. A pair without an entry, such as two equal colours, gets
    /// the clip for no change.
    /// </summary>
    public void PlaySecondColorChangeAnimation(CharaGetMotionModel card)
    {
        if (card.CharaSilhouetteData is { } colours)
        {
            Play([((SilhouetteColor)colours.secondColor, (SilhouetteColor)colours.thirdColor) switch
            {
                (SilhouetteColor.Gold, SilhouetteColor.Rainbow) => ANIM_SILHOUETTE_RARE_CHANGE_G_TO_R,
                (SilhouetteColor.Silver, SilhouetteColor.Rainbow) => ANIM_SILHOUETTE_RARE_CHANGE_S_TO_R,
                (SilhouetteColor.Blue, SilhouetteColor.Gold) => ANIM_SILHOUETTE_RARE_CHANGE_B_TO_G,
                (SilhouetteColor.Blue, SilhouetteColor.Rainbow) => ANIM_SILHOUETTE_RARE_CHANGE_B_TO_R,
                _ => ANIM_SILHOUETTE_RARE_CHANGE_NONE,
            }]);
        }
    }

    /// <summary>Lets go of the pictures.</summary>
    public void Dispose()
    {
        _Animation.StopSafe();
        Show(_Character_Images, null);
        Show(_Glow_Images, null);
        Owner.Active = false;
    }

    /// <summary>
    /// Needs draw data, which RiseInLine checks first, and an AnimationIndex set beforehand. With
    /// the colours 1, 2 and 4, the card at index 0 rises by 3 in line, while one at index 5 rises
    /// by 1 and keeps the rest for the zoom.
    /// </summary>
    private static int LastColourInLine(CharaGetMotionModel card) =>
        card.AnimationIndex == 0 ? card.CharaSilhouetteData!.thirdColor : card.CharaSilhouetteData!.secondColor;

    /// <summary>
    /// Without draw data the type makes no difference: rarity gives the same colour at each stage.
    /// </summary>
    private static SilhouetteColor ColourOf(CharaGetMotionModel card, SilhouetteType type) => card.CharaSilhouetteData switch
    {
        { } colours => (SilhouetteColor)(type switch
        {
            SilhouetteType.First => colours.firstColor,
            SilhouetteType.Second => colours.secondColor,
            _ => colours.thirdColor,
        }),
        null => (RarityType)card.MstCard!.rarity switch
        {
            RarityType.R => SilhouetteColor.Silver,
            RarityType.SR => SilhouetteColor.Gold,
            RarityType.SSR => SilhouetteColor.Rainbow,
            _ => SilhouetteColor.Blue,
        },
    };

    private static void Show(Image[] images, Sprite? sprite)
    {
        foreach (var image in images)
            (image.Sprite, image.Enabled) = (sprite, sprite is not null);
    }

    /// <summary>
    /// The span is copied into a queue because the callbacks run after this method has returned,
    /// when the span may no longer be used. An empty list just stops the running clip.
    /// </summary>
    private void Play(ReadOnlySpan<string> clips)
    {
        _Animation.StopSafe();
        PlayFrom(new Queue<string>(clips.ToArray()));
    }

    /// <summary>
    /// Each clip starts the next from its callback, until the queue is empty.
    /// </summary>
    private void PlayFrom(Queue<string> clips)
    {
        if (clips.TryDequeue(out var clip))
            _Animation.Play(clip, callback: () => PlayFrom(clips));
    }
}

/// <summary>The silhouettes of all cards in line, and the one that is zoomed in on.</summary>
public sealed class CharaSilhouetteRootBehaviour : Component
{
    /// <summary>
    /// ShowRow keeps exactly one of these two active.
    /// </summary>
    private readonly SceneObject _SilhouetteTenRoot_Obj = null!, _SilhouetteSoloRoot_Obj = null!;
    private readonly CharaSilhouetteBehaviour[] _Silhouettes = [];
    private readonly CharaSilhouetteBehaviour _SilhouetteSolo = null!;

    // Clips switch these on; each then plays what it was given.
    private readonly SceneObject _SihouetteVoice_Obj = null!, _AlignmentSihouetteVoice_Obj = null!;
    private readonly SoundSwitchBehaviour _SihouetteVoice = null!;
    private readonly SoundSwitchBehaviour[] _AlignmentSihouetteVoices = [];

    public void SetAlignmentSihouetteView(CharaGetMotionModel[] cards, CharaGetMotionAsset assets, int firstCharaVoiceId, int secondCharaVoiceId, int thirdCharaVoiceId)
    {
        // Checked before anything changes. Without it, pairing by Zip would silently drop the
        // cards that have no silhouette.
        if (cards.Length > _Silhouettes.Length)
            throw new ArgumentException($"hierarchyIndexが不正：{_Silhouettes.Length + 1}");
        // Off before the sounds are exchanged, so that a clip has to switch them on anew to play
        // the new ones.
        _SihouetteVoice_Obj.Active = _AlignmentSihouetteVoice_Obj.Active = false;
        // A student id of 0 leaves that voice silent.
        foreach (var (voice, student) in _AlignmentSihouetteVoices.Zip([firstCharaVoiceId, secondCharaVoiceId, thirdCharaVoiceId]))
            voice.SoundModel = student == 0 ? null : CallOf(student, assets);
        ShowRow(cards.Length > 1);
        foreach (var (silhouette, card) in InLine(cards))
            silhouette.Attach(card, assets, SilhouetteType.First);
    }

    public void SetSihouetteZoomView(CharaGetMotionModel card, CharaGetMotionAsset assets, SilhouetteType type)
    {
        _SihouetteVoice_Obj.Active = _AlignmentSihouetteVoice_Obj.Active = false;
        // The student calls out just when her colour has still to rise to rainbow: gold to rainbow
        // does it, while rainbow to rainbow or blue to gold stays silent.
        var isSurprise = card.CharaSilhouetteData is { } colours && colours.secondColor != colours.thirdColor && colours.thirdColor == (int)SilhouetteColor.Rainbow;
        _SihouetteVoice.SoundModel = isSurprise ? CallOf(card.MstCard!.mstCharacterId, assets) : null;
        ShowRow(false);
        _SilhouetteSolo.Attach(card, assets, type);
    }

    /// <summary>
    /// Pass the same cards in the same order as for the line view; silhouettes and cards are
    /// matched by position alone.
    /// </summary>
    public void PlayFirstColorChangeAnimation(CharaGetMotionModel[] cards)
    {
        foreach (var (silhouette, card) in InLine(cards))
            silhouette.PlayFirstColorChangeAnimation(card);
    }

    /// <summary>
    /// Reads cards[0], so the array must not be empty, and the solo silhouette must have been
    /// attached to that card.
    /// </summary>
    public void PlaySecondColorChangeAnimation(CharaGetMotionModel[] cards) => _SilhouetteSolo.PlaySecondColorChangeAnimation(cards[0]);

    public void Dispose()
    {
        foreach (var silhouette in _Silhouettes.Append(_SilhouetteSolo))
            silhouette.Dispose();
        _SihouetteVoice.SoundModel = null;
    }

    private static SoundModel CallOf(int student, CharaGetMotionAsset assets) =>
        new(null, assets.GetAsset<Engine.Sound.AudioClip>(Rpath.Voice(student, CharaGetMotionAsset.UserCallVoice))!, isPlayForce: true);

    /// <summary>
    /// Used for attaching as well as for playing, so that both reach the same silhouette for a
    /// card.
    /// </summary>
    private IEnumerable<(CharaSilhouetteBehaviour Silhouette, CharaGetMotionModel Card)> InLine(CharaGetMotionModel[] cards) =>
        cards.Length == 1 ? [(_SilhouetteSolo, cards[0])] : _Silhouettes.Zip(cards);

    private void ShowRow(bool isShown) => (_SilhouetteTenRoot_Obj.Active, _SilhouetteSoloRoot_Obj.Active) = (isShown, !isShown);
}
