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

    /// <summary>Has a piece of music repeat, between the points that its record names if it has one.</summary>
    public static void SetLoop(SoundModel sound, BgmType type, int id) => SetLoop(sound, Find(type, id));

    public static void SetLoop(SoundModel sound, MstBgmDetails? details)
    {
        sound.IsLoop = true;
        if (details is not null)
            (sound.StartLoopSample, sound.EndLoopSample) = (details.loopStartSample, details.loopEndSample);
    }

    /// <summary>Where a piece of music goes round. The title plays before a new phone has any tables.</summary>
    public static MstBgmDetails? Find(BgmType type, int id) => MasterManager.IsListCurrent
        ? MasterManager.GetTable<MstBgmDetails>().FirstOrDefault(mst => mst.bgmType == (int)type && mst.bgmId == id)
        : null;
}
