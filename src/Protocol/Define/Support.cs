namespace Define;

/// <summary>The pages of the terms, below the API's address, and which of them players have to agree to.</summary>
public static class Support
{
    public const string TERMS_OF_USE_PC_URL = "terms/service/pc";
    public const string TERMS_OF_USE_ANDROID_URL = "terms/service/android";
    public const string TERMS_OF_USE_IOS_URL = "terms/service/ios";
    public const string PRIVACY_POLICY_SP_URL = "terms/privacy/sp";
    public const string LICENCE_PC_URL = "terms/license/pc";
    public const string LICENCE_ANDROID_URL = "terms/license/android";
    public const string LICENCE_IOS_URL = "terms/license/ios";

    public enum TermsServiceType
    {
        Terms = 0,
        PrivacyPolicy = 1,
        TermsAndPrivacyPolicy = 2,
    }
}
