/*
 * Checks that a number label counts towards a new value only while its subject label stays the
 * same; with a new subject, the value is shown at once.
 */
using Clubroom.Engine.Drawing;

namespace Clubroom.Client.Tests.Ui;

public sealed class CountingNumberTests
{
    [Theory]
    [InlineData("コイン", false)]
    [InlineData("メダル", true)]
    public void Only_what_is_spent_or_earned_is_counted(string subject, bool isThereAtOnce)
    {
        using var stage = new WidgetStage("""
            <object name='Subject'><Label text='コイン'/></object>
            <object name='Number'><Label text='1,000'/><CountingNumber subject='Subject'/></object>
            """);
        stage.Wait(1);
        (stage.Get<Label>("Subject").Text, stage.Get<Label>("Number").Text) = (subject, "400");
        // A tenth of a second is too short to count from 1,000 down to 400, but the further second
        // below is enough.
        stage.Wait(0.1);
        Assert.Equal(isThereAtOnce, stage.Get<Label>("Number").Text == "400");
        stage.Wait(1);
        Assert.Equal("400", stage.Get<Label>("Number").Text);
    }
}
