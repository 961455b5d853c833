/*
 * Checks how the score panel of a concert adds up points and when it slides out. Running the
 * controller fills the linker's delegates, such as AddSkillScore and AddStock; the tests call
 * these as a concert would and then read the view model. The stock icons get delegates that write
 * to _icons instead, so a test sees which icon took which card.
 */
using Clubroom.Client.Play.Concert;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Tests;
using MasterModel;

namespace Clubroom.Client.Tests.Play;

public sealed class ConcertScoreTests
{
    private const int Unison = 5, WaitedFor = 30, Other = 31;

    private readonly ConcertScoreContentViewModel _model = new();
    private readonly ConcertScoreContentLinkerModel _score = new() { InitScore = 1000, EndScore = 2000 };
    private readonly List<string> _icons = [];

    /// <summary>Card 1 has a skill of kind 1 and so on; card 6 waits for a unison skill that nobody sings.</summary>
    public ConcertScoreTests()
    {
        MasterUtil.Tables = new TestContent(
        [
            .. Enumerable.Range(1, 6).Select(id => new MstCards(id, id, "", "", "", 4, 1, id, "", 1, 1, 4, 1, 2, 1, 2, "", "")),
            .. Enumerable.Range(1, 6).Select(id => new MstCardSkills(id, Math.Min(id, Unison), id, "", 1)),
            new MstCardSkillType1Details(1, 1), new MstCardSkillType2Details(2, 2), new MstCardSkillType3Details(3), new MstCardSkillType4Details(4),
            new MstCardSkillType5Details(5, WaitedFor), new MstCardSkillType5Details(6, Other),
        ]);
        new ConcertScoreContentController().Run(_model, _score);
        ConcertStockIconController[] icons = [_model.StockIcon01, _model.StockIcon02, _model.StockIcon03, _model.StockIcon04, _model.StockIcon05];
        foreach (var (i, icon) in icons.Index())
        {
            // The linkers can only be read after Run, which leaves them in the icons' PendingArgs.
            var linker = (ConcertStockIconLinkerModel)icon.PendingArgs!;
            (linker.AddStock, linker.ReleaseStock) = (skill => _icons.Add($"{i}: {skill.MstCardId}"), (type, id) => _icons.Add($"{i}: -{type}/{id}"));
        }
    }

    private float Shown => _model.PointMeter.Value;

    [Fact]
    public void Skills_count_at_once_or_when_what_they_wait_for_has_come()
    {
        // Points double from card to card, so a sum tells which cards were counted. Cards 1 to 3
        // count at once, card 2 with 5 more from its additional skill: 1000 + 75 = 1075. Cards 4
        // to 6 take the first three icons instead.
        CardSkill[] skills = [.. new[] { 10, 20, 40, 80, 160, 320 }.Select((points, i) => new CardSkill { MstCardId = i + 1, AddNum = points })];
        skills[1].AdditionalCardSkill = new() { AddNum = 5 };
        foreach (var skill in skills)
        {
            _score.AddSkillScore!(skill);
            _score.AddStock!(skill);
        }
        Assert.Equal(1000 + 10 + 20 + 5 + 40, Shown);
        Assert.Equal(["0: 4", "1: 5", "2: 6"], _icons);
        Assert.Equal(ViewState.Invisible, _model.AddSkillContentLabel01_State);

        // Unison skill 30 releases card 5 alone: 1075 + 100 + 160 = 1335. Card 6 waits for 31, so
        // its 320 points stay out.
        _score.AddUnisonScore!(100, WaitedFor, skills);
        Assert.Equal((1075 + 100 + 160, "+100", "+160"), (Shown, _model.AddUnisonContentLabel01, _model.AddUnisonContentLabel02));
        _score.AddSupportScore!(200, skills);
        Assert.Equal((1335 + 200 + 80, "+200", "+80"), (Shown, _model.AddSupportContentLabel01, _model.AddSupportContentLabel02));
    }

    [Fact]
    public void A_panel_that_was_never_shown_does_not_slide_out()
    {
        // A skip before the panel was shown must start no animation; after ShowScoreContent the
        // same call does, and hides the icons.
        _score.OnSkip!();
        Assert.Null(_model.ScoreContentAnimation);
        _score.ShowScoreContent!();
        _score.OnSkip();
        Assert.Equal((1, ViewState.Invisible), (_model.ScoreContentAnimation!.Count, _model.IconContent_State));
    }
}
