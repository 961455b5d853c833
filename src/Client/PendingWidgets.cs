// What the title's popups need of widgets that are being written. Whoever lands the real class deletes it here.
#pragma warning disable CS0649, CS0067, CA1822
namespace Clubroom.Client.Story
{
    public sealed class AdvViewModel : ViewModelBase;

    public sealed class AdvController : Controller<AdvViewModel, AdvLinker>
    {
        protected override void _Action(AdvViewModel viewModel, AdvLinker? args)
        {
            args?.OnStart?.Invoke();
            args?.OnComplete?.Invoke();
            _ActionEnd();
        }
    }
}
