using Clubroom.Protocol.Masters;
using MasterModel;

namespace Define;

public static class Sound
{
    public enum BgmType
    {
        None = 0,
        Normal = 1,
        Practice = 2,
        Adv = 3,
    }

    /// <summary>Has a piece of music repeat, between the points that its record names.</summary>
    public static void SetLoop(SoundModel sound, BgmType type, int id) =>
        SetLoop(sound, MasterUtil.GetTable<MstBgmDetails>().FirstOrDefault(mst => mst.bgmType == (int)type && mst.bgmId == id));

    public static void SetLoop(SoundModel sound, MstBgmDetails? details)
    {
        sound.IsLoop = true;
        if (details is not null)
            (sound.StartLoopSample, sound.EndLoopSample) = (details.loopStartSample, details.loopEndSample);
    }
}
