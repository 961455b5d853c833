/*
 * Turns a student's memory into a panel with title, new mark and lock. State 0 shows the lock, 1
 * the new mark, and other values neither.
 */
namespace Clubroom.Client.Screens.Students;

/// <summary>A memory that a student shares with the player.</summary>
public sealed class MemoryPanelViewModel : ViewModelBase
{
    private const int Locked = 0, New = 1;

    public string MemoryNameLabel = "";
    /// <summary>
    /// Not set by the constructor; whoever creates the panel must assign it.
    /// </summary>
    public TapAction? MemoryPlayButton;
    public ViewState NewIcon_State;
    public ViewState MemoryLock_State;
    public string MemoryLockLabel = "";

    public MemoryPanelViewModel() { }

    public MemoryPanelViewModel(StudentNotebookMemoryData memory)
    {
        MemoryNameLabel = MasterUtil.Get<MstCharacterMemories>(memory.MstMemoryId).title ?? "";
        NewIcon_State = ViewStateUtil.IsVisible(memory.State == New);
        MemoryLock_State = ViewStateUtil.IsVisible(memory.State == Locked);
        // Filled whatever the state.
        MemoryLockLabel = Util.String.GetColorText(memory.ReleaseText, ColorPalette.Default);
    }
}
