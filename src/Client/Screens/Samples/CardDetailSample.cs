/*
 * Opens the card detail popup in several variants, one per button, and the card setting popup with
 * a made-up card. Each button assigns new ActionArgs to a popup controller held by the view model,
 * and that assignment is what starts the popup. The variants differ just in the card, the user and
 * the ownership flag they pass.
 */
using Clubroom.Client.Screens.Cards;

namespace Clubroom.Client.Screens.Samples;

public sealed class CardDetailSampleViewModel : ViewModelBase
{
    public TapAction? OpenPopupButton, OpenPopupButtonN, OpenPopupButtonR, OpenPopupButtonSSR, OpenPopupButtonOther, OpenPopupButtonUnowned, OpenCardSettingPopupButton;
    public CardDetailPopupController CardDetailPopup = new();
    public CardSettingPopupController CardSettingPopup = new();
}

/// <summary>A card's details as its owner sees them, as others do, and as whoever lacks the card.</summary>
public sealed class CardDetailSampleController : Controller<CardDetailSampleViewModel>
{
    private const int CardN = 101, CardR = 102, CardSSR = 104, SomebodyElse = 900000001;

    protected override void _Action(CardDetailSampleViewModel viewModel)
    {
        // Takes a function and not a finished linker, so each tap builds a new one and no state is
        // carried over from the last opening.
        TapAction Open(Func<CardDetailPopupLinkerModel> card) => () => viewModel.CardDetailPopup.ActionArgs = card();
        // Of the buttons made with Open, this one alone passes a callback, which logs the settings
        // it is given.
        viewModel.OpenPopupButton = Open(() => new() { MstCardId = CardSSR, OnCompleteCardDetail = Tell });
        viewModel.OpenPopupButtonN = Open(() => new() { MstCardId = CardN });
        viewModel.OpenPopupButtonR = Open(() => new() { MstCardId = CardR });
        viewModel.OpenPopupButtonSSR = Open(() => new() { MstCardId = CardSSR });
        // Naming another user's id asks for the card as others see it; the remaining buttons leave
        // UserId at its default.
        viewModel.OpenPopupButtonOther = Open(() => new() { MstCardId = CardN, UserId = SomebodyElse });
        viewModel.OpenPopupButtonUnowned = Open(() => new() { MstCardId = CardN, IsUnowned = true });
        // The card and its setting are built from two separate instances, so they share no card
        // object.
        viewModel.OpenCardSettingPopupButton = () => viewModel.CardSettingPopup.ActionArgs = new() { Card = _CreateDummyCard(), Setting = new(_CreateDummyCard()) };
        _ShowScene();
    }

    private static void Tell(int answer, CardSetting setting) => Log.Info($"cardSetting = {setting.SettingIllustType}, {setting.SettingCostumeType}");

    /// <summary>
    /// Fixed figures that need no request to the server, with a new object on each call.
    /// </summary>
    private static CardDetail _CreateDummyCard() => new()
    {
        MstCardId = CardN,
        CurrentCardLevel = 50,
        MaxCardLevel = 90,
        CurrentExp = 5000,
        OverLimit = 1,
        RhythmParam = 9999,
        MelodyParam = 9999,
        HarmonyParam = 99999,
        RhythmCardAllPotential = 9999,
        MelodyCardAllPotential = 99999,
        HarmonyCardAllPotential = 99999,
        SkillLevel = 4,
    };
}
