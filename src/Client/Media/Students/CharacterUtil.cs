using Clubroom.Protocol.Rules;
using static Define.Character;

namespace Util;

/// <summary>What many screens need to know of students, and do with their pictures.</summary>
public static class Character
{
    /// <summary>The story's window for somebody whose name nobody knows yet.</summary>
    private const int UnknownWindow = 99999;

    /// <summary>Gives a student's picture a face. One that moves keeps the mouth as it is.</summary>
    /// <param name="face">The picture's "Face", with a child for every face, or "eye" and "mouth" with the shapes that move.</param>
    public static void SetTargetFaceObj(SceneObject face, int faceId)
    {
        var name = Enum.IsDefined((FaceType)faceId) ? ((FaceType)faceId).ToString().ToLowerInvariant() : "";
        if (face.Children.FirstOrDefault(part => part.Name == "eye") is { } eye)
        {
            SetShapes(eye, name, 0);
            if (face.Children.FirstOrDefault(part => part.Name == "mouth") is { } mouth)
                SetShapes(mouth, name, System.Math.Max(0, mouth.Children.ToList().FindLastIndex(shape => shape.Active)));
            return;
        }
        foreach (var part in face.Children)
            part.Active = part.Name == name;
    }

    public static void SetNameBoxColor(Image background, Label name, int charaId)
    {
        var student = MasterUtil.Find<MstCharacters>(charaId)
            ?? throw new KeyNotFoundException(NotRegistered(charaId));
        SetNameBoxColor(student, background, name, 0);
    }

    /// <summary>Colours a name's box; somebody without a record has the colours of the story's window.</summary>
    public static void SetNameBoxColor(MstCharacters? student, Image background, Label name, int windowType)
    {
        if (student is null && windowType is not (0 or UnknownWindow))
            Log.Info(NotRegistered(windowType));
        (background.Colour, name.Colour) = (student, windowType) switch
        {
            (not null, _) => (CodeToColor(student.mainColor), CodeToColor(student.textColor)),
            (_, UnknownWindow) => (CodeToColor("#5E5778"), Colour.White),
            (_, not 0) => (new(0.5f, 0.5f, 0.5f), Colour.White),
            _ => (CodeToColor("#1a6fc0"), CodeToColor("#f5f8fb")),
        };
    }

    /// <summary>The colour of a code such as "#2185e2"; white for one that is none.</summary>
    public static Colour CodeToColor(string? code)
    {
        if (Colour.TryParse(code ?? "", out var colour))
            return colour;
        Log.Info($"Unknown color code... {code}");
        return Colour.White;
    }

    /// <summary>What a student's small figure plays unless somebody says otherwise.</summary>
    public static int GetDefaultSdInstrumentId(int charaId)
    {
        var played = MasterUtil.GetFirst<MstCharacterPlayedInstruments>(mst => mst.mstCharacterId == charaId);
        return MasterUtil.Get<MstInstruments>(played.mstInstrumentId).imageId;
    }

    public static int GetRandomCharaId()
    {
        var students = MasterUtil.GetTable<MstCharacters>().Where(mst => mst.type == (int)CharacterType.Student).ToArray();
        return students[Random.Shared.Next(students.Length)].id;
    }

    /// <summary>How much experience each bond level takes from the beginning.</summary>
    public static int[] GetMstCharacterBondExpList(int charaId) => MasterUtil.GetFirst<MstCharacterExpParameters>(mst => mst.mstCharacterId == charaId).Thresholds();

    public static int GetMstCharacterBondExp(int charaId, int level) => GetMstCharacterBondExpList(charaId).ElementAtOrDefault(level - 1);

    /// <summary>The levels that are reached when the experience grows.</summary>
    public static int[] GetMstCharacterBondLevelList(int charaId, int before, int after) =>
        [.. GetMstCharacterBondExpList(charaId).Index().Where(level => before < level.Item && level.Item <= after).Select(level => level.Index + 1)];

    /// <summary>What a student plays in a raid event's chapter at a progress; 0 before the first.</summary>
    public static int GetCharaPlayedMstInstrumentIdForEventProgress(int charaId, int eventChapterId, int progress) =>
        EventInstruments.Of(charaId, eventChapterId, Define.Event.EventTypes.RaidEvent, progress)
        ?? throw new KeyNotFoundException($"マスタが取得できませんでした ---> MstEventCharacterPlayedInstruments {eventChapterId} {eventChapterId}");

    /// <summary>What a student plays in a ticket event's chapter with so many points; 0 before the first.</summary>
    public static int GetCharaPlayedMstInstrumentIdForTicketEvent(int charaId, int eventChapterId, int eventPoint) =>
        EventInstruments.Of(charaId, eventChapterId, Define.Event.EventTypes.TicketEvent, eventPoint)
        ?? throw new KeyNotFoundException($"マスタが取得できませんでした ---> MstTicketEventPlayedInstruments {eventChapterId} {eventChapterId}");

    /// <summary>What a student plays in an anniversary's music with so many points; 0 if nothing says.</summary>
    public static int GetCharaPlayedMstInstrumentIdForAnnivEvent(int charaId, int annivMusicId, int eventPoint) =>
        EventInstruments.OfAnniversary(charaId, annivMusicId, eventPoint);

    /// <summary>Switches on the first shape and the one in use, and gives all shapes the pictures of a face.</summary>
    private static void SetShapes(SceneObject part, string face, int inUse)
    {
        foreach (var below in part.Below().Skip(1))
            below.Active = false;
        for (var i = 0; i < part.Children.Count; i++)
        {
            var shape = part.Children[i];
            shape.Active = i == inUse || shape.Name == $"{part.Name}_1";
            shape.Get<SpriteAttacher>()?.SetSprite($"{face}_{shape.Name}");
        }
    }

    private static string NotRegistered(int id) => $"マスターに登録されていないキャラクターが指定されました。-----> {id}";
}
