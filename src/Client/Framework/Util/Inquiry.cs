using System.Runtime.InteropServices;
using Clubroom.Engine.Window;

namespace Util;

/// <summary>Opens the support form in the browser, with what support needs to know filled in.</summary>
public static class Inquiry
{
    private const string PlayerFillsIn = "※データ引継ぎに関してのお客様は入力必須項目です。わからない場合は「不明」と記載をお願いいたします。";

    /// <param name="isDatalinkage">Ask also for what proves that a lost account is the player's.</param>
    public static void SetInquiryURLGetKey(SupportAutoInputIdsContents player, bool isDatalinkage)
    {
        var keys = player.AutoInputParam ?? new();
        List<(string Key, string Value)> fields =
        [
            (keys.ParamUserId, player.UserId.ToString()),
            (keys.ParamAppVersion, ServerVersions.GetAppVersion),
            (keys.ParamDevice, RuntimeInformation.ProcessArchitecture.ToString()),
            (keys.ParamOS, RuntimeInformation.OSDescription),
            (keys.ParamNickname, player.Nickname),
        ];
        if (isDatalinkage)
        {
            string[] proofs =
            [
                keys.ParamRestoredUserName, keys.ParamProfileBirthDay, keys.ParamLastLoginDate, keys.ParamPaymentBirthDay,
                keys.ParamNotesPurchasedDate, keys.ParamUsedSerialCode, keys.ParamLastGetCard,
            ];
            fields.AddRange(proofs.Select(key => (key, PlayerFillsIn)));
        }
        App.OpenPage($"{ApiClient.BaseUrl}inquiry?{string.Join('&', fields.Select(field => $"{field.Key}={Uri.EscapeDataString(field.Value)}"))}");
    }
}
