namespace Clubroom.Protocol.Api;

/// <summary>Lists the students.</summary>
public sealed class StudentNotebookGet() : Get<StudentNotebookSchema>("student_notebook");
public sealed class StudentNotebookSchema : ResponseSchema<StudentNotebookContents>;
public sealed class StudentNotebookContents
{
    public HeaderData? Header;
    public StudentNotebookData[] StudentNotebooks = [];
}
public sealed class StudentNotebookData
{
    public int MstCharaId, MstCostumeId, BondsLevel, BondsNum, PotentialRhythmParam, PotentialMelodyParam,
        PotentialHarmonyParam;
    public bool IsNewFlag;
}

/// <summary>Shows a student's cards, stills and costumes.</summary>
public sealed class StudentNotebookmstCharaIdGet()
    : Get<StudentNotebookmstCharaIdSchema>("student_notebook/{mst_chara_id}");
public sealed class StudentNotebookmstCharaIdSchema : ResponseSchema<StudentNotebookmstCharaIdContents>;
public sealed class StudentNotebookmstCharaIdContents
{
    public CardData[] CardList = [];
    public StillData? StillList;
    public CostumeData[] CostumeList = [];
    public bool IsNewVoiceFlag, IsNewStoryFlag, IsNewMemoriesFlag;
}
public sealed class CardData
{
    public CardDetail? CardDetail;
    public bool IsOpen;
    public string ReleaseDescription = "";
}
public sealed class StillData
{
    public StoryStillData[] StoryStillList = [];
    public CardStillData[] CardStillList = [];
}
public sealed class StoryStillData
{
    public string HeadLine = "";
    public int StillId, StillType;
    public bool IsOpen;
    public string ReleaseDescription = "";
}
public sealed class CardStillData
{
    public int CardId, OverLimit;
    public bool IsOpen;
    public string ReleaseDescription = "";
}
public sealed class CostumeData { public int MstCostumeId; public bool IsOpen; public string ReleaseDescription = ""; }

/// <summary>Gives an item to a student.</summary>
public sealed class StudentNotebookmstCharaIdBondsPost()
    : Post<StudentNotebookmstCharaIdBondsSchemaPost, StudentNotebookmstCharaIdBondsSchema>(
        "student_notebook/{mst_chara_id}/bonds");
public sealed class StudentNotebookmstCharaIdBondsSchemaPost { public Item? BondsItem; }
public sealed class StudentNotebookmstCharaIdBondsSchema : ResponseSchema<StudentNotebookmstCharaIdBondsContents>;
public sealed class StudentNotebookmstCharaIdBondsContents
{
    public int BondsLevel, BondsNum, FaceId;
    public Item[] ReleaseBondsRewardList = [];
    public ToastInfo[] ToastInfo = [];
    public bool IsNewVoiceFlag, IsNewStoryFlag, IsNewMemoriesFlag;
}

/// <summary>Lists the items that can be given.</summary>
public sealed class StudentNotebookmstCharaIdBondsItemListGet()
    : Get<StudentNotebookmstCharaIdBondsItemListSchema>("student_notebook/{mst_chara_id}/bonds_item_list");
public sealed class StudentNotebookmstCharaIdBondsItemListSchema
    : ResponseSchema<StudentNotebookmstCharaIdBondsItemListContents>;
public sealed class StudentNotebookmstCharaIdBondsItemListContents { public Item[] BondsUpItems = []; }

/// <summary>Chooses a student's costume.</summary>
public sealed class StudentNotebookmstCharaIdCostumePost()
    : Post<StudentNotebookmstCharaIdCostumeSchemaPost, StudentNotebookmstCharaIdCostumeSchema>(
        "student_notebook/{mst_chara_id}/costume");
public sealed class StudentNotebookmstCharaIdCostumeSchemaPost { public int CostumeId; }
public sealed class StudentNotebookmstCharaIdCostumeSchema : ResponseSchema<Empty>;

/// <summary>Lists a student's memories.</summary>
public sealed class StudentNotebookmstCharaIdMemoriesGet()
    : Get<StudentNotebookmstCharaIdMemoriesSchema>("student_notebook/{mst_chara_id}/memories");
public sealed class StudentNotebookmstCharaIdMemoriesSchema : ResponseSchema<StudentNotebookmstCharaIdMemoriesContents>;
public sealed class StudentNotebookmstCharaIdMemoriesContents
{
    public int MypageCharacterId;
    public StudentNotebookMemoryData[] MemoryList = [];
}
public sealed class StudentNotebookMemoryData
{
    public int MstMemoryId, MstId, Type, State;
    public string ReleaseText = "";
}

/// <summary>Lists a student's potential by card.</summary>
public sealed class StudentNotebookmstCharaIdPotentialGet()
    : Get<StudentNotebookmstCharaIdPotentialSchema>("student_notebook/{mst_chara_id}/potential");
public sealed class StudentNotebookmstCharaIdPotentialSchema
    : ResponseSchema<StudentNotebookmstCharaIdPotentialContents>;
public sealed class StudentNotebookmstCharaIdPotentialContents { public PotentialList[] PotentialList = []; }
public sealed class PotentialList
{
    public int MstCardId, PotentialRhythmParam, PotentialMelodyParam, PotentialHarmonyParam, ReleaseRecord;
    public bool IsNewGet;
}

/// <summary>Lists a student's voice lines.</summary>
public sealed class StudentNotebookmstCharaIdVoiceGet()
    : Get<StudentNotebookmstCharaIdVoiceSchema>("student_notebook/{mst_chara_id}/voice");
public sealed class StudentNotebookmstCharaIdVoiceSchema : ResponseSchema<StudentNotebookmstCharaIdVoiceContents>;
public sealed class StudentNotebookmstCharaIdVoiceContents { public CardSerif[] VoiceList = []; }
public sealed class CardSerif
{
    public int MstSerifId, SerifType;
    public bool IsOpen;
    public string Condition = "";
    public bool IsNewFlag;
}
