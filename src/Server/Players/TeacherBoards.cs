/*
 * Gives each made-up teacher a decoration board and a count of likes, both worked out on demand
 * from the teacher's table row. Of picks the kind of board: private, empty, read from handwritten
 * text by Read, or composed by Fill. Read and Fill both build a BoardLayout, which Of then writes
 * out for the OwnedBoard. Fill passes the same arguments to People.Dice for a teacher each time,
 * and all its choices come from those dice in a fixed order.
 */
using System.Globalization;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using MasterModel;
using BoardStatus = Define.MyBoard.BoardStatus;

namespace Clubroom.Server.Players;

/// <summary>
/// The boards of teachers who are made up. A few are made by hand in their table: board, frame, left and right interior, then
/// each sticker from the lowest to the highest, as type:id x y turn scale ("2 1 0 4;62:305 0 40 -5 1.4;…"); others are "private"
/// or "empty". All the rest fill a template with what the teacher's favourite student is on.
/// </summary>
internal static class TeacherBoards
{
    private static readonly DateTime FirstDay = new(2026, 4, 1);

    /// <summary>
    /// Both null and an empty text reach the last case, so a teacher without an entry gets a filled
    /// template.
    /// </summary>
    public static OwnedBoard Of(Teacher teacher) => teacher.board switch
    {
        "private" => new() { Status = BoardStatus.Private },
        "empty" => new(),
        { Length: > 0 } board => new() { Status = BoardStatus.Public, Layout = Read(board).Write() },
        _ => new() { Status = BoardStatus.Public, Layout = Fill(teacher).Write() },
    };

    /// <summary>The likes of all others, of whom some come by every day.</summary>
    public static int CountLikes(Teacher teacher, DateTime now) =>
        teacher.rank * 2 + Math.Max(0, ClubTime.DayOf(now).DayNumber - DateOnly.FromDateTime(FirstDay).DayNumber) * (1 + teacher.id % 3);

    public static BoardLayout Read(string board)
    {
        // Splitting at spaces and colons alike turns "62:305 0 40 -5 1.4" into 62, 305, 0, 40, -5,
        // 1.4. The first part needs four numbers and each later one six; a trailing semicolon
        // would make an empty part and fail on its index.
        float[][] parts = [.. board.Split(';').Select(part => part.Split(' ', ':').Where(number => number.Length > 0).Select(number => float.Parse(number, CultureInfo.InvariantCulture)).ToArray())];
        return new()
        {
            BoardId = (int)parts[0][0],
            BoardFrameId = (int)parts[0][1],
            LeftInteriorId = (int)parts[0][2],
            RightInteriorId = (int)parts[0][3],
            StickerDataList = [.. parts.Skip(1).Select((part, depth) => new BoardSticker
            {
                Id = depth,
                Item = Item.Create((int)part[1], (int)part[0], 1),
                PosX = part[2] * BoardLayout.Parts,
                PosY = part[3] * BoardLayout.Parts,
                RotaZ = part[4] * BoardLayout.Parts,
                Scale = part[5] * BoardLayout.Parts,
                Depth = depth,
            })],
        };
    }

    private static BoardLayout Fill(Teacher teacher)
    {
        // All picks share these dice, so adding, dropping or moving a draw changes the ones after
        // it.
        var (dice, favourite) = (People.Dice(teacher.id, default, "board"), MasterUtil.Get<MstCards>(teacher.cardId));
        var layout = BoardLayout.Read(Pick(MasterUtil.GetTable<MstMyboardTemplates>()).data!);
        // A stack pops what was put in last, so the appended favourite card fills the first photo
        // place. It is left out of the shuffled rest so that it can't appear twice.
        var photos = new Stack<Item>(Shuffled(MasterUtil.GetTable<MstCards>().Where(card => card.mstCharacterId == favourite.mstCharacterId && card.rarity > 1 && card.id != favourite.id)
            .Select(card => Item.Create(card.id, (int)ItemType.BeforePhoto, 1))).Append(Item.Create(favourite.id, (int)(favourite.rarity > 1 ? ItemType.BeforePhoto : ItemType.BeforePortrait), 1)));
        var stickers = new Stack<Item>(Shuffled(MasterUtil.GetTable<MstCharaStickers>().Where(sticker => sticker.mstCharacterId == favourite.mstCharacterId).Select(sticker => Item.Create(sticker.id, (int)ItemType.CharaSticker, 1))
            .Concat(MasterUtil.GetTable<MstCostumeStickers>().Where(sticker => sticker.mstCharacterId == favourite.mstCharacterId).Select(sticker => Item.Create(sticker.id, (int)ItemType.CostumeSticker, 1)))));
        var titles = new Stack<Item>(teacher.titles.Split(' ').Select(Title.Read).Select(title => Item.Create(title.ItemId, (int)title.Kind, 1)));
        foreach (var sticker in layout.StickerDataList)
        {
            var fitting = (ItemType)sticker.Item.ItemType switch
            {
                ItemType.BeforePhoto or ItemType.AfterPhoto => photos,
                ItemType.DefaultAchieve => titles,
                _ => stickers,
            };
            // Only the item changes; position, turn, scale and depth stay the template's. Once a
            // pile is used up, general stickers step in, and these may repeat.
            sticker.Item = fitting.TryPop(out var item) ? item : Item.Create(Pick(MasterUtil.GetTable<MstStickers>()).id, (int)ItemType.Sticker, 1);
        }
        layout.BoardId = Pick(MasterUtil.GetTable<MstBoardBodies>()).id;
        layout.BoardFrameId = Pick(MasterUtil.GetTable<MstBoardFrames>()).id;
        // Shuffling instead of picking twice keeps left and right different; the table needs at
        // least two rows.
        var interiors = Shuffled(MasterUtil.GetTable<MstInteriors>());
        (layout.LeftInteriorId, layout.RightInteriorId) = (interiors[0].id, interiors[1].id);
        return layout;

        T Pick<T>(T[] rows) => rows[dice.Next(rows.Length)];

        T[] Shuffled<T>(IEnumerable<T> rows)
        {
            // Shuffle works in place, so the copy keeps the shared master table in order.
            T[] all = [.. rows];
            dice.Shuffle(all);
            return all;
        }
    }
}
