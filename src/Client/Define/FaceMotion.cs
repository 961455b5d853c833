/*
 * Names three eye clips and five mouth clips as constants, and numbers the states of a mouth.
 */
namespace Define;

/// <summary>The clips by which a face blinks and speaks.</summary>
public static class FaceMotion
{
    public const string EYE_MOTION_CLIP_1 = "eye_anim_1";
    public const string EYE_MOTION_CLIP_2 = "eye_anim_2";
    public const string EYE_MOTION_CLIP_3 = "eye_anim_3";

    public const string MOUTH_MOTION_CLIP_1 = "mouth_anim_1";
    public const string MOUTH_MOTION_CLIP_2 = "mouth_anim_2";
    public const string MOUTH_MOTION_CLIP_3 = "mouth_anim_3";
    public const string MOUTH_MOTION_CLIP_4 = "mouth_anim_4";
    public const string MOUTH_MOTION_CLIP_5 = "mouth_anim_5";

    /// <summary>
    /// A state's number is no clip's number: CloseMiddle is 3 and comes after Open, so the values
    /// don't rank by openness either.
    /// </summary>
    public enum MouthState
    {
        None = 0,
        Close = 1,
        Open = 2,
        CloseMiddle = 3,
    }
}
