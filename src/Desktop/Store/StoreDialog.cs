/*
 * Builds a purchase sheet from scene objects and reports the player's choice through a callback.
 * Show stores the callback and draws the sheet before the object joins the active scene. Both
 * buttons and Escape end in Close, while a destroyed scene object ends in OnDestroy; the two paths
 * meet in Answer, which lets only the first result out.
 */
using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Ui;

namespace Clubroom.Desktop.Store;

/// <summary>Asks whether to pay, in the plain look of a device. While it is there, nothing else takes input.</summary>
internal sealed class StoreDialog : Component
{
    private const string Ink = "#1F2328", Quiet = "#6B7280", Accent = "#1D5FBF";

    /// <summary>
    /// Null once the answer has gone out, which turns later calls of Answer into nothing.
    /// </summary>
    private Action<bool>? _answer;

    /// <param name="answer">Told once whether the player pays.</param>
    public static void Show(string product, int price, Action<bool> answer)
    {
        var owner = new SceneObject("StoreDialog");
        owner.Add<Canvas>().SortingOrder = int.MaxValue;
        owner.Add<CanvasScaler>();
        var dialog = owner.Add<StoreDialog>();
        dialog._answer = answer;
        dialog.Draw(product, price);
        owner.MoveTo(Scene.Active);
    }

    protected override void OnFrame()
    {
        // Set again on each frame, so a module that appears or changes after Show learns of the
        // dialog too.
        if (EventSystem.Current?.Module is { } module)
            module.Dialog = Owner;
        if (RawInput.WentDown(Key.Escape))
            Close(false);
    }

    /// <summary>A scene that goes takes the dialog along.</summary>
    protected override void OnDestroy() => Answer(false);

    private void Close(bool isBought)
    {
        if (EventSystem.Current?.Module is { } module)
            module.Dialog = null;
        // Must come before Destroy: OnDestroy answers false, and if that went first, a purchase
        // would be reported as cancelled.
        Answer(isBought);
        Owner.Destroy();
    }

    private void Answer(bool isBought)
    {
        var answer = _answer;
        // Emptied before the call, so a callback that itself brings the dialog down can't be told
        // a second time.
        _answer = null;
        answer?.Invoke(isBought);
    }

    private void Draw(string product, int price)
    {
        // Takes the taps that miss the sheet; it has no button, so they don't close the dialog.
        AddPanel("Shade", Owner, Vector2.Zero, new(4000), "#00000073", 0).IsHitTarget = true;
        var sheet = AddPanel("Sheet", Owner, new(0, -8), new(520, 336), "#FFFFFF", 14).Owner;
        AddText("StoreLabel", sheet, "おためしのお店", new(0, 138), 15, Quiet);
        AddPanel("Line", sheet, new(0, 116), new(520, 1), "#E5E7EB", 0);
        AddText("ProductLabel", sheet, product, new(0, 78), 22, Ink, isBold: true);
        AddText("PriceLabel", sheet, $"￥{price:N0}", new(0, 38), 26, Ink, isBold: true);
        AddText("NoteLabel", sheet, "おためしのお店です。お金はかかりません", new(0, -6), 16, Quiet);
        AddButton("BuyButton", sheet, "購入する", new(0, -60), Accent, "#FFFFFF", () => Close(true));
        // Places count from the sheet's middle: 48 high at -120, this button ends at -144, 24
        // above the sheet's lower edge at -168.
        AddButton("CancelButton", sheet, "キャンセル", new(0, -120), "#EEF0F3", Ink, () => Close(false));
    }

    private static void AddButton(string name, SceneObject parent, string text, Vector2 place, string colour, string ink, Action tap)
    {
        var face = AddPanel(name, parent, place, new(456, 48), colour, 10);
        face.IsHitTarget = true;
        AddText("Label", face.Owner, text, Vector2.Zero, 18, ink, isBold: true);
        var button = face.Owner.Add<Button>();
        (button.Face, button.Clicked) = (face, tap);
    }

    private static Image AddPanel(string name, SceneObject parent, Vector2 place, Vector2 size, string colour, float radius)
    {
        var image = new SceneObject(name, parent).Add<Image>();
        (image.Transform.AnchoredPosition, image.Transform.SizeDelta) = (place, size);
        (image.Colour, image.Radius) = (Colour.Parse(colour), radius);
        return image;
    }

    private static void AddText(string name, SceneObject parent, string text, Vector2 place, float size, string colour, bool isBold = false)
    {
        // The box grows with the font, so size 22 gets a height of 35.2; its width of 456 equals a
        // button's.
        var label = new SceneObject(name, parent).Add<Label>();
        (label.Transform.AnchoredPosition, label.Transform.SizeDelta) = (place, new(456, size * 1.6f));
        (label.Text, label.FontSize, label.IsBold, label.Colour) = (text, size, isBold, Colour.Parse(colour));
        (label.Align, label.Place) = (TextAlign.Center, TextPlace.Middle);
    }
}
