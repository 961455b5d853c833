using System.Collections;

namespace RvAppBase;

/// <summary>Lays a blurred picture of the screen, or of a texture, over its rectangle.</summary>
public sealed class BlurImage : Component
{
    /// <summary>The blurred picture is 2 to this power times smaller than the screen.</summary>
    public int Downsample = 1;

    public float BlurSize = 1;

    public int BlurIterations = 2;

    /// <summary>How long each of the passes shows, in seconds, so that the blur fades in; 0 shows the last one at once.</summary>
    public float StepTime = 0.025f;

    [NotCloned]
    private Routine? _showing;
    [NotCloned]
    private Texture? _output;

    public RawImage? RawImage => Owner.Get<RawImage>();

    public bool IsBlurImageCreated => RawImage?.Texture is not null;

    /// <param name="completion">Called as soon as the picture has been taken.</param>
    /// <param name="source">A texture to blur; none: the screen.</param>
    public void Show(Action? completion = null, Texture? source = null)
    {
        _showing?.Stop();
        _showing = Routines.Start(CreateBlurImage(source, completion));
    }

    public void Hide()
    {
        _showing?.Stop();
        if (RawImage is { } image)
            (image.Enabled, image.Texture) = (false, null);
        _output?.Destroy();
        _output = null;
    }

    protected override void OnDestroy() => Hide();

    private IEnumerator CreateBlurImage(Texture? source, Action? completion)
    {
        while (ApiConnection.GetOpenCount > 0 || LoadingContentBehaviour.IsEnable)
            yield return null;
        if (source is null)
        {
            if (RawImage is { } image)
                image.Enabled = false;
            yield return Wait.EndOfFrame;
        }

        using var timer = new DebugTimer.Scope("[BlurImage] CreateBlurImage");
        var picture = source ?? TakePicture();
        Output(picture);
        completion?.Invoke();
        var small = new Texture(picture.Width >> Downsample, picture.Height >> Downsample);
        var blur = new Material(Effects.Blur);
        picture.CopyTo(small, blur, pass: 0);
        if (source is null)
            picture.Destroy();
        for (var i = 0; i < BlurIterations; i++)
        {
            blur["_Parameter"] = BlurSize / (1 << Downsample) + i;
            var upright = new Texture(small.Width, small.Height);
            small.CopyTo(upright, blur, pass: 1);
            upright.CopyTo(small, blur, pass: 2);
            upright.Destroy();
            if (StepTime <= 0)
                continue;
            small.CopyTo(_output!);
            yield return Wait.Seconds(StepTime);
        }
        small.CopyTo(_output!);
        small.Destroy();
    }

    private static Texture TakePicture()
    {
        TouchEffectBehaviour.IsVisible = false;
        var picture = Screen.Capture();
        TouchEffectBehaviour.IsVisible = true;
        return picture;
    }

    private void Output(Texture picture)
    {
        _output?.Destroy();
        _output = new Texture(picture.Width, picture.Height);
        picture.CopyTo(_output);
        if (RawImage is not { } image)
            return;
        image.Texture = _output;
        image.UvRect = CutToShape(Transform.Size.X / Transform.Size.Y, (float)picture.Width / picture.Height);
        image.Enabled = true;
    }

    /// <summary>The middle of a picture that has the shape of the rectangle.</summary>
    private static Rect CutToShape(float wanted, float given) => given > wanted
        ? new((1 - wanted / given) / 2, 0, wanted / given, 1)
        : new(0, (1 - given / wanted) / 2, 1, given / wanted);
}

/// <summary>Has a screen show and hide its blurred background.</summary>
public sealed class BlurImageViewModel : ViewModelBase
{
    public ViewCommands ViewCommand;
    public Action? OnComplete;

    public enum ViewCommands
    {
        Processed = 0,
        Show = 1,
        Hide = 2,
    }

    public void Show() => ViewCommand = ViewCommands.Show;

    public void Hide() => ViewCommand = ViewCommands.Hide;
}

public sealed class BlurImageView : ViewBase<BlurImageViewModel>
{
    private readonly BlurImage? _BlurImage;

    protected override void _OnValueChange()
    {
        if (_BlurImage is null || _ViewModel is not { } model)
            return;
        var command = model.ViewCommand;
        model.ViewCommand = BlurImageViewModel.ViewCommands.Processed;
        RefreshFieldData();
        if (command == BlurImageViewModel.ViewCommands.Hide)
            _BlurImage.Hide();
        else if (command == BlurImageViewModel.ViewCommands.Show)
            _BlurImage.Show(() =>
            {
                model.OnComplete?.Invoke();
                ViewMono.RefreshAll();
            });
    }
}
