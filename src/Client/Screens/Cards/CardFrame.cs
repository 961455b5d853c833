using static RvAppBase.ViewState;

namespace Clubroom.Client.Screens.Cards;

/// <summary>A card in its frame, as every screen shows it; <see cref="CardThumbnailUtil"/> fills it.</summary>
public class CardViewModelBase : ViewModelBase
{
    public TapAction? ThumRoot;
    public LongTapAction? ThumRoot_Long;

    public ViewState DefaultFrameN_State = Invisible, DefaultFrameR_State = Invisible, DefaultFrameSR_State = Invisible, DefaultFrameSSR_State = Invisible;

    public ViewState RarityIconN_State = Invisible, RarityIconR_State = Invisible, RarityIconSR_State = Invisible, RarityIconSSR_State = Invisible;
    public ViewState RarityBandR_State = Invisible, RarityBandSR_State = Invisible, RarityBandSSR_State = Invisible;
    public ViewState RarityBandROverLimitBand_State = Invisible, RarityBandSROverLimitBand_State = Invisible, RarityBandSSROverLimitBand_State = Invisible;

    // Each step beyond the limit has two looks: reached, and still ahead.
    public ViewState OverLimitIconContentR_State = Invisible, OverLimitIconContentSR_State = Invisible, OverLimitIconContentSSR_State = Invisible;
    public ViewState OverLimitIconContentROverLimitIcon01Default_State = Invisible, OverLimitIconContentROverLimitIcon01Disable_State = Invisible;
    public ViewState OverLimitIconContentROverLimitIcon02Default_State = Invisible, OverLimitIconContentROverLimitIcon02Disable_State = Invisible;
    public ViewState OverLimitIconContentROverLimitIcon03Default_State = Invisible, OverLimitIconContentROverLimitIcon03Disable_State = Invisible;
    public ViewState OverLimitIconContentROverLimitIcon04Default_State = Invisible, OverLimitIconContentROverLimitIcon04Disable_State = Invisible;
    public ViewState OverLimitIconContentSROverLimitIcon01Default_State = Invisible, OverLimitIconContentSROverLimitIcon01Disable_State = Invisible;
    public ViewState OverLimitIconContentSROverLimitIcon02Default_State = Invisible, OverLimitIconContentSROverLimitIcon02Disable_State = Invisible;
    public ViewState OverLimitIconContentSROverLimitIcon03Default_State = Invisible, OverLimitIconContentSROverLimitIcon03Disable_State = Invisible;
    public ViewState OverLimitIconContentSROverLimitIcon04Default_State = Invisible, OverLimitIconContentSROverLimitIcon04Disable_State = Invisible;
    public ViewState OverLimitIconContentSSROverLimitIcon01Default_State = Invisible, OverLimitIconContentSSROverLimitIcon01Disable_State = Invisible;
    public ViewState OverLimitIconContentSSROverLimitIcon02Default_State = Invisible, OverLimitIconContentSSROverLimitIcon02Disable_State = Invisible;
    public ViewState OverLimitIconContentSSROverLimitIcon03Default_State = Invisible, OverLimitIconContentSSROverLimitIcon03Disable_State = Invisible;
    public ViewState OverLimitIconContentSSROverLimitIcon04Default_State = Invisible, OverLimitIconContentSSROverLimitIcon04Disable_State = Invisible;

    // The attribute, before and after the first step beyond the limit.
    public ViewState RhFrameDefaultAlignmentFlame_State = Invisible, RhFrameOverlimitAlignmentFlame_State = Invisible;
    public ViewState MeFrameDefaultAlignmentFlame_State = Invisible, MeFrameOverlimitAlignmentFlame_State = Invisible;
    public ViewState HaFrameDefaultAlignmentFlame_State = Invisible, HaFrameOverlimitAlignmentFlame_State = Invisible;

    // What a running event adds.
    public ViewState High_State = Invisible, Low_State = Invisible, Distribute_State = Invisible;

    [Optional]
    public ViewState GlitterImageSR_State = Invisible, GlitterImageSSR_State = Invisible;
    public ViewState GlitterContentR_State = Invisible, GlitterContentSR_State = Invisible, GlitterContentSSR_State = Invisible;
    public ViewState GlitterContentROverlimitGlitterImage_State = Invisible, GlitterContentSROverlimitGlitterImage_State = Invisible, GlitterContentSSROverlimitGlitterImage_State = Invisible;
    [Optional]
    public ViewState OverlimitGlitterImageR_State = Invisible, OverlimitGlitterImageSR_State = Invisible, OverlimitGlitterImageSSR_State = Invisible;

    // The picture, and what of it reaches over the frame: plain, or with foil.
    public Asset? DefaultCardImage, ShaderCard, OverCardImage, ShaderOverCardImage;
    public ViewState DefaultCardImage_State = Invisible, ShaderCard_State = Invisible, OverCardImage_State = Invisible, ShaderOverCardImage_State = Invisible;

    // Small cards go without a name.
    [Optional]
    public Asset? NameSignImage, NameImage;
    [Optional]
    public ViewState NameSignImage_State = Invisible;

    public CardViewModelBase() { }

    public CardViewModelBase(CardDetail card) => CardThumbnailUtil.SetData(this, card, isIllustSetting: true, showSpEffect: false);
}

/// <summary>Lets pointers through a card that does nothing when it is touched.</summary>
public sealed class CardView : ViewBase<CardViewModelBase>
{
    private readonly SceneObject? _ThumRoot;

    protected override void _OnValueChange()
    {
        if (_ThumRoot is not null)
            _ThumRoot.Active = _ViewModel is { ThumRoot: not null } or { ThumRoot_Long: not null };
    }
}

/// <summary>Fits what is laid out at one size, such as a card, into a place of any other.</summary>
public sealed class CardScaler : Component
{
    public float Width = 300;
    public float Height = 400;

    /// <summary>Fills the place and lets the rest reach over its edges.</summary>
    public bool Covers;

    protected override void OnResize()
    {
        var (x, y) = (Transform.Size.X / Width, Transform.Size.Y / Height);
        Owner.Children[0].Transform.LocalScale = new(Covers ? MathF.Max(x, y) : MathF.Min(x, y));
    }
}

/// <summary>A card's place on a picture that offers three.</summary>
public sealed class TargetCardViewModel : ViewModelBase
{
    public enum TargetSide { Center = 1, Right = 2, Left = 3 }

    public TargetSide ShowId;

    /// <summary>Holds the picture, with the anchors "Center", "Right" and "Left".</summary>
    public SceneObject? CardPos;
}

public sealed class TargetCardView : ViewBase<TargetCardViewModel>
{
    protected override void _OnValueChange()
    {
        if (_ViewModel is not { ShowId: > 0 and var side, CardPos: { } place })
            return;
        var root = (place.Get<Asset.Loader>() is { } loader ? loader.CloneObj : place.Children.FirstOrDefault()) ?? throw new InvalidOperationException("子要素がない");
        if (root.Find($"{side}") is not { } anchor)
            return;
        place.Transform.LocalScale = anchor.Transform.LocalScale;
        place.Transform.LocalPosition = anchor.Transform.LocalPosition;
        place.Transform.LocalAngles = anchor.Transform.LocalAngles;
    }
}
