/*
 * Checks the board editor's data without its screen: the template table, unsaved drafts, the
 * comparison of stickers and the undo steps. The drafts depend on ApiClient.UserId and on
 * PlayerChange.NoteLogin, so the order of logins matters there.
 */
using Clubroom.Client.Net;
using Clubroom.Client.Screens.Accounts;
using Clubroom.Client.Screens.Board;
using Clubroom.Protocol.Api;
using Clubroom.Server.Content;

namespace Clubroom.Client.Tests.Board;

/// <summary>What the editor of boards compares, takes back and writes.</summary>
public sealed class LayoutTests
{
    [Fact]
    public void Templates_come_out_of_their_table_as_they_went_in()
    {
        var folder = Directory.CreateTempSubdirectory("clubroom-board-");
        // The second layout holds a comma and escaped quotes, which a table of comma-separated
        // cells must carry unharmed.
        string[] layouts = [new BoardLayout { BoardId = 2 }.Write(), """{"a":"b, \"c\""}"""];
        TemplateLayoutData.File = Path.Combine(folder.FullName, "MstMyboardTemplates.csv");
        TemplateLayoutData.Write(layouts);
        Assert.Equal(layouts, Table.Read(TemplateLayoutData.File).Rows.Select(row => row["data"]));
        // The path is static, so it is reset before the folder goes.
        TemplateLayoutData.File = null;
        folder.Delete(recursive: true);
    }

    [Fact]
    public void Every_unsaved_board_waits_by_itself_and_so_does_one_from_an_earlier_version()
    {
        using var files = new GameFiles();
        ApiClient.UserId = "7";
        // The older form: a single draft that names its board and player inside.
        new LocalDataInterface().Save(LocalDataKeys.MyBoardLayoutData, """{"BoardId":1,"UserId":"7","LayoutData":"old"}""");
        MyBoardDraft.Keep(2, "second");
        MyBoardDraft.Keep(2, "second, again");
        files.Restart();
        Assert.Equal(["old", "second, again", null], new[] { 1, 2, 3 }.Select(MyBoardDraft.Find));

        MyBoardDraft.Drop(1);
        PlayerChange.NoteLogin("7");
        // The player has gone on with another device, and comes back after somebody who deletes their game.
        PlayerChange.NoteLogin(ApiClient.UserId = "8");
        // Player 8 uses the same board number as 7, so dropping all of 8's drafts must leave
        // "second, again" for 7.
        MyBoardDraft.Keep(2, "another's");
        MyBoardDraft.DropAll();
        Assert.Null(MyBoardDraft.Find(2));
        PlayerChange.NoteLogin(ApiClient.UserId = "7");
        Assert.Equal([null, "second, again", null], new[] { 1, 2, 3 }.Select(MyBoardDraft.Find));
    }

    /// <summary>
    /// Turns are compared around the circle: 359.95 is only 0.05 away from 0. A shift of 0.1 is
    /// still similar, one of 0.5 is not.
    /// </summary>
    [Theory]
    [InlineData(0.1f, 359.95f, 1, true)]
    [InlineData(0, 0, 1.05f, false)]
    [InlineData(0.5f, 0, 1, false)]
    [InlineData(0, 180, 1, false)]
    public void A_sticker_that_lies_as_before_is_no_change(float x, float turn, float scale, bool isSimilar)
    {
        var sticker = new StickerItemData { Item = Item.Create(1, 67, 1), Scale = 1 };
        Assert.Equal(isSimilar, sticker.IsSimilar(new StickerItemData(sticker) { PosX = x, RotaZ = turn, Scale = scale }));
    }

    [Fact]
    public void Steps_can_be_repeated_until_something_new_is_done()
    {
        var (undo, seen) = (new UndoMyBoard(), "");
        void See(StickerItemData[] stickers) => seen += stickers.Length;
        for (var count = 0; count < 3; count++)
            undo.SetUndoData([.. Enumerable.Range(0, count).Select(_ => new StickerItemData())]);
        undo.ExecUndo(See);
        undo.ExecUndo(See);
        undo.ExecUndo(See);
        undo.ExecRedo(See);
        // The states hold 0, 1 and 2 stickers. Undoing shows 1, then 0, then nothing more; redoing
        // shows 1 again, which makes "101".
        Assert.Equal(("101", 1, 1), (seen, undo.UndoCount, undo.RedoCount));
        // A new step discards the one that could be repeated, so the next redo shows nothing.
        undo.SetUndoData(Array.Empty<StickerItemData>());
        undo.ExecRedo(See);
        Assert.Equal(("101", 2, 0), (seen, undo.UndoCount, undo.RedoCount));
    }
}
