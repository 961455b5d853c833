using System.Diagnostics;
using System.Globalization;
using Clubroom.Client.Delivery;
using Clubroom.Client.Net;
using Clubroom.Desktop;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Files;
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Ui;
using Clubroom.Engine.Window;
using Clubroom.Server;
using SkiaSharp;

namespace Clubroom.Walks;

/// <summary>
/// Plays one walk. Without a window time runs as fast as the machine allows; a command that waits gives up
/// after a number of seconds of the game's own time, in which nothing was loading.
/// <code>
/// content ID                    goes to a content of the main scene, past title and home
/// scene NAME                    begins with another scene than the title; "open NAME" goes to one later
/// player new                    a newcomer, or another <see cref="PlayerSeed"/>; otherwise somebody who has played for a while
/// clock "2026-07-10 09:00"      sets the time
/// size 1024x768                 the window
/// allow TEXT                    an error in the log that says this is no fault
/// keys                          there is no mouse: all that is tapped is reached with the arrows
///
/// tap | hold | drag | pinch | wheel | type | key | back     what players do
/// follow                        taps what the tutorial points at
/// dismiss                       closes the popups with which a screen greets
/// monkey SECONDS                taps, drags, types and resizes at random
/// day TIME BONUS ...            comes on another day, and expects these login bonuses
/// story main 7 heard            opens a story; "page 12" goes to a page of it, "turn NAME" taps until something appears
///
/// wait | see | gone NAME        until it can be touched, is seen, is gone; "pass 0.5" lets time go by
/// expect NAME TEXT              what it says, or that it is shown, hidden, enabled, disabled
/// leads ID                      what was tapped last leads there; then goes home
/// sent RECORD FIELD=VALUE       what was reported; "tally": the player's things have changed by just that
/// hear | silence                what comes from the loudspeakers
/// secret TEXT                   nobody can read this, or the device's identity, in the log, an event or a file
/// shot NAME | film SECONDS      takes a picture, or one after the other until "film 0"
/// alike NAME                    the screen looks as in an earlier shot
/// arrows                        arrows lead to all that a tap could press
/// visit | rush                  goes to all contents that there are, slowly or in a hurry
/// often ... end                 does it five times, and measures whether anything is left behind
/// restart                       ends the game; a new one goes on
/// </code>
/// </summary>
/// <param name="luck">What the server leaves to chance takes another course for each number.</param>
/// <param name="byCard">The window is drawn by a graphics card, even an imitated one. Its pictures have to show what the processor draws.</param>
/// <param name="dataFolder">What an earlier run of the game has left; none begins afresh.</param>
/// <param name="device">On which device the player comes, as a walk names it.</param>
public sealed partial class WalkRun(Walk walk, string output, int luck, bool inWindow, bool byCard = false, bool isTalkative = false, string? dataFolder = null, string device = "client")
{
    /// <summary>Packed content, for all walks and from one time to the next.</summary>
    public static readonly string ContentFolder = Path.Combine(Path.GetTempPath(), "clubroom-content");

    /// <summary>How a game ends that another one is to follow.</summary>
    private const int GoesOn = 2;

    /// <summary>How a process ends that was killed.</summary>
    private const int WasKilled = 137;

    /// <summary>The share of a picture that a graphics card may draw otherwise: rays and sparks that turn.</summary>
    private const double MostUnlike = 0.001;

    private const float Frame = 1 / 60f;
    private const float Patience = 20;

    /// <summary>How many real seconds a busy machine may take to read, pack and answer before something must be wrong.</summary>
    private const float LoadingPatience = 240;

    /// <summary>How long a player waits for a curtain to rise from something that can be seen already.</summary>
    private const float CurtainPatience = 3;

    private readonly string _data = dataFolder ?? Directory.CreateTempSubdirectory("clubroom-walk-").FullName;
    private readonly List<string> _troubles = [];
    private readonly List<string> _expectedTroubles = [];
    private readonly Witness? _witness = Array.Exists(walk.Steps, step => step.Command == "told") ? new() : null;
    private readonly Eavesdropper? _eavesdropper = Array.Exists(walk.Steps, step => step.Command == "secret") ? new() : null;
    private readonly Renderer _renderer = new();
    private readonly Hand _hand = new();
    private readonly Stopwatch _clock = Stopwatch.StartNew();
    private GameOptions _options = new();
    private SKSurface? _picture;
    private GameWindow? _window;
    private bool _isStarted;
    private readonly List<Step> _serverAtStart = [];
    private string? _damagedFile;
    private float _filmInterval, _untilPicture;
    private int _filmed;
    private string[] _unwanted = [];

    /// <summary>Keeps the line at which the next game goes on, the time, and the device.</summary>
    private string Bookmark => Path.Combine(_data, "walk-goes-on-at");

    /// <summary>Plays to the end, or says which line failed and what was on the screen, with a picture.</summary>
    public bool Play()
    {
        _options = _options with { DataFolder = _data, ContentFolder = ContentFolder, Device = device };
        Log.Written += Listen;
        var at = default(Step);
        try
        {
            for (var next = 0; next < walk.Steps.Length;)
            {
                at = walk.Steps[next++];
                if (at.Command == "restart")
                    return GoOnInNewProcess(at);
                if (at.Command != "often")
                {
                    Go(at);
                    continue;
                }
                var visit = walk.Steps[next..].TakeWhile(step => step.Command != "end").ToArray();
                Revisit(_ => Array.ForEach(visit, step => Go(at = step)));
                next += visit.Length + 1;
            }
            return true;
        }
        catch (Exception exception)
        {
            Console.WriteLine($"{walk.Name}, line {at?.Line}: {at?.Command} {string.Join(' ', at?.Words ?? [])}");
            Console.WriteLine(exception is WalkException ? exception.Message : exception);
            _troubles.ForEach(Console.WriteLine);
            Console.WriteLine(Sight.Describe());
            Console.WriteLine($"picture: {Shoot($"{walk.Name}-failed")}");
            return false;
        }
        finally
        {
            _window?.Dispose();
            Clear();
        }
    }

    private void Go(Step step)
    {
        Take(step);
        if (_troubles.Count > 0)
            throw new WalkException("The game reported an error.");
    }

    /// <summary>How to start this program once more, at the time that it is here.</summary>
    public static ProcessStartInfo OwnProcess(IEnumerable<string> arguments)
    {
        arguments = ["--clock", ReadClock(), .. arguments];
        return new(
            Environment.ProcessPath!,
            Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet" ? arguments.Prepend(typeof(Walk).Assembly.Location) : arguments);
    }

    /// <summary>
    /// Ends the game here; a new one finds what this one has stored, and walks on. "restart second" goes on with another device,
    /// which has the same server. The first process starts all others: however often a walk does this, no more than two games
    /// are in memory.
    /// </summary>
    private bool GoOnInNewProcess(Step from)
    {
        Game.Server?.DisposeAsync().AsTask().Wait();
        LeaveBookmark(from, from.Words is [var other] ? other : device);
        if (dataFolder is not null)
            Environment.Exit(GoesOn);

        while (true)
        {
            var place = File.ReadAllLines(Bookmark);
            SetClock(place[1]);
            using var next = Process.Start(OwnProcess(["--from", place[0], "--data", _data, "--device", place[2], .. Environment.GetCommandLineArgs()[1..]]))!;
            next.WaitForExit();
            if (next.ExitCode is not (GoesOn or WasKilled))
                return next.ExitCode == 0;
        }
    }

    /// <summary>Notes where the next game goes on, when and on which device.</summary>
    private void LeaveBookmark(Step next, string device) => File.WriteAllLines(Bookmark, [$"{next.Line}", ReadClock(), device]);

    private void Clear()
    {
        Game.Server?.DisposeAsync().AsTask().Wait();
        try
        {
            Directory.Delete(_data, recursive: true);
        }
        catch (IOException)
        {
            // A download that the walk did not wait for still writes; the system clears its folder some day.
        }
    }

    private static float Number(string word) => float.Parse(word, CultureInfo.InvariantCulture);

    private void Take(Step step)
    {
        if (Prepare(step))
            return;
        Start();
        if (!GoSomewhere(step) && !UseHands(step) && !Watch(step))
            throw new WalkException($"There is no command '{step.Command}'.");
    }

    /// <summary>What is to be known before the game starts. A content is opened in any case.</summary>
    private bool Prepare(Step step)
    {
        switch (step.Command)
        {
            case "scene":
                _options = _options with { Scene = step[0] };
                return true;
            case "film":
                (_filmInterval, _untilPicture) = (Number(step[0]), 0);
                return true;
            case "content" when !_isStarted:
                _options = _options with { Content = Content(step) };
                return false;
            case "player":
                _options = _options with { Newcomers = Enum.Parse<PlayerSeed>(step[0], ignoreCase: true) };
                return true;
            case "clock":
                // An answer under way still tells the time before.
                Until(() => ApiConnection.GetOpenCount == 0, () => "The server doesn't answer.");
                SetClock(string.Join(' ', step.Words));
                return true;
            case "size":
                var size = Array.ConvertAll(step[0].Split('x'), int.Parse);
                Screen.Set(size[0], size[1]);
                return true;
            case "allow":
                _expectedTroubles.Add(step[0]);
                return true;
            case "server" when !_isStarted:
                _serverAtStart.Add(step);
                return true;
            case "keys":
                _hasOnlyKeys = true;
                return true;
            case "damage":
                _damagedFile = Path.Combine(_data, step[0]);
                return true;
            default:
                return false;
        }
    }

    private bool GoSomewhere(Step step)
    {
        switch (step.Command)
        {
            case "open":
                Open(step[0]);
                Pass(Frame);
                break;
            case "day":
                ComeOn(step[0], step.Words[1..]);
                break;
            case "morning":
                TakeMorning(step.Words);
                break;
            case "story":
                PlayStory(Enum.Parse<Define.Story.StoryType>(step[0], ignoreCase: true), int.Parse(step[1], CultureInfo.InvariantCulture), step.Words[2..]);
                break;
            case "turn":
                TurnPages(step[0]);
                break;
            case "page":
                var reader = new Reader(takesLast: false);
                for (var page = int.Parse(step[0], CultureInfo.InvariantCulture); reader.Page < page && reader.GoOn();)
                    RunFrame();
                break;
            case "read":
                ReadStories(new(takesLast: step.Words is ["last"]));
                break;
            case "content":
                OpenContent(Content(step));
                break;
            case "leads":
                ExpectWayTo(Content(step));
                break;
            case "visit" when step.Words is ["stories"]:
                LeaveStories();
                break;
            case "visit" when step.Words is ["samples"]:
                VisitSamples();
                break;
            case "visit" when step.Words is ["menu", var kind]:
                VisitMenu(kind);
                break;
            case "visit":
                VisitAllContents();
                break;
            case "rush" when step.Words is []:
                RushThroughContents();
                break;
            case "rush":
                Rush(step[0], step[1]);
                break;
            default:
                return false;
        }
        return true;
    }

    private bool Watch(Step step)
    {
        switch (step.Command)
        {
            case "wait":
                Until(() => Sight.Sees(step[0]) && !IsLocked, () => $"'{step[0]}' did not appear{(IsLocked ? ", input is locked" : "")}.", step.Words.Length > 1 ? Number(step[1]) : Patience);
                break;
            case "see":
                Until(() => Sight.Sees(step[0]), () => $"'{step[0]}' did not appear.", step.Words.Length > 1 ? Number(step[1]) : Patience);
                break;
            case "gone":
                Until(() => !Sight.Sees(step[0]), () => $"'{step[0]}' is still there.");
                break;
            case "pass":
                Pass(Number(step[0]));
                break;
            case "expect":
                Expect(step);
                break;
            case "sent":
                ExpectSent(step);
                break;
            case "tally":
                Tally();
                break;
            case "browses":
                ExpectPage(step.Words);
                break;
            case "told":
                ExpectTold(step.Words);
                break;
            case "secret":
                ExpectSecret([.. step.Words, IdentityStore.GetUuid()]);
                break;
            case "hear":
                HearUntil(ear => ear.Loudest > 0.01f, "Nothing is to be heard.");
                break;
            case "silence":
                HearUntil(ear => ear.QuietSeconds > 0.5f, "It does not grow quiet.");
                break;
            case "server":
                CommandServer(step);
                break;
            case "store":
                CommandStore(step);
                break;
            case "dies":
                DieAt(step);
                break;
            case "reborn":
                throw new WalkException("The game is still alive.");
            case "shot":
                WaitForPictures();
                Shoot($"{walk.Name}-{step[0]}");
                if (byCard)
                    CompareWithCard($"{walk.Name}-{step[0]}");
                break;
            case "alike":
                WaitForPictures();
                CompareWithShot(step[0]);
                break;
            case "without":
                _unwanted = step.Words;
                break;
            case "explain":
                WaitForPictures();
                Explain(step);
                break;
            default:
                return false;
        }
        return true;
    }

    /// <summary>Whether the game waits for files or answers, which take as long as the machine needs.</summary>
    private static bool IsLoading => WebRequest.UnderWay > 0 || AssetManager.IsLoading;

    private static bool IsLocked => EventSystem.Current?.Module is { IsLocked: true, Dialog: null };

    private void Start()
    {
        if (_isStarted)
            return;
        _isStarted = true;
        HearRecords();
        _window = inWindow ? new GameWindow($"Clubroom: {walk.Name}", Screen.Width, Screen.Height, byCard ? true : null) : null;
        Damage();
        Game.Start(_options);
        SetLuck(luck);
        _serverAtStart.ForEach(CommandServer);
        Damage();
        Pass(Frame * 2);
    }

    /// <summary>Before the game starts, and after it: some files it writes anew right then.</summary>
    private void Damage()
    {
        if (_damagedFile is null)
            return;
        Directory.CreateDirectory(Path.GetDirectoryName(_damagedFile)!);
        File.WriteAllText(_damagedFile, "damaged");
    }

    private void Listen(LogLevel level, string text, Exception? exception)
    {
        if (isTalkative)
            Console.WriteLine($"{GameClock.RealTime:0.00} {level} {text}");
        if (level != LogLevel.Error || _expectedTroubles.Any(text.Contains))
            return;
        lock (_troubles)
            _troubles.Add(exception is null ? text : $"{text}\n{exception}");
    }

    private void Pass(float seconds)
    {
        for (var passed = 0f; passed < seconds - Frame / 2; passed += Frame)
            RunFrame();
    }

    private void RunFrame()
    {
        // Answers take real time: while one is due, the game must not outrun it.
        if (_window is not null || WebRequest.UnderWay > 0)
            Thread.Sleep(TimeSpan.FromSeconds(Frame));
        if (_window is { } window)
            window.RunFrame(Frame);
        else
            GameLoop.Run(Frame);
        ShootFilm();
        _witness?.Look();
    }

    /// <summary>"film SECONDS" takes a picture each time as much of the game's time has passed, until "film 0".</summary>
    private void ShootFilm()
    {
        if (_filmInterval <= 0 || (_untilPicture -= Frame) > 0)
            return;
        _untilPicture += _filmInterval;
        Shoot($"{walk.Name}-{_filmed++:000}");
    }

    private void Until(Func<bool> condition, Func<string> complaint, float patience = Patience)
    {
        var start = _clock.Elapsed;
        var (waited, idle) = (0f, TimeSpan.Zero);
        for (var begin = start; !condition(); begin = _clock.Elapsed)
        {
            // Other threads may get their turn late on a machine that is busy with other walks.
            if ((waited > patience && idle.TotalSeconds > patience) || (_clock.Elapsed - start).TotalSeconds > LoadingPatience)
                throw new WalkException(complaint());
            if (_troubles.Count > 0)
                throw new WalkException("The game reported an error.");
            var isLoading = IsLoading;
            RunFrame();
            if (isLoading)
                continue;
            waited += Frame;
            idle += _clock.Elapsed - begin;
        }
    }

    private void WaitForPictures()
    {
        if (!AssetManager.IsLoading)
            return;
        Until(
            () =>
            {
                // Pictures take real time, too: meanwhile the game must not play on to its next scene.
                if (AssetManager.IsLoading)
                    Thread.Sleep(TimeSpan.FromSeconds(Frame));
                return !AssetManager.IsLoading;
            },
            () => "Pictures are still missing.");
        Pass(Frame * 2);
    }

    private void Expect(Step step)
    {
        var (path, wanted) = (step[0], step[1]);
        string State()
        {
            if (Sight.Find(path) is not { } found || !Sight.Sees(path))
                return "hidden";
            if (wanted is "disabled" or "enabled")
                return found.Get<Selectable>()?.Interactable == false ? "disabled" : "enabled";
            return wanted is "shown" or "hidden" ? "shown" : Sight.TextOf(found);
        }
        Until(() => State() == wanted, () => $"'{path}' is \"{State()}\", not \"{wanted}\".");
    }

    /// <summary>
    /// "browses TEXT ...": the page that the system's browser was sent to last has all of this in its address. "browses nothing":
    /// there is no browser from now on.
    /// </summary>
    private void ExpectPage(string[] texts)
    {
        if (texts is ["nothing"])
        {
            App.Browser = _ => false;
            return;
        }
        string Address() => Uri.UnescapeDataString($"{App.OpenedPage}");
        Until(() => Array.TrueForAll(texts, Address().Contains), () => $"The browser was sent to '{Address()}'.");
    }

    /// <summary>"told NAME ...": exactly these popups and stories have come up since the last such step. Without names, what was told is forgotten.</summary>
    private void ExpectTold(string[] wanted)
    {
        var told = _witness!.Tell();
        if (wanted.Length > 0 && !told.SequenceEqual(wanted))
            throw new WalkException($"The player was told {string.Join(' ', told)}.");
    }

    /// <summary>"secret TEXT ...": nobody can read these texts, or the device's identity, in the log, an event or a stored file.</summary>
    private void ExpectSecret(string[] secrets)
    {
        if (_eavesdropper!.Find(secrets, _data).ToArray() is { Length: > 0 } places)
            throw new WalkException($"A secret can be read in {string.Join(", ", places)}.");
    }

    private void HearUntil(Predicate<Ear> condition, string complaint)
    {
        using var ear = new Ear();
        Until(() => condition(ear), () => complaint);
    }

    private SKSurface Draw()
    {
        if (_picture?.Canvas.DeviceClipBounds.Size != new SKSizeI(Screen.Width, Screen.Height))
        {
            _picture?.Dispose();
            _picture = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        }
        _renderer.Draw(_picture!);
        return _picture!;
    }

    private string Shoot(string name)
    {
        using var image = Draw().Snapshot();
        return Keep(image, $"{name}.png", SKEncodedImageFormat.Png, quality: 100);
    }

    /// <summary>Fails where a graphics card shows something else than the processor.</summary>
    private void CompareWithCard(string name)
    {
        using var picture = Draw().Snapshot();
        using var byCard = _window!.TakePicture();
        var file = Keep(byCard, $"{name}-card.png", SKEncodedImageFormat.Png, quality: 100);
        if (Likeness.Difference(byCard, picture) is > MostUnlike and var share)
            throw new WalkException($"The graphics card draws {share:P2} of the picture otherwise: {file}");
    }

    /// <summary>"alike SHOT": the screen looks as it did when this walk took that picture.</summary>
    private void CompareWithShot(string shot)
    {
        using var before = SKImage.FromEncodedData(Path.Combine(output, $"{walk.Name}-{shot}.png"));
        using var now = Draw().Snapshot();
        if (Likeness.Difference(now, before) is > MostUnlike and var share)
            throw new WalkException($"{share:P2} of the picture differs from '{shot}': {Shoot($"{walk.Name}-{shot}-otherwise")}");
    }

    /// <summary>
    /// "explain PAGE WIDTH MIDDLE[+MIDDLE ...] [RINGED ...]": the picture of a page of the help, as much of the screen as is asked
    /// for around some objects, with a ring around others. "without NAME ..." before it names what is left out from then on.
    /// </summary>
    private void Explain(Step step)
    {
        var help = new HelpPicture(() => Draw().Snapshot(), _unwanted.SelectMany(Sight.FindAll));
        using var picture = help.Take(Number(step[1]), Array.ConvertAll(step[2].Split('+'), Find), Array.ConvertAll(step.Words[3..], Find));
        Keep(picture, $"{Number(step[0]):00000}.webp", SKEncodedImageFormat.Webp, quality: 85);
    }

    private static SceneObject Find(string path) => Sight.Find(path) ?? throw new WalkException($"There is no '{path}'.");

    private string Keep(SKImage image, string name, SKEncodedImageFormat format, int quality)
    {
        using var content = image.Encode(format, quality);
        var file = Path.Combine(output, name);
        Directory.CreateDirectory(output);
        using var stream = File.Create(file);
        content.SaveTo(stream);
        return file;
    }
}
