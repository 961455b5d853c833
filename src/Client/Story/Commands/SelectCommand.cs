using System.Collections;
using RvAppBase.Adv;

namespace Clubroom.Client.Story.Commands;

/// <summary>Offers an answer on a button that comes and goes with a movement; until it stands, nothing can be chosen.</summary>
[AdvCommand("Select", Description = "選択肢を表示します。")]
public sealed class SelectCommand(string label, string flagKeyword) : RvAppBase.Adv.SelectCommand(label, flagKeyword)
{
    protected override IEnumerator _Come(SceneObject button)
    {
        InputInterfaceBase.InputLock = true;
        yield return PlayToEnd(button.Get<ClipPlayer>(), AdvDefine.ADV_CHOICES_IN);
        InputInterfaceBase.InputLock = false;
    }

    protected override IEnumerator _Go(SceneObject button) =>
        PlayToEnd(button.Get<ClipPlayer>(), Selected ? AdvDefine.ADV_CHOICES_ON : AdvDefine.ADV_CHOICES_OUT);
}
