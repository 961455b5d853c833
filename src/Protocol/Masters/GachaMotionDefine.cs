namespace MasterModel;

/// <summary>The ways to stage a draw that the lottery tables choose from.</summary>
public static class GachaMotionDefine
{
    public enum SilhouetteColor
    {
        Blue = 1,
        Silver = 2,
        Gold = 3,
        Rainbow = 4,
    }

    public enum CardType
    {
        Normal = 0,
        PickUp = 1,
    }

    public enum ViewSSRGetNum
    {
        Zero = 0,
        One = 1,
        HigherTwo = 2,
    }

    public enum ButtonSSRGetNum
    {
        LessThree = 1,
        HigherThree = 2,
    }

    public enum ViverationSSRGetNum
    {
        Zero = 0,
        One = 1,
        Two = 2,
        HigherThree = 3,
    }

    public enum Loading
    {
        Normal = 1,
        PlayVoice = 2,
    }

    public enum BackGround
    {
        BlueSky = 1,
        Sunset = 2,
        BlueSkyAndRainbow = 3,
        BlueSkyAfterRainbow = 4,
    }

    public enum Lensflare
    {
        TypeA = 1,
        TypeB = 2,
    }

    public enum TapMotion
    {
        Normal = 1,
        DelaySE = 2,
        SkipFirstTap = 3,
    }
}
