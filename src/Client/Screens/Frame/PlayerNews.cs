using System.Reflection;

namespace Clubroom.Client.Screens.Frame;

/// <summary>What an answer of the server says about the player beside what its screen asked for: status, possessions, missions.</summary>
internal sealed class PlayerNews
{
    private readonly ToastInfo[] _toasts;
    private readonly bool _hasStatus, _hasChanges, _hasNotes;

    private PlayerNews(object contents, KpiItems[] changes)
    {
        var fields = contents.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public);
        _toasts = [.. fields.Where(field => field.FieldType == typeof(ToastInfo[])).SelectMany(field => (ToastInfo[]?)field.GetValue(contents) ?? [])];
        foreach (var status in fields.Where(field => field.FieldType == typeof(HeaderData)).Select(field => field.GetValue(contents)).OfType<HeaderData>())
        {
            HeaderInfo.SetData(status);
            _hasStatus = true;
        }
        _hasChanges = changes.Length > 0;
        _hasNotes = Array.Exists(changes, item => (ItemType)item.item_type is ItemType.FreeMoney or ItemType.PaidMoney or ItemType.Money);
    }

    /// <summary>Takes the status over, so that whoever asked can rely on it already.</summary>
    public static PlayerNews Of<TContents>(ResponseSchema<TContents> answer) where TContents : class =>
        new(answer.contents!, answer.common?.kpi_items ?? []);

    /// <summary>Shows what is new. The header that stands asks for what the answer did not tell.</summary>
    public void Show()
    {
        ToastContentController.Add(_toasts);
        if (_hasStatus)
            HeaderController.Update();
        HeaderController.Ask(forStatus: _hasChanges && !_hasStatus, forNotes: _hasNotes);
    }
}
