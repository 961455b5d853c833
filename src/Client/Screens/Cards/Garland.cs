using Clubroom.Engine.Ui;

namespace Clubroom.Client.Screens.Cards;

/// <summary>Has a garland hung up anew, after the blackboard has changed its width.</summary>
public sealed class GarlandViewModel : ViewModelBase
{
    public bool IsRefresh;
}

/// <summary>Repeats the first thing on the string until the garland is as long as the blackboard.</summary>
public sealed class GarlandView : ViewBase<GarlandViewModel>
{
    private readonly List<SceneObject> _GarlandObjectList = [];
    private readonly SceneObject? _BlackBoard;
    private readonly LinearGroup? _LayoutGroup;

    protected override void _OnValueChange()
    {
        if (!_ViewModel!.IsRefresh)
            return;
        _ViewModel.IsRefresh = false;
        _GarlandObjectList.ForEach(piece => piece.Destroy());
        _GarlandObjectList.Clear();
        if (_BlackBoard is null || _LayoutGroup is null)
            return;
        var template = _LayoutGroup.Owner.Children[0];
        var count = MathF.Ceiling(_BlackBoard.Transform.Size.X / (template.Transform.Size.X + _LayoutGroup.Spacing));
        for (var i = 1; i < count; i++)
            _GarlandObjectList.Add(template.Clone(_LayoutGroup.Owner));
    }
}
