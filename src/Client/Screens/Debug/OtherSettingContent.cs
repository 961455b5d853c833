namespace Clubroom.Client.Screens.Debug;

/// <summary>How loud and how fast stories play while their writers try them.</summary>
public sealed class OtherSettingContentLinker
{
    public SoundModel? Se, Voice;
    public Action? OnOtherSettingComplete;
}

public sealed class OtherSettingContentViewModel : ViewModelBase
{
    public RvbSliderViewModel BgmSlider = new(), SeSlider = new(), VoiceSlider = new(), TextSlider = new();
    public string TextValuLabel = "";
    public RvbSliderViewModel CharacterFeedSlider = new();
    public TapAction? CancelButton, OkButton;
}
