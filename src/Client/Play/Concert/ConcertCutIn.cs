/*
 * Picks the picture for a cut-in: the controller turns card id, side and setting type into one
 * asset for the view model. ShowCutIn supplies the arguments, which must not be null.
 */
using static Define.Card;
using static Define.ConcertDefine;

namespace Clubroom.Client.Play.Concert;

public sealed class ConcertCutInLinkerModel
{
    public int CardId;
    public SettingType CardSettingType;
    public CutInType CutInType;
}

public sealed class ConcertCutInViewModel : ViewModelBase
{
    public Asset? CardPos;
}

/// <summary>The card of the student whom a concert shows close by.</summary>
public sealed class ConcertCutInController : Controller<ConcertCutInViewModel, ConcertCutInLinkerModel>
{
    protected override void _Action(ConcertCutInViewModel viewModel, ConcertCutInLinkerModel? args) =>
        viewModel.CardPos = Rpath.ConcertCutin(args!.CardId, args.CutInType, args.CardSettingType);
}
