/*
 * Demonstrates a ruby text feed, a typewriter and a name field; the constructor wires all their
 * handlers, which then work on the view model's own fields.
 */
using Clubroom.Client.Ui.Texts;

namespace Clubroom.Client.Screens.Gallery;

/// <summary>Texts to read and to write.</summary>
public sealed class TextPageViewModel : ViewModelBase
{
    public RubyText? FedRuby;
    public TapAction FeedButton;

    public TypeWriterViewModel Writer = new()
    {
        Text = ["今日の練習は、<color=#D93A32>四時から</color>です。\n楽器を忘れずに。", "音楽室で待っています！"],
    };

    public TapAction NextButton;

    public InputFieldModel NameInput = new();
    public string NameLabel = "";

    public TextPageViewModel()
    {
        FeedButton = () => FedRuby!.PlayFeed(0, FedRuby.Text.Length - 1, 4);
        NextButton = () => Writer.Skip = true;
        Writer.OnEndFeed = () => Writer.Text = Writer.Text;
        // Strips spaces, so a name of spaces alone validates to an empty string, for which the
        // handler below shows no greeting.
        NameInput.OnValidateInput = text => text.Replace(" ", "");
        NameInput.OnValueChange = name => NameLabel = name == "" ? "" : $"{name}先生、こんにちは！";
    }
}
