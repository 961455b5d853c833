/*
 * Builds the address of the support form with its query string and opens it in the browser.
 * SetInquiryURLGetKey collects the fields, each with a property name, the query key from the
 * player's AutoInputParam and a value, and Write turns each into an escaped pair. An empty key
 * ends the call with an exception before the browser opens.
 */
using System.Runtime.InteropServices;
using Clubroom.Client.Ui.Pages;

namespace Util;

/// <summary>Opens the support form in the browser, with what support needs to know filled in.</summary>
public static class Inquiry
{
    private const string PlayerFillsIn = "※データ引継ぎに関してのお客様は入力必須項目です。わからない場合は「不明」と記載をお願いいたします。";

    /// <param name="player">Also names the fields of the form.</param>
    /// <param name="isDatalinkage">Ask also for what proves that a lost account is the player's.</param>
    public static void SetInquiryURLGetKey(SupportAutoInputIdsContents player, bool isDatalinkage)
    {
        var keys = player.AutoInputParam ?? new();
        // Name serves only the error message in Write; Key and Value go into the address.
        List<(string Name, string Key, string Value)> fields =
        [
            (nameof(keys.ParamUserId), keys.ParamUserId, $"{player.UserId}"),
            (nameof(keys.ParamAppVersion), keys.ParamAppVersion, ServerVersions.GetAppVersion),
            (nameof(keys.ParamDevice), keys.ParamDevice, $"{RuntimeInformation.ProcessArchitecture}"),
            (nameof(keys.ParamOS), keys.ParamOS, RuntimeInformation.OSDescription),
            (nameof(keys.ParamNickname), keys.ParamNickname, player.Nickname),
        ];
        if (isDatalinkage)
        {
            // These keys are needed only with the flag set, so a plain inquiry works without them.
            // The value is a prompt for the player to replace in the form.
            fields.AddRange(
            [
                (nameof(keys.ParamRestoredUserName), keys.ParamRestoredUserName, PlayerFillsIn),
                (nameof(keys.ParamProfileBirthDay), keys.ParamProfileBirthDay, PlayerFillsIn),
                (nameof(keys.ParamLastLoginDate), keys.ParamLastLoginDate, PlayerFillsIn),
                (nameof(keys.ParamPaymentBirthDay), keys.ParamPaymentBirthDay, PlayerFillsIn),
                (nameof(keys.ParamNotesPurchasedDate), keys.ParamNotesPurchasedDate, PlayerFillsIn),
                (nameof(keys.ParamUsedSerialCode), keys.ParamUsedSerialCode, PlayerFillsIn),
                (nameof(keys.ParamLastGetCard), keys.ParamLastGetCard, PlayerFillsIn),
            ]);
        }
        // The path is appended directly, so BaseUrl has to end with a slash.
        WebBrowserManager.OpenURL($"{ApiClient.BaseUrl}inquiry?{string.Join('&', fields.Select(Write))}");
    }

    /// <summary>
    /// Key and value are escaped separately, so that a nickname such as "a&amp;b" arrives as
    /// "a%26b" and doesn't start another field.
    /// </summary>
    private static string Write((string Name, string Key, string Value) field) => string.IsNullOrEmpty(field.Key)
        ? throw new InvalidOperationException($"Undefined response -> autoInputParam.{field.Name}")
        : $"{Uri.EscapeDataString(field.Key)}={Uri.EscapeDataString(field.Value)}";
}
