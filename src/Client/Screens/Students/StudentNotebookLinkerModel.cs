namespace Clubroom.Client.Screens.Students;

/// <summary>What the student notebook is opened with.</summary>
public sealed class StudentNotebookLinkerModel : MainContentLinkerBase
{
    /// <summary>The student to open at once; 0 for the roster.</summary>
    public int MstCharacterId;

    /// <summary>Where "back" leads from her page; None for the roster.</summary>
    public SceneDefine.ContentId ChangeSceneContentId;

    /// <summary>Her page leads on to the other students of the roster, too.</summary>
    public bool IsBackAcion;

    /// <summary>Who stands in the middle of the roster; 0 for the first.</summary>
    internal int SelectCharaId;

    internal StudentNotebookData[] Students = [];

    /// <summary>What the server tells of the student to open at once.</summary>
    internal StudentNotebookmstCharaIdContents? Student;
}
