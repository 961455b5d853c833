/*
 * Draws the header of a practice from one linker that PracticeMainController keeps and hands over
 * again at each change. A run of _Action takes the state from the linker, sets it to Procesed, and
 * lets the matching method write texts, meters, bars and clips into the view model. The wave's
 * figures are looked up through CurrentWave at the moment of use, so the linker must name the
 * right wave before the controller runs. GainFever also sends dropped items flying as notes, and
 * the first to land calls OnDrop, from which the main controller writes its log.
 */
using Srvn.Timeline;

namespace Clubroom.Client.Play.Practice;

public sealed class PracticeHeaderLinkerModel(PracticeData practiceApiData, PracticeTimelineData[] timelineData)
{
    public States State;
    public PracticeData PracticeApiData = practiceApiData;

    /// <summary>From whose figures the notes fly.</summary>
    public PracticeTimelineData[] TimelineData = timelineData;

    /// <summary>Called when the wave's first note has landed.</summary>
    public Action? OnDrop;

    public int CurrentWave;

    /// <summary>What the header is to show next.</summary>
    public enum States
    {
        Procesed = 0,
        Init = 1,
        NextWave = 2,
        GainFever = 3,
        FeverStart = 4,
        FeverEnd = 5,
    }
}

/// <summary>A place for something that was dropped.</summary>
public sealed class PracticeDropItemViewModel : ViewModelBase
{
    public ThumbnailViewModelBase Thumbnail = new();
    public ViewState Thumbnail_State = ViewState.Invisible;

    /// <summary>There is more than the places hold.</summary>
    public ViewState Surplused_State = ViewState.Invisible;

    public AnimModel? DropAnim;
    public DropNoteViewModel DropNote = new();
}

public sealed class PracticeHeaderViewModel : ViewModelBase
{
    public string WaveCurrent = "", WaveMax = "";
    public RvbMeterViewModel FeverMeter = new(), FeverCountMeter = new();
    public AnimModel? WaveAnim, FeverCountAnim;
    public PracticeDropItemViewModel DropItem01 = new(), DropItem02 = new(), DropItem03 = new(), DropItem04 = new(), DropItem05 = new();

    /// <summary>The meter as it fills, in fever, and full.</summary>
    public ViewState NormalBar, FeverBar = ViewState.Invisible, FullBar = ViewState.Invisible;
}

/// <summary>Shows how far a practice has come: the wave, the fever, and what has dropped.</summary>
public sealed class PracticeHeaderController : Controller<PracticeHeaderViewModel, PracticeHeaderLinkerModel>
{
    private PracticeHeaderViewModel _ViewModel = null!;
    private PracticeHeaderLinkerModel _Linker = null!;
    private bool _IsInited;

    private PracticeWave _WaveData => _Linker.PracticeApiData.Waves[_Linker.CurrentWave];

    private PracticeDropItemViewModel[] Slots => [_ViewModel.DropItem01, _ViewModel.DropItem02, _ViewModel.DropItem03, _ViewModel.DropItem04, _ViewModel.DropItem05];

    protected override void _Action(PracticeHeaderViewModel viewModel, PracticeHeaderLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        var state = _Linker.State;
        // Cleared before the work, so that a further run with the same linker plays no clip and
        // drops no item a second time.
        _Linker.State = PracticeHeaderLinkerModel.States.Procesed;
        // A practice that starts at wave 0 never sends Init, as the header is hidden then; its
        // first state is NextWave at wave 1, and _IsInited makes that run set up the meters too.
        if (!_IsInited || state == PracticeHeaderLinkerModel.States.Init)
            _Init();
        switch (state)
        {
            case PracticeHeaderLinkerModel.States.NextWave:
                _StartWave();
                break;
            case PracticeHeaderLinkerModel.States.GainFever:
                _GainMeter();
                _DropItem();
                break;
            case PracticeHeaderLinkerModel.States.FeverStart:
                StartFever();
                break;
            case PracticeHeaderLinkerModel.States.FeverEnd:
                _ViewModel.FeverMeter.Value = _WaveData.FeverAfter;
                _ViewModel.FeverCountAnim = new AnimModel().Set(PracticeAnimationDefine.HEADER_FEVER_END);
                break;
        }
    }

    private void _Init()
    {
        _IsInited = true;
        // The opening at index 0 isn't counted: with 6 entries the header shows 5 as the last
        // wave.
        _ViewModel.WaveMax = $"{_Linker.PracticeApiData.Waves.Length - 1}";
        _ViewModel.FeverMeter.Size = [0, _Linker.PracticeApiData.FeverMax];
        // Outlives the wave in which it is set, and so looks up _WaveData when it runs. With a
        // FeverMax of 100, a normal wave that reaches 100 gets the full bar.
        _ViewModel.FeverMeter.OnComplete = (value, _) =>
        {
            if (value >= _ViewModel.FeverMeter.MaxValue && !_WaveData.IsFever)
                ShowBar(isFull: true);
        };
        ShowWave();
    }

    private void _StartWave()
    {
        _ViewModel.WaveAnim = new AnimModel().Add(PracticeAnimationDefine.HEADER_NEXT_WAVE);
        ShowWave();
    }

    private void ShowWave()
    {
        _ViewModel.WaveCurrent = $"{_Linker.CurrentWave}";
        _ViewModel.FeverMeter.InitValue = _WaveData.IsFever ? _ViewModel.FeverMeter.MaxValue : _WaveData.FeverBefore;
        ShowBar(_WaveData.IsFever);
        foreach (var slot in Slots)
            slot.Thumbnail_State = slot.Surplused_State = ViewState.Invisible;
    }

    private void ShowBar(bool isFull)
    {
        _ViewModel.NormalBar = ViewStateUtil.IsVisible(!isFull);
        _ViewModel.FullBar = ViewStateUtil.IsVisible(isFull);
        _ViewModel.FeverBar = ViewState.Invisible;
    }

    private void _GainMeter()
    {
        if (_WaveData.IsFever)
        {
            _ViewModel.FeverCountMeter.Value = _WaveData.FeverRemain;
            _ViewModel.FeverCountAnim = new AnimModel().Set(PracticeAnimationDefine.HEADER_FEVER_DOWN);
            return;
        }
        // Starting again from FeverBefore makes the meter show this wave's gain alone, say from 30
        // to 45, whatever it stood at.
        _ViewModel.FeverMeter.InitValue = _WaveData.FeverBefore;
        _ViewModel.FeverMeter.Value = _WaveData.FeverAfter;
    }

    private void StartFever()
    {
        (_ViewModel.FeverCountMeter.Size, _ViewModel.FeverCountMeter.InitValue) = ([0, _WaveData.FeverRemainMax], 0);
        // Fills to one above FeverRemain, because this wave's own GainFever takes one off: with 2
        // remaining the meter goes to 3 here and then to 2 in _GainMeter.
        _ViewModel.FeverCountAnim = new AnimModel().Set(PracticeAnimationDefine.HEADER_FEVER_START)
            .OnComplete(() => _ViewModel.FeverCountMeter.Value = _WaveData.FeverRemain + 1);
    }

    /// <summary>Lets a note fly to a place for each thing that the wave dropped, the rarest first; the last place stands for all others.</summary>
    private void _DropItem()
    {
        (Item Item, int Rarity, PracticeCharacterModel? From)[] drops = [.. _WaveData.Characters
            .SelectMany(student => student.DropItems.Select(item => (item, Util.Item.GetMstItem(item).rarity, FigureOf(student.PracticeOrder))))
            .OrderByDescending(drop => drop.rarity)];
        var slots = Slots;
        // Shared by the callbacks of all notes of this call: wave turns away a note that lands
        // after the header has moved on, isTold lets OnDrop be called once.
        var (wave, isTold) = (_Linker.CurrentWave, false);
        foreach (var (slot, drop) in slots.Zip(drops))
        {
            // FigureOf falls back to anyone visible, so null means that the wave has nobody to
            // throw from, and the other drops would fare no better.
            if (drop.From?.Skeleton is not { } figure)
                return;
            slot.DropNote.ShowRarity((Define.Rarity.RarityType)drop.Rarity);
            slot.DropNote.Play(figure.Transform.Position, () =>
            {
                if (wave != _Linker.CurrentWave)
                    return;
                // With 7 drops the four rarest get their thumbnails and the fifth place shows the
                // surplus mark for the remaining three; with exactly 5, each has its thumbnail.
                Land(slot, drop.Item, isSurplus: slot == slots[^1] && drops.Length > slots.Length);
                if (!isTold)
                    _Linker.OnDrop?.Invoke();
                isTold = true;
            });
        }
    }

    private static void Land(PracticeDropItemViewModel slot, Item item, bool isSurplus)
    {
        slot.Thumbnail_State = ViewStateUtil.IsVisible(!isSurplus);
        slot.Surplused_State = ViewStateUtil.IsVisible(isSurplus);
        slot.Thumbnail.SetItem(item, showCount: true);
        slot.DropAnim = new AnimModel().Set(PracticeAnimationDefine.DROP_ITEM_SHOW);
    }

    /// <summary>The student at a place; if she can't be seen, anybody who can.</summary>
    private PracticeCharacterModel? FigureOf(int order)
    {
        var cast = _Linker.TimelineData[_Linker.CurrentWave].CharacterData ?? [];
        // In descending order true comes first, and the sort is stable: the wanted student is
        // tried first, then the others as they stand.
        return cast.OrderByDescending(student => student.Order == order).FirstOrDefault(student => student.Skeleton is not null);
    }
}
