// What the framework needs of parts that are being written. Whoever lands the real class deletes it here.
#pragma warning disable CS0649, CS0067, CA1822
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Api;

namespace Clubroom.Client.Platform
{
    public static class PaymentService { public static void Init(Action callback) => callback(); }
}

namespace Clubroom.Client.Screens.Missions
{
    public sealed class LoginBonusLinkerModel { public int[] LoginBonusIds = [], IntroductionIds = []; }
}
