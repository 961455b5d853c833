/*
 * Runs the text tab, where two sliders set waiting times. Both are turned round between slider and
 * setting, and each change goes through SetSpeeds, which stores both values and shows them again.
 */
namespace Clubroom.Client.Screens.Settings;

// The tab for the speed of stories: right is faster.
public sealed partial class SettingPopupController
{
    private const int SpeedMax = 9;
    private const int DefaultFeedSpeed = 4;
    private const float DefaultWaitTime = 1;

    /// <summary>How much longer each step to the left waits, in seconds.</summary>
    private const float WaitStep = 0.5f;

    private void SetText()
    {
        _ViewModel.TextVelocitySlider.MaxValue = _ViewModel.PageVelocitySlider.MaxValue = SpeedMax;
        _ViewModel.TextVelocitySlider.OnMoveEnd = value => SetSpeeds(SpeedMax - (int)MathF.Round(value), Settings.AutoModeWaitTime);
        // The right end, 9, waits 0.5 seconds and the left end, 0, waits 5; the default of 1
        // second stands at 8. ShowTextSpeeds reverses this.
        _ViewModel.PageVelocitySlider.OnMoveEnd = value => SetSpeeds(Settings.CharacterFeedSpeed, (SpeedMax + 1 - MathF.Round(value)) * WaitStep);
        _ViewModel.TextDefaultButton = () => SetSpeeds(DefaultFeedSpeed, DefaultWaitTime);
        ShowTextSpeeds();
    }

    /// <summary>
    /// Showing the stored values again moves a slider let go at 6.4 to the whole step 6.
    /// </summary>
    private void SetSpeeds(int feed, float wait)
    {
        (Settings.CharacterFeedSpeed, Settings.AutoModeWaitTime) = (feed, wait);
        ShowTextSpeeds();
    }

    private void ShowTextSpeeds()
    {
        _ViewModel.TextVelocitySlider.Value = SpeedMax - Settings.CharacterFeedSpeed;
        _ViewModel.PageVelocitySlider.Value = SpeedMax + 1 - Settings.AutoModeWaitTime / WaitStep;
        (_ViewModel.TextSettingContent.TextFeedSpeed, _ViewModel.TextSettingContent.PageFeedSpeed) = (Settings.CharacterFeedSpeed, Settings.AutoModeWaitTime);
    }
}
