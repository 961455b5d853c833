/*
 * Lets a tester step through characters, costumes, instruments and cards and watch the chosen
 * figure from both sides. Changes of the figure meet in Reset, which stores it, points both spine
 * views at its paths and loads its animation data; ShowAnimations then fills the list and starts
 * one animation through Play. PlayFrom chains the whole list by starting each animation when the
 * one before completes. The chain and the panels' play buttons share _sequence, which tells a
 * running chain to stop.
 */
using System.Globalization;
using Clubroom.Engine.Ui;

namespace Clubroom.Client.Screens.Debug;

public sealed class SpineCheckTestViewModel : ViewModelBase
{
    public SpineViewModel Spine = new();

    /// <summary>The same figure from its other side.</summary>
    public SpineViewModel ReverseSpine = new() { IsFlip = true };

    /// <summary>
    /// Name of the animation played last. It outlives a change of figure, so the next figure goes
    /// on with the same one; empty until the first Play.
    /// </summary>
    public string AnimName = "";
    public TapAction? AllAnimation;
    public RvbScrollViewModel<SpineAnimationPanelModel> AnimationScroll = new();
    public TapAction? PrevCharaButton, NextCharaButton, PrevCostumeButton, NextCostumeButton, PrevInstrumentButton, NextInstrumentIdButton, PrevCardIdButton, NextCardIdButton;
    public RvbToggleViewModel OverLimitToggle = new();
    public TapAction? ResetButton;
    public InputFieldModel CharaId = Number(), CostumeId = Number(), InstrumentId = Number(), CardId = Number();
    public string BeforeOverLimitCostumeId = "", AfterOverLimitCostumeId = "";

    /// <summary>
    /// Makes a new model on each call, so the inputs don't share their text.
    /// </summary>
    private static InputFieldModel Number() => new() { ContentType = TextContent.IntegerNumber };
}

public sealed class SpineAnimationPanelModel : ViewModelBase
{
    public string AnimationName = "";
    public TapAction? PlayButton;
    public ViewState PlayingMark = ViewState.Invisible;
}

/// <summary>What a student can play.</summary>
public sealed class CsvCharaInstrumentModel : Util.Csv.ModelBase
{
    [Util.Csv.Model("CharacterId")] public int CharacterId;
    [Util.Csv.Model("InstrumentId")] public int InstrumentId;
    [Util.Csv.Model("InstrumentName")] public string InstrumentName = "";
}

/// <summary>Shows any student's small figure in any costume, with everything that it can do.</summary>
public sealed class SpineCheckTestController : Controller<SpineCheckTestViewModel>
{
    private const string CSV_CHAR_INSTRUMENT_MODEL_PATH = "Assets/GameResources/ja/Spine/SdInstrumentSet.csv";

    /// <summary>An animation that is over sooner keeps the next one waiting.</summary>
    private const float ShortestTime = 1;

    private SpineCheckTestViewModel _ViewModel = null!;
    /// <summary>
    /// Empty until the table has loaded; ChangeInstrument does nothing until then.
    /// </summary>
    private CsvCharaInstrumentModel[] _instruments = [];
    private FigureAnimation[] _AnimationList = [];
    private (int Chara, int Costume, int Instrument) _figure = (1, 1, 1);
    /// <summary>
    /// Number of the current run. Raising it makes a PlayFrom chain that carries an older number
    /// end at its next step.
    /// </summary>
    private int _sequence;

    protected override void _Action(SpineCheckTestViewModel viewModel)
    {
        _ViewModel = viewModel;
        // The raised number is passed on, so a second tap starts again at the first animation and
        // ends the chain already running.
        viewModel.AllAnimation = () => PlayFrom(0, ++_sequence);
        viewModel.NextCharaButton = () => ChangeChara(_figure.Chara + 1);
        viewModel.PrevCharaButton = () => ChangeChara(_figure.Chara - 1);
        viewModel.NextCostumeButton = () => Reset(_figure with { Costume = _figure.Costume + 1 });
        viewModel.PrevCostumeButton = () => Reset(_figure with { Costume = _figure.Costume - 1 });
        viewModel.NextInstrumentIdButton = () => ChangeInstrument(1);
        viewModel.PrevInstrumentButton = () => ChangeInstrument(-1);
        // Cards are counted from the input's text, not from _figure, so a number that was typed in
        // is the one stepped from.
        viewModel.NextCardIdButton = () => ChangeCard(Read(viewModel.CardId) + 1);
        viewModel.PrevCardIdButton = () => ChangeCard(Read(viewModel.CardId) - 1);
        viewModel.OverLimitToggle.OnValueChange = _ => ChangeCard(Read(viewModel.CardId));
        viewModel.CardId.OnEditEnd = _ => ChangeCard(Read(viewModel.CardId));
        viewModel.ResetButton = () => Reset((Read(viewModel.CharaId), Read(viewModel.CostumeId), Read(viewModel.InstrumentId)));
        // The first figure is shown only after the table is there, while the scene opens without
        // waiting for it. A table that can't be loaded is parsed as empty text.
        AssetManager.Load<string>(CSV_CHAR_INSTRUMENT_MODEL_PATH, true, table =>
        {
            _instruments = Util.Csv.Parse<CsvCharaInstrumentModel>(table ?? "");
            Reset(_figure);
        });
        _ShowScene();
    }

    /// <summary>
    /// Text that is no whole number counts as 1, so an emptied card input leads to card 2 on
    /// "next".
    /// </summary>
    private static int Read(InputFieldModel input) => int.TryParse(input.Text, CultureInfo.InvariantCulture, out var number) ? number : 1;

    /// <summary>
    /// Takes only ids with a row in the played instruments and ignores others. The costume number
    /// is kept, but the instrument becomes the new character's default.
    /// </summary>
    private void ChangeChara(int id)
    {
        if (MasterUtil.GetTable<MstCharacterPlayedInstruments>().Any(mst => mst.mstCharacterId == id))
            Reset((id, _figure.Costume, Util.Character.GetDefaultSdInstrumentId(id)));
    }

    private void ChangeInstrument(int step)
    {
        // Steps round the character's instruments in table order. With 1, 4, 7 and 7 chosen, +1
        // gives (2 + 1 + 3) % 3 = 0, so 1; from 1, -1 gives (0 - 1 + 3) % 3 = 2, so 7. Adding the
        // count keeps the remainder from going negative, and an instrument that isn't listed
        // counts as place 0.
        var played = _instruments.Where(row => row.CharacterId == _figure.Chara).Select(row => row.InstrumentId).ToList();
        if (played.Count > 0)
            Reset(_figure with { Instrument = played[(Math.Max(0, played.LastIndexOf(_figure.Instrument)) + step + played.Count) % played.Count] });
    }

    private void ChangeCard(int id)
    {
        // Written before the lookup, so that stepping gets past gaps: if card 6 doesn't exist, the
        // input still shows 6, the figure stays, and the next tap tries 7.
        _ViewModel.CardId.Text = $"{id}";
        if (MasterUtil.Find<MstCards>(id) is not { } card)
            return;
        (_ViewModel.BeforeOverLimitCostumeId, _ViewModel.AfterOverLimitCostumeId) = ($"{card.beforeSdCostumeId}", $"{card.afterSdCostumeId}");
        // An afterSdCostumeId of 0 means there is no second costume to show, so the first is used
        // even with the toggle on.
        var costume = _ViewModel.OverLimitToggle.IsOn && card.afterSdCostumeId != 0 ? card.afterSdCostumeId : card.beforeSdCostumeId;
        Reset((card.mstCharacterId, costume, Util.Character.GetDefaultSdInstrumentId(card.mstCharacterId)));
    }

    /// <summary>
    /// Keeps _figure, the three inputs and both spine views in step; change the figure through
    /// here, not by setting the field.
    /// </summary>
    private void Reset((int Chara, int Costume, int Instrument) figure)
    {
        _figure = figure;
        (_ViewModel.CharaId.Text, _ViewModel.CostumeId.Text, _ViewModel.InstrumentId.Text) = ($"{figure.Chara}", $"{figure.Costume}", $"{figure.Instrument}");
        string[] animations = [Rpath.SpineCharacterCommonAnimation(), Rpath.SpineCharacterAnimation(figure.Chara), Rpath.SpineInstrumentAnimation(figure.Instrument)];
        foreach (var spine in new[] { _ViewModel.Spine, _ViewModel.ReverseSpine })
            (spine.AtlasPathList, spine.AnimationPathList) = ([Rpath.SpineCostumeSet(figure.Chara, figure.Costume, figure.Instrument)], animations);

        // Each load writes to its own slot, so the list follows the order of the paths, whichever
        // load ends first. A file that isn't found leaves null, still reports done, and is dropped
        // below.
        var loaded = new FigureData?[animations.Length];
        SrvnTask.Start(
            [.. animations.Select((path, i) => (SrvnTask.Action)(done => AssetManager.Load<FigureData>(path, true, data => { loaded[i] = data; done(); })))],
            () => ShowAnimations([.. loaded.OfType<FigureData>().SelectMany(data => data.Animations)]));
    }

    private void ShowAnimations(FigureAnimation[] animations)
    {
        _AnimationList = animations;
        _ViewModel.AnimationScroll.List = [.. animations.Select(animation => new SpineAnimationPanelModel
        {
            AnimationName = animation.Name,
            PlayButton = () =>
            {
                // Ends a running chain; otherwise its next step would replace the animation chosen
                // here.
                _sequence++;
                Play(animation.Name, isLoop: true, null);
            },
        })];
        // The panels have to be in the list by now, because Play marks the one that matches the
        // name.
        Play(_ViewModel.AnimName == "" ? SpineAnimationDefine.CHARA_WAIT_L : _ViewModel.AnimName, isLoop: true, null);
    }

    private void Play(string name, bool isLoop, Action? onComplete)
    {
        _ViewModel.AnimName = name;
        foreach (var panel in _ViewModel.AnimationScroll.List)
            panel.PlayingMark = ViewStateUtil.IsVisible(panel.AnimationName == name);
        // Only this view gets onComplete. If the reverse view had it too, each animation would
        // move the chain on twice.
        _ViewModel.Spine.AnimModel = new SpineAnimModel().Add(name, onComplete, isLoop);
        _ViewModel.ReverseSpine.AnimModel = new SpineAnimModel().Add(name, isLoop: isLoop);
    }

    /// <summary>Plays all animations from this one on, unless another one is chosen meanwhile.</summary>
    private void PlayFrom(int index, int sequence)
    {
        // Checked again at each step, also after a timer, since another choice may have come in
        // between. Past the last index the chain just ends.
        if (sequence != _sequence || index >= _AnimationList.Length)
            return;
        var animation = _AnimationList[index];
        Play(animation.Name, isLoop: false, () =>
        {
            // A length of 0.3 is below 1, so the next animation waits for a timer of 1 that starts
            // when this one completes; a length of 2 leads straight on.
            if (animation.Length >= ShortestTime)
                PlayFrom(index + 1, sequence);
            else
                _Timer = new TimerModel(ShortestTime, _ => PlayFrom(index + 1, sequence));
        });
    }
}
