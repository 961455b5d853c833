namespace Util;

/// <summary>Writes numbers of notes so that an empty purse is seen at once.</summary>
public static class NotesPossesion
{
    public static string GetNotesSumColoerText(long paidNotesNum, long freeNotesNum) => GetNotesColoerText(paidNotesNum + freeNotesNum);

    public static string GetNotesColoerText(long notesNum) =>
        String.GetColorText(String.GetSeparatedNum(notesNum), notesNum <= 0 ? RvAppBase.ColorPalette.Red : RvAppBase.ColorPalette.Default);
}
