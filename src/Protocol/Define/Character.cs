namespace Define;

/// <summary>The kinds, instruments and expressions of characters, as the server and the master tables number them.</summary>
public static class Character
{
    public const int MAX_BONDS_LEVEL = 18;

    /// <summary>The costumes that every student has.</summary>
    public const int SCHOOL_UNIFORM = 1, STAGE_COSTUME = 2;

    /// <summary>The students who keep a shop.</summary>
    public const int YUZU = 7, NAGI = 9, TSUMUGI = 11;

    public enum CharacterType
    {
        Student = 1,
        Teacher = 2,
        Hero = 3,
        Npc = 4,
    }

    public enum GradeType
    {
        First = 1,
        Second = 2,
        Third = 3,
    }

    public enum InstrumentType
    {
        Trumpet = 1,
        Trombone = 2,
        Tuba = 3,
        Eufo = 4,
        Horn = 5,
        Flute = 6,
        Clarinet = 7,
        Saxophone = 8,
        Percussion = 9,
    }

    public enum AttributeType
    {
        None = 0,
        Rhythm = 1,
        Melody = 2,
        Harmony = 3,
        RhMe = 4,
        RhHa = 5,
        MeHa = 6,
        RhMeHa = 7,
    }

    /// <summary>In lower case these are the names of the face pictures.</summary>
    public enum FaceType
    {
        Normal = 1,
        Reverse = 2,
        Smile = 3,
        Anger = 4,
        Sadness = 5,
        Surprise = 6,
        Blush = 7,
        Cry = 8,
        Pain = 9,
        Unique = 10,
        Blink = 11,
        Normal_Red = 12,
        Reverse_Red = 13,
        Smile_Red = 14,
        Anger_Red = 15,
        Sadness_Red = 16,
        Surprise_Red = 17,
        Blush_Red = 18,
        Cry_Red = 19,
        Pain_Red = 20,
        Unique_Red = 21,
        Blink_Red = 22,
        Blink_Reverse = 23,
        Blink_Reverse_Red = 24,
    }

    /// <summary>The marks that can appear beside a head.</summary>
    public enum EmotionType
    {
        Exclamation = 1,
        Question = 2,
        Silence = 3,
        Anger = 4,
        Light = 5,
        Round = 6,
        Happy = 7,
        Sweat = 8,
        Panic = 9,
        Blue = 10,
        Kirakira = 11,
        Flower = 12,
        Enjoy = 13,
        Heart = 14,
        Anger_Red = 15,
        Sadness_Red = 16,
    }

    public enum VoiceReleaseType
    {
        None = 0,
        Affection = 1,
    }

    public enum SerifType
    {
        CardTop = 1,
        Mission = 2,
    }

    /// <summary>Which point of a stand picture is laid on its anchor.</summary>
    public enum FacePosType
    {
        None = 0,
        Normal = 1,
        Relative = 2,
    }
}
