namespace RvAppBase;

/// <summary>How a student's voice sounds in this frame: her lips follow it.</summary>
public sealed class CharaVoiceData
{
    /// <summary>The mean square of what is heard; 0 in silence.</summary>
    public float Volume { get; set; }
}

/// <summary>Tells for each student how loud she speaks.</summary>
public sealed class CharacterVoiceManager
{
    private readonly Dictionary<int, CharaVoiceData> _CharaVoiceDatas = [];

    /// <summary>Begins a frame: nobody speaks until a voice is found.</summary>
    public void Reset()
    {
        foreach (var voice in _CharaVoiceDatas.Values)
            voice.Volume = 0;
    }

    public void UpdateVoiceData(AudioItem item)
    {
        if (item is not { Type: SoundManager.Types.Voice, IsPlaying: true, SoundModel.MstCharaIds: [_, ..] ids })
            return;
        var volume = item.OutputVolume;
        foreach (var id in ids)
        {
            if (!_CharaVoiceDatas.TryGetValue(id, out var voice))
                _CharaVoiceDatas[id] = voice = new();
            voice.Volume = volume;
        }
    }

    /// <summary>None for a student who has not spoken yet.</summary>
    public CharaVoiceData? GetCharaVoiceData(int mstCharaId) => _CharaVoiceDatas.GetValueOrDefault(mstCharaId);
}
