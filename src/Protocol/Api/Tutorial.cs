namespace Clubroom.Protocol.Api;

/// <summary>Tells whether the tutorial is still running, and at which step.</summary>
public sealed class TutorialGet() : Get<TutorialSchema>("tutorial");
public sealed class TutorialSchema : ResponseSchema<TutorialContents>;
public sealed class TutorialContents
{
    public bool IsTutorial;
    public int TutorialProgress;
    public string AdvName = "";
    public int Gender;
}

/// <summary>Checks the names that the player typed.</summary>
public sealed class TutorialCheckNamePost()
    : Post<TutorialCheckNameSchemaPost, TutorialCheckNameSchema>("tutorial/check_name");
public sealed class TutorialCheckNameSchemaPost { public string UserName = "", AdvName = ""; }
public sealed class TutorialCheckNameSchema : ResponseSchema<TutorialCheckNameContents>;
public sealed class TutorialCheckNameContents { public bool IsNgWord; public string UserName = "", AdvName = ""; }

/// <summary>Ends the tutorial and hands out its rewards.</summary>
public sealed class TutorialFinishPost() : Post<TutorialFinishSchema>("tutorial/finish");
public sealed class TutorialFinishSchema : ResponseSchema<TutorialFinishContents>;
public sealed class TutorialFinishContents { public Item[] TutorialRewords = []; }

/// <summary>Lists the cards of the tutorial gacha.</summary>
public sealed class TutorialGachaDetailGet() : Get<TutorialGachaDetailSchema>("tutorial/gacha/detail");
public sealed class TutorialGachaDetailSchema : ResponseSchema<TutorialGachaDetailContents>;
public sealed class TutorialGachaDetailContents { public CardDetail[] Cards = []; }

/// <summary>Draws the tutorial gacha.</summary>
public sealed class TutorialGachaPlayPost() : Post<TutorialGachaPlaySchema>("tutorial/gacha/play");
public sealed class TutorialGachaPlaySchema : ResponseSchema<TutorialGachaPlayContents>;
public sealed class TutorialGachaPlayContents { public GachaResultData[] GachaResults = []; }
public sealed class GachaResultData
{
    public CardDetail? CardDetail;
    public Item? OverLimitItem;
    public bool IsPickUp;
    public int OverLimitNum;
}

/// <summary>Fetches the last tutorial draw.</summary>
public sealed class TutorialGachaResultGet() : Get<TutorialGachaResultSchema>("tutorial/gacha/result");
public sealed class TutorialGachaResultSchema : ResponseSchema<TutorialGachaResultContents>;
public sealed class TutorialGachaResultContents
{
    public GachaResultData[] GachaResults = [];
    public int MstGachaId, MstGachaDetailId;
}

/// <summary>Keeps the last tutorial draw.</summary>
public sealed class TutorialGachaResultStoragePost()
    : Post<TutorialGachaResultStorageSchema>("tutorial/gacha/result_storage");
public sealed class TutorialGachaResultStorageSchema : ResponseSchema<Empty>;

/// <summary>Skips the practice.</summary>
public sealed class TutorialPracticeSkipPost() : Post<TutorialPracticeSkipSchema>("tutorial/practice/skip");
public sealed class TutorialPracticeSkipSchema : ResponseSchema<Empty>;

/// <summary>Stores the step reached.</summary>
public sealed class TutorialProgressPost()
    : Post<TutorialProgressSchemaPost, TutorialProgressSchema>("tutorial/progress");
public sealed class TutorialProgressSchemaPost { public int TutorialProgress; }
public sealed class TutorialProgressSchema : ResponseSchema<Empty>;

/// <summary>Skips the prologue.</summary>
public sealed class TutorialPrologueSkipPost() : Post<TutorialPrologueSkipSchema>("tutorial/prologue/skip");
public sealed class TutorialPrologueSkipSchema : ResponseSchema<Empty>;

/// <summary>Registers the player's names and birthday.</summary>
public sealed class TutorialRegisterUserDataPost()
    : Post<TutorialRegisterUserDataSchemaPost, TutorialRegisterUserDataSchema>("tutorial/register_user_data");
public sealed class TutorialRegisterUserDataSchemaPost
{
    public string UserName = "", AdvName = "";
    public int BirthMonth, BirthDay;
}
public sealed class TutorialRegisterUserDataSchema : ResponseSchema<Empty>;
