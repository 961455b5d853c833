namespace Clubroom.Protocol.Api;

/// <summary>Lists the outside accounts linked to the player's account.</summary>
public sealed class UserGetThirdPartiesAccountGet()
    : Get<UserGetThirdPartiesAccountSchema>("user/getThirdPartiesAccount");
public sealed class UserGetThirdPartiesAccountSchema : ResponseSchema<InheritUserThirdPartiesAccountContent>;

/// <summary>Links an outside sign-in, by its identity token.</summary>
public sealed class UserIntegrateAppleAccountPost()
    : Post<UserIntegrateAppleAccountSchemaPost, UserIntegrateAppleAccountSchema>("user/integrateAppleAccount");
public sealed class UserIntegrateAppleAccountSchemaPost { public string id_token = ""; }
public sealed class UserIntegrateAppleAccountSchema : ResponseSchema<InheritUserThirdPartiesAccountContent>;

/// <summary>Links an outside sign-in, by its access token.</summary>
public sealed class UserIntegrateFacebookAccountPost()
    : Post<UserIntegrateFacebookAccountSchemaPost, UserIntegrateFacebookAccountSchema>("user/integrateFacebookAccount");
public sealed class UserIntegrateFacebookAccountSchemaPost { public string access_token = ""; }
public sealed class UserIntegrateFacebookAccountSchema : ResponseSchema<InheritUserThirdPartiesAccountContent>;

/// <summary>Links a player of the platform's game service.</summary>
public sealed class UserIntegrateGameCenterAccountPost()
    : Post<UserIntegrateGameCenterAccountSchemaPost, UserIntegrateGameCenterAccountSchema>(
        "user/integrateGameCenterAccount");
public sealed class UserIntegrateGameCenterAccountSchemaPost { public string game_center_id = ""; }
public sealed class UserIntegrateGameCenterAccountSchema : ResponseSchema<InheritUserThirdPartiesAccountContent>;

/// <summary>Links a player of the platform's game service.</summary>
public sealed class UserIntegrateGooglePlayAccountPost()
    : Post<UserIntegrateGooglePlayAccountSchemaPost, UserIntegrateGooglePlayAccountSchema>(
        "user/integrateGooglePlayAccount");
public sealed class UserIntegrateGooglePlayAccountSchemaPost { public string google_play_id = ""; }
public sealed class UserIntegrateGooglePlayAccountSchema : ResponseSchema<InheritUserThirdPartiesAccountContent>;

/// <summary>Links an outside sign-in, by its access token and secret.</summary>
public sealed class UserIntegrateTwitterAccountPost()
    : Post<UserIntegrateTwitterAccountSchemaPost, UserIntegrateTwitterAccountSchema>("user/integrateTwitterAccount");
public sealed class UserIntegrateTwitterAccountSchemaPost { public string access_token = "", access_token_secret = ""; }
public sealed class UserIntegrateTwitterAccountSchema : ResponseSchema<InheritUserThirdPartiesAccountContent>;

/// <summary>Cuts the link to an outside account.</summary>
public sealed class UserSegregateAppleAccountPost()
    : Post<UserSegregateAppleAccountSchemaPost, UserSegregateAppleAccountSchema>("user/segregateAppleAccount");
public sealed class UserSegregateAppleAccountSchemaPost { public int user_id; }
public sealed class UserSegregateAppleAccountSchema : ResponseSchema<InheritUserThirdPartiesAccountContent>;

/// <summary>Cuts the link to an outside account.</summary>
public sealed class UserSegregateFacebookAccountPost()
    : Post<UserSegregateFacebookAccountSchemaPost, UserSegregateFacebookAccountSchema>("user/segregateFacebookAccount");
public sealed class UserSegregateFacebookAccountSchemaPost { public int user_id; }
public sealed class UserSegregateFacebookAccountSchema : ResponseSchema<InheritUserThirdPartiesAccountContent>;

/// <summary>Cuts the link to an outside account.</summary>
public sealed class UserSegregateGameCenterAccountPost()
    : Post<UserSegregateGameCenterAccountSchemaPost, UserSegregateGameCenterAccountSchema>(
        "user/segregateGameCenterAccount");
public sealed class UserSegregateGameCenterAccountSchemaPost { public int user_id; }
public sealed class UserSegregateGameCenterAccountSchema : ResponseSchema<InheritUserThirdPartiesAccountContent>;

/// <summary>Cuts the link to an outside account.</summary>
public sealed class UserSegregateGooglePlayAccountPost()
    : Post<UserSegregateGooglePlayAccountSchemaPost, UserSegregateGooglePlayAccountSchema>(
        "user/segregateGooglePlayAccount");
public sealed class UserSegregateGooglePlayAccountSchemaPost { public int user_id; }
public sealed class UserSegregateGooglePlayAccountSchema : ResponseSchema<InheritUserThirdPartiesAccountContent>;

/// <summary>Cuts the link to an outside account.</summary>
public sealed class UserSegregateTwitterAccountPost()
    : Post<UserSegregateTwitterAccountSchemaPost, UserSegregateTwitterAccountSchema>("user/segregateTwitterAccount");
public sealed class UserSegregateTwitterAccountSchemaPost { public int user_id; }
public sealed class UserSegregateTwitterAccountSchema : ResponseSchema<InheritUserThirdPartiesAccountContent>;

/// <summary>Creates the token with which the sign-in page of the social network is opened.</summary>
public sealed class TwitterCreateGameTokenPost()
    : Post<TwitterCreateGameTokenSchemaPost, TwitterCreateGameTokenSchema>("twitter/create_game_token");
public sealed class TwitterCreateGameTokenSchemaPost { public int IntegrateType; }
public sealed class TwitterCreateGameTokenSchema : ResponseSchema<TwitterCreateGameTokenContents>;
public sealed class TwitterCreateGameTokenContents { public string GameToken = ""; }

/// <summary>Names the linked social-network account.</summary>
public sealed class TwitterUserIntegrateTypetypeGet()
    : Get<TwitterUserIntegrateTypetypeSchema>("twitter/user/integrate_type/{type}");
public sealed class TwitterUserIntegrateTypetypeSchema : ResponseSchema<TwitterUserIntegrateTypetypeContents>;
public sealed class TwitterUserIntegrateTypetypeContents { public string UserName = ""; public bool IsNotFoundAccount; }

/// <summary>Lists the hash tags on offer for posts.</summary>
public sealed class TwitterHashTagGet() : Get<TwitterHashTagSchema>("twitter/hash_tag");
public sealed class TwitterHashTagSchema : ResponseSchema<TwitterHashTagContents>;
public sealed class TwitterHashTagContents { public string[] HashTags = []; }

/// <summary>Posts a text with a picture.</summary>
public sealed class TwitterReserveTweetPost()
    : Post<TwitterReserveTweetSchemaPost, TwitterReserveTweetSchema>("twitter/reserve_tweet");
public sealed class TwitterReserveTweetSchemaPost
{
    public string TweetText = "", TweetImage = "";
    public int IntegrateType;
}
public sealed class TwitterReserveTweetSchema : ResponseSchema<Empty>;

/// <summary>Signs out of the social network.</summary>
public sealed class TwitterLogoutPost() : Post<TwitterLogoutSchemaPost, TwitterLogoutSchema>("twitter/logout");
public sealed class TwitterLogoutSchemaPost { public int IntegrateType; }
public sealed class TwitterLogoutSchema : ResponseSchema<Empty>;

/// <summary>Creates the token that takes the player to an outside campaign page.</summary>
public sealed class RoootCreateTokenGet() : Get<RoootCreateTokenSchema>("rooot/create_token");
public sealed class RoootCreateTokenSchema : ResponseSchema<RoootCreateTokenContents>;
public sealed class RoootCreateTokenContents { public string AssociateToken = ""; }
