/*
 * Gathers what one form of a page sends, as pairs of a name and a function that reads the value.
 * Keep and Bind fill the list in the order in which they are called, and the fields are sent in
 * that order. A click on a bound button reads the values, joins them into a PageCall and hands it
 * to the send callback. Reading so late takes in what the player has typed, and fields added after
 * the button.
 */
using AngleSharp.Dom;
using AngleSharp.Html.Dom;
using Clubroom.Engine.Ui;

namespace Clubroom.Client.Ui.Pages;

/// <summary>The fields of a page's form, and what they send.</summary>
/// <param name="form">None for fields that stand outside of any.</param>
internal sealed class PageForm(Uri page, IHtmlFormElement? form)
{
    private readonly List<(string Name, Func<string> Value)> _fields = [];

    /// <summary>How a field looks; none for those that are sent as the page has set them: hidden ones, boxes and lists.</summary>
    public static string? SampleFor(IHtmlElement element) => element switch
    {
        IHtmlInputElement { Type: "hidden" or "checkbox" or "radio" or "file" } or IHtmlSelectElement => null,
        IHtmlInputElement { Type: "submit" or "button" or "image" } or IHtmlButtonElement => "button",
        IHtmlTextAreaElement => "textarea",
        _ => "input",
    };

    /// <summary>The fields of a query such as "a=1&amp;b=2".</summary>
    public static Dictionary<string, string> Read(string query)
    {
        var fields = new Dictionary<string, string>();
        foreach (var field in query.TrimStart('?').Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            // The plus signs go first, so that an escaped one survives: "a=1%2B1+x" gives "1+1 x".
            // Only the first "=" divides, and a field without one gets an empty value.
            var parts = field.Replace('+', ' ').Split('=', 2);
            // Where a name comes twice, the last value wins.
            fields[Uri.UnescapeDataString(parts[0])] = Uri.UnescapeDataString(parts.ElementAtOrDefault(1) ?? "");
        }
        return fields;
    }

    /// <summary>Sends a value along that the player does not change.</summary>
    public void Keep(IHtmlElement element)
    {
        // A box that is not checked sends nothing, not even its name; a checked one without a
        // value sends "on".
        if (element is not IHtmlInputElement { Type: "checkbox" or "radio", IsChecked: false })
            Add(element, () => (element as IHtmlSelectElement)?.Value ?? element.GetAttribute("value") ?? "on");
    }

    /// <summary>Lets the player write a field, or send the form.</summary>
    public void Bind(IHtmlElement element, SceneObject shown, Action<PageCall> send)
    {
        // What the sample holds decides here, not the element; without an input field it needs a
        // label and a button, or First throws.
        if (shown.GetBelow<InputField>(withInactive: true).FirstOrDefault() is { } field)
            BindField(element, field);
        else
            BindButton(element, shown, send);
    }

    private void BindField(IHtmlElement element, InputField field)
    {
        field.ContentType = element.GetAttribute("type") switch
        {
            "number" => TextContent.DecimalNumber,
            "password" => TextContent.Password,
            "email" => TextContent.EmailAddress,
            _ => TextContent.Standard,
        };
        if (element is IHtmlTextAreaElement)
            (field.LineType, field.Label!.Wraps, field.Label.Place) = (TextLines.MultiNewline, true, TextPlace.Top);
        field.CharacterLimit = int.TryParse(element.GetAttribute("maxlength"), out var limit) ? limit : 0;
        field.Text = (element as IHtmlTextAreaElement)?.Value ?? element.GetAttribute("value") ?? "";
        if (field.Placeholder is Label hint)
            hint.Text = element.GetAttribute("placeholder") ?? "";
        Add(element, () => field.Text);
    }

    private void BindButton(IHtmlElement element, SceneObject shown, Action<PageCall> send)
    {
        var text = element is IHtmlButtonElement ? element.TextContent.Trim() : element.GetAttribute("value");
        shown.GetBelow<Label>(withInactive: true).First().Text = text is { Length: > 0 } ? text : "送信";
        shown.GetBelow<Button>(withInactive: true).First().Clicked = () =>
        {
            if (Submit(element) is { } call)
                send(call);
        };
    }

    private void Add(IHtmlElement element, Func<string> value)
    {
        // Fields without a name are shown but not sent.
        if (element.GetAttribute("name") is { Length: > 0 } name)
            _fields.Add((name, value));
    }

    private PageCall? Submit(IHtmlElement button)
    {
        // Without an action the form goes to the page's own address; if the target is no web
        // address, the click does nothing.
        if (PageAddress.Find(page, form?.GetAttribute("action") ?? "") is not { } target)
            return null;
        var fields = _fields.Select(field => (field.Name, Value: field.Value()));
        // Buttons are not in the list, so only the clicked one is sent, as the last field.
        if (button.GetAttribute("name") is { Length: > 0 } name)
            fields = fields.Append((name, button.GetAttribute("value") ?? ""));
        var content = string.Join('&', fields.Select(field => $"{Uri.EscapeDataString(field.Name)}={Uri.EscapeDataString(field.Value)}"));
        // Fields outside of a form go the second way, where they replace the target's query:
        // "/find?x=1" with q=a becomes "/find?q=a".
        return form?.Method == "post"
            ? new(target, content)
            : new(new UriBuilder(target) { Query = content }.Uri);
    }
}
