namespace Clubroom.Protocol.Api;

/// <summary>Shows the account that is about to be deleted.</summary>
public sealed class AccountCheckGet() : Get<AccountCheckSchema>("account/check");
public sealed class AccountCheckSchema : ResponseSchema<AccountCheckContents>;
public sealed class AccountCheckContents { public int UserId; public string UserName = ""; public int Rank; }

/// <summary>Deletes the account.</summary>
public sealed class AccountDeletePost() : Post<AccountDeleteSchemaPost, AccountDeleteSchema>("account/delete");
public sealed class AccountDeleteSchemaPost { public string id_token = "", auth_code = ""; }
public sealed class AccountDeleteSchema : ResponseSchema<Empty>;

/// <summary>Shows the player's inheritance id and password.</summary>
public sealed class InheritIndexGet() : Get<InheritIndexSchema>("inherit/index");
public sealed class InheritIndexSchema : ResponseSchema<InheritUserInheritContent>;
public sealed class InheritUserInheritContent
{
    public InheritUserInherit? user_inherit;
    public ToastInfo[] ToastInfo = [];
}
public sealed class InheritUserInherit { public int user_id; public string inherit_password = ""; }

/// <summary>Sets a new inheritance password.</summary>
public sealed class InheritUpdatePasswordPost()
    : Post<InheritUpdatePasswordSchemaPost, InheritUpdatePasswordSchema>("inherit/updatePassword");
public sealed class InheritUpdatePasswordSchemaPost { public string password = "", confirm_password = ""; }
public sealed class InheritUpdatePasswordSchema : ResponseSchema<InheritUserInheritContent>;

/// <summary>Finds the account behind an inheritance id and password.</summary>
public sealed class InheritConfirmPost() : Post<InheritConfirmSchemaPost, InheritConfirmSchema>("inherit/confirm");
public sealed class InheritConfirmSchemaPost { public string inherit_id = "", password = ""; }
public sealed class InheritConfirmSchema : ResponseSchema<InheritConfirmContents>;
public sealed class InheritConfirmContents { public InheritUserParam? inherit_user_param, user_param; }
public sealed class InheritUserParam
{
    public int user_id;
    public string name = "";
    public int lv;
    public string last_login_at = "";
}

/// <summary>Moves that account to this device.</summary>
public sealed class InheritExecutePost() : Post<InheritExecuteSchemaPost, InheritExecuteSchema>("inherit/execute");
public sealed class InheritExecuteSchemaPost { public string inherit_id = "", password = "", uuid = ""; }
public sealed class InheritExecuteSchema : ResponseSchema<InheritExecuteContents>;
public sealed class InheritExecuteContents { public string registered_uuid = ""; }

/// <summary>Finds the account linked to an outside sign-in, by its identity token.</summary>
public sealed class InheritAppleIndexPost()
    : Post<InheritAppleIndexSchemaPost, InheritAppleIndexSchema>("inherit/apple/index");
public sealed class InheritAppleIndexSchemaPost { public string id_token = ""; }
public sealed class InheritAppleIndexSchema : ResponseSchema<InheritAppleIndexContents>;
public sealed class InheritAppleIndexContents
{
    public InheritUserParam? inherit_user_param, user_param;
    public string apple_id = "";
}

/// <summary>Moves that account to this device.</summary>
public sealed class InheritAppleExecutePost()
    : Post<InheritAppleExecuteSchemaPost, InheritAppleExecuteSchema>("inherit/apple/execute");
public sealed class InheritAppleExecuteSchemaPost { public string uuid = "", apple_id = ""; }
public sealed class InheritAppleExecuteSchema : ResponseSchema<InheritAppleExecuteContents>;
public sealed class InheritAppleExecuteContents { public string registered_uuid = ""; }

/// <summary>Finds the account linked to an outside sign-in, by its access token.</summary>
public sealed class InheritFacebookIndexPost()
    : Post<InheritFacebookIndexSchemaPost, InheritFacebookIndexSchema>("inherit/facebook/index");
public sealed class InheritFacebookIndexSchemaPost { public string access_token = ""; }
public sealed class InheritFacebookIndexSchema : ResponseSchema<InheritFacebookIndexContents>;
public sealed class InheritFacebookIndexContents
{
    public InheritUserParam? inherit_user_param, user_param;
    public string facebook_id = "";
}

/// <summary>Moves that account to this device.</summary>
public sealed class InheritFacebookExecutePost()
    : Post<InheritFacebookExecuteSchemaPost, InheritFacebookExecuteSchema>("inherit/facebook/execute");
public sealed class InheritFacebookExecuteSchemaPost { public string uuid = "", facebook_id = ""; }
public sealed class InheritFacebookExecuteSchema : ResponseSchema<InheritFacebookExecuteContents>;
public sealed class InheritFacebookExecuteContents { public string registered_uuid = ""; }

/// <summary>Finds the account linked to a player of the platform's game service.</summary>
public sealed class InheritGameCenterIndexPost()
    : Post<InheritGameCenterIndexSchemaPost, InheritGameCenterIndexSchema>("inherit/gameCenter/index");
public sealed class InheritGameCenterIndexSchemaPost { public string game_center_id = ""; }
public sealed class InheritGameCenterIndexSchema : ResponseSchema<InheritGameCenterIndexContents>;
public sealed class InheritGameCenterIndexContents
{
    public InheritUserParam? inherit_user_param, user_param;
    public string game_center_id = "";
}

/// <summary>Finds the account linked to a player of the platform's game service.</summary>
public sealed class InheritGooglePlayIndexPost()
    : Post<InheritGooglePlayIndexSchemaPost, InheritGooglePlayIndexSchema>("inherit/googlePlay/index");
public sealed class InheritGooglePlayIndexSchemaPost { public string google_play_id = ""; }
public sealed class InheritGooglePlayIndexSchema : ResponseSchema<InheritGooglePlayIndexContents>;
public sealed class InheritGooglePlayIndexContents
{
    public InheritUserParam? inherit_user_param, user_param;
    public string google_play_id = "";
}

/// <summary>Finds the account linked to an outside sign-in, by its access token and secret.</summary>
public sealed class InheritTwitterIndexPost()
    : Post<InheritTwitterIndexSchemaPost, InheritTwitterIndexSchema>("inherit/twitter/index");
public sealed class InheritTwitterIndexSchemaPost { public string access_token = "", access_token_secret = ""; }
public sealed class InheritTwitterIndexSchema : ResponseSchema<InheritTwitterIndexContents>;
public sealed class InheritTwitterIndexContents
{
    public InheritUserParam? inherit_user_param, user_param;
    public string twitter_id = "";
}

/// <summary>Moves that account to this device.</summary>
public sealed class InheritTwitterExecutePost()
    : Post<InheritTwitterExecuteSchemaPost, InheritTwitterExecuteSchema>("inherit/twitter/execute");
public sealed class InheritTwitterExecuteSchemaPost { public string uuid = "", twitter_id = ""; }
public sealed class InheritTwitterExecuteSchema : ResponseSchema<InheritTwitterExecuteContents>;
public sealed class InheritTwitterExecuteContents { public string registered_uuid = ""; }

/// <summary>Finds the account linked to the player's social network.</summary>
public sealed class InheritTwitterIndexSrvnGet() : Get<InheritTwitterIndexSrvnSchema>("inherit/twitter/index/srvn");
public sealed class InheritTwitterIndexSrvnSchema : ResponseSchema<InheritTwitterIndexSrvnContents>;
public sealed class InheritTwitterIndexSrvnContents
{
    public string TwitterUserName = "";
    public int IntegrateStatus, UserId;
    public string UserName = "";
    public int Rank;
}

/// <summary>Moves that account to this device.</summary>
public sealed class InheritTwitterExecuteSrvnPost()
    : Post<InheritTwitterExecuteSrvnSchemaPost, InheritTwitterExecuteSrvnSchema>("inherit/twitter/execute/srvn");
public sealed class InheritTwitterExecuteSrvnSchemaPost { public string Uuid = ""; }
public sealed class InheritTwitterExecuteSrvnSchema : ResponseSchema<InheritTwitterExecuteSrvnContents>;
public sealed class InheritTwitterExecuteSrvnContents { public string RegisteredUuid = ""; }

/// <summary>Links the player's account to the social network.</summary>
public sealed class InheritTwitterSaveAccountPost()
    : Post<InheritTwitterSaveAccountSchema>("inherit/twitter/save_account");
public sealed class InheritTwitterSaveAccountSchema : ResponseSchema<Empty>;

/// <summary>Tells how linking went.</summary>
public sealed class InheritTwitterSavedStatusGet()
    : Get<InheritTwitterSavedStatusSchema>("inherit/twitter/saved_status");
public sealed class InheritTwitterSavedStatusSchema : ResponseSchema<InheritTwitterSavedStatusContents>;
public sealed class InheritTwitterSavedStatusContents
{
    public string TwitterUserName = "";
    public int IntegrateStatus, TargetUserId;
    public string TargetUserName = "";
    public int TargetRank, MyUserId;
    public string MyUserName = "";
    public int MyRank;
}

/// <summary>Cuts the link to the social network.</summary>
public sealed class InheritTwitterSegregatePost() : Post<InheritTwitterSegregateSchema>("inherit/twitter/segregate");
public sealed class InheritTwitterSegregateSchema : ResponseSchema<Empty>;

public sealed class InheritUserThirdPartiesAccount
{
    public int user_id;
    public string facebook_id = "", twitter_id = "", google_id = "", google_play_id = "", game_center_id = "",
        apple_id = "", created_at = "", updated_at = "";
}

public sealed class InheritUserThirdPartiesAccountContent
{
    public InheritUserThirdPartiesAccount? user_third_parties_account;
}
