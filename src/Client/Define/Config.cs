/*
 * Gives the default volumes and mute state, and two frame rates, as compile-time constants.
 */
namespace Define;

public static class Config
{
    /// <summary>
    /// Half of VOLUME_SLIDER_MAX_VALUE: 0.5 of 1.
    /// </summary>
    public const float NATIVE_BGM_DEFAULT_VALUE = 0.5f;
    public const float NATIVE_SE_DEFAULT_VALUE = 0.5f;
    public const float NATIVE_VOICE_DEFAULT_VALUE = 0.5f;
    public const float VOLUME_SLIDER_MAX_VALUE = 1;
    public const bool MUTE_DEFAULT_VALUE = false;
    public const int HIGH_PERFORMANCE_FPS = 60;
    public const int LOW_PERFORMANCE_FPS = 30;
}
