// What the framework needs of parts that are being written. Whoever lands the real class deletes it here.
#pragma warning disable CS0649, CS0067, CA1822
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Api;

namespace Clubroom.Client.Media
{
    public sealed class SoundModel(string? path) : IUnloadable
    {
        public enum States { Play, Pause, Stop }

        public SoundModel(string? path, object clip, bool isPlayForce) : this(path) => IsPlayForce = isPlayForce;

        public static int LoadingCount { get; private set; }
        public States State { get; set; }
        public bool IsLoop { get; set; }
        public bool IsPlayForce { get; set; }
        public bool IsPlaying => false;
        public Action? OnComplete { get; set; }
        public static implicit operator SoundModel(string path) => new(path);
        public static SoundModel operator |(SoundModel? a, SoundModel b) => b;
        public static void ResetLoadingCount() => LoadingCount = 0;
        public override string ToString() => path ?? "";
        public void Unload() { }
    }

    public static class SoundManager
    {
        public enum Types { BGM, SE, Voice }
        public static SoundModel? BgmPath => null;
        public static void Play(SoundModel? sound, Types type)
        {
            if (sound?.OnComplete is { } end)
                Routines.Start(After(end));
        }
        private static System.Collections.IEnumerator After(Action end)
        {
            yield return Wait.Seconds(0.5f);
            end();
        }
        public static void SetVolume(Types type, float volume) { }
    }

    public sealed class MovieModel : IUnloadable
    {
        public static int LoadingCount { get; private set; }
        public static void ResetLoadingCount() => LoadingCount = 0;
        public static implicit operator MovieModel(string path) => new();
        public void Unload() { }
    }

    public static class VideoPlayer { public static float Volume { get; set; } }

}


namespace Define
{
    public static class Sound
    {
        public enum BgmType { None, Normal, Practice, Adv }
        public static void SetLoop(Clubroom.Client.Media.SoundModel sound, BgmType type, int id) => sound.IsLoop = true;
    }
}

namespace Clubroom.Client.Screens.Home
{
    public sealed class SchoolAnbientSoundViewModel : ViewModelBase { public int ContentId; }
}

namespace Clubroom.Client.Platform
{
    public static class MobileNotificationManager { public static void Initialize() { } }

    public static class PaymentService { public static void Init(Action callback) => callback(); }
}

namespace Clubroom.Client.Media { public static class SpineReversePathData { public static void Init() { } } }

namespace Clubroom.Client.Screens.Students { public static class StandCharaContentController { public static List<int> PlaySerifListGameStart { get; } = []; } }

namespace Clubroom.Client.Screens.Shop { public static class VirtualMoneyInfo { public static void UpdateVirtualMoneyNum(Action callback) => callback(); } }

namespace Clubroom.Client.Screens.Missions
{
    public sealed class LoginBonusLinkerModel { public int[] LoginBonusIds = [], IntroductionIds = []; }
}
