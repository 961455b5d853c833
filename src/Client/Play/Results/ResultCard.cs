/*
 * Shows a card after a practice and fills its two meters, level and bonds, from the old experience
 * to the new. _Action sets labels and meters to the old state, then starts the entrance animation,
 * whose end calls FillMeters. The meters share a counter there, and the second to finish invokes
 * OnMeterComplete. SkipMeterEffect works during the entrance too, since _isHurried keeps the wish
 * until the meters fill.
 */
using Clubroom.Client.Analytics;

namespace Clubroom.Client.Play.Results;

public sealed class ResultCardLinkerModel
{
    public PracticeCardInfo CardInfo = new();

    /// <summary>The player can't wait.</summary>
    public bool IsHurried;

    public Action? OnCardIn;
    public Action? OnMeterComplete;
}

public sealed class ResultCardViewModel : ViewModelBase
{
    public AnimModel? Anim;
    public Asset? Prefab;
    public string LvLabel = "";
    public string LvMaxLabel = "";
    public ViewState LvUp_State = ViewState.Invisible;
    public RvbMeterViewModel LvBeforeMeter = new(), LvGainMeter = new();
    public string BondsLabel = "";
    public string BondsMaxLabel = "";
    public RvbMeterViewModel BondsBeforeMeter = new(), BondsGainMeter = new();
}

/// <summary>A card after a practice: what she has learned, and how much closer she and the player have come.</summary>
public sealed class ResultCardController : Controller<ResultCardViewModel, ResultCardLinkerModel>
{
    private const float Hurry = 3;

    private ResultCardViewModel _ViewModel = null!;
    private ResultCardLinkerModel _linker = null!;
    private GainMeter? _level, _bonds;
    private bool _isHurried;

    private PracticeCardInfo Info => _linker.CardInfo;

    public void SkipMeterEffect()
    {
        _isHurried = true;
        _level?.Skip();
        _bonds?.Skip();
    }

    public void PlayBondsUpAnimation() => _ViewModel.Anim = new AnimModel().Add("result_card_status_lv_up");

    /// <summary>
    /// Needs args with a CardDetail. _linker is assigned before anything else because Info reads
    /// through it.
    /// </summary>
    protected override void _Action(ResultCardViewModel viewModel, ResultCardLinkerModel? args)
    {
        (_ViewModel, _linker, _isHurried) = (viewModel, args!, args!.IsHurried);
        var detail = Info.CardDetail!;
        var card = MasterUtil.Get<MstCards>(detail.MstCardId);
        viewModel.Prefab = Rpath.CardResultCutin(card.id, detail.SettingIllustType == (int)Define.Card.SettingType.AfterOverLimit);
        ShowLevel(card, detail.MaxCardLevel);
        ShowBonds(card.mstCharacterId);
        // Read once, as the animation is built: a SkipMeterEffect during the entrance doesn't
        // change the entrance's speed, only what the meters do after it.
        var speed = _isHurried ? Hurry : 1;
        viewModel.Anim = new AnimModel()
            .Add("result_card_in", onComplete: () =>
            {
                _linker.OnCardIn?.Invoke();
                return AnimModel.States.Play;
            }, timeScale: speed)
            .Add("result_card_status", timeScale: speed)
            .OnComplete(FillMeters);
    }

    private void ShowLevel(MstCards card, int max)
    {
        // Total experience for the levels of this rarity, lowest first. Levels above the card's
        // own cap are left out, so the bounds end where LvMaxLabel does.
        double[] bounds =
        [
            .. MasterUtil.GetTable<MstCardExpParameters>().Where(mst => mst.rarity == card.rarity && mst.level <= max)
                .OrderBy(mst => mst.level).Select(mst => (double)mst.totalExp),
        ];
        _ViewModel.LvMaxLabel = $"/{max}";
        _ViewModel.LvUp_State = ViewState.Invisible;
        var before = 0;
        _level = new(_ViewModel.LvBeforeMeter, _ViewModel.LvGainMeter, bounds)
        {
            OnLevel = level =>
            {
                // The first level reported becomes the one to compare with; 0 means that none has
                // come yet. If 12 comes first, LvUp_State stays invisible, and a later 13 makes it
                // visible.
                before = before == 0 ? level : before;
                _ViewModel.LvLabel = Number(level, max);
                _ViewModel.LvUp_State = ViewStateUtil.IsVisible(level > before);
            },
        };
        _level.Show(Info.LevelExp);
    }

    private void ShowBonds(int characterId)
    {
        var bounds = Util.Character.GetMstCharacterBondExpList(characterId);
        // The list has one entry for each bond level, so its length serves as the highest level.
        _ViewModel.BondsMaxLabel = $"/{bounds.Length}";
        _bonds = new(_ViewModel.BondsBeforeMeter, _ViewModel.BondsGainMeter, Array.ConvertAll(bounds, bound => (double)bound))
        {
            OnLevel = level => _ViewModel.BondsLabel = Number(level, bounds.Length),
        };
        _bonds.Show(Info.BondsExp);
    }

    /// <summary>The highest level is golden.</summary>
    private static string Number(int level, int max) => level < max ? $"{level}" : Util.String.GetColorText($"{level}", "#B97A0C");

    private void FillMeters()
    {
        // One for each meter. The first End brings it to 1 and returns, the second to 0 and goes
        // on, whichever meter is quicker.
        var left = 2;
        _level!.Fill(Info.LevelExp + Info.GainLevelExp, End);
        _bonds!.Fill(Info.BondsExp + Info.GainBondsExp, End);
        // A skip during the entrance came before there was a gain to skip, so it is repeated now
        // that both meters have theirs.
        if (_isHurried)
            SkipMeterEffect();

        void End()
        {
            if (--left > 0)
                return;
            // The level before is worked out again from the old experience. If it equals
            // Info.Level the card hasn't risen, and no event is sent.
            if (_level!.LevelAt(Info.LevelExp) < Info.Level)
                KpiEvents.Send("card_lv", () => new Kpi.CardLv { card_id = Info.CardDetail!.MstCardId, card_lv = Info.CardDetail.CurrentCardLevel });
            _linker.OnMeterComplete?.Invoke();
        }
    }
}
