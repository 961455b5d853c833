using Clubroom.Client.Screens.Home;

namespace Clubroom.Client.Screens.Title;

public sealed class BootViewModel : ViewModelBase;

/// <summary>
/// The first scene of every run, and where a reboot begins: by the time it runs, the player is logged in. Handed another
/// scene, it opens that one, past title and home.
/// </summary>
public sealed class BootController : Controller<BootViewModel, NextSceneData>
{
    /// <summary>Where to begin, past title and home, for whoever works on a screen; usually none.</summary>
    public static NextSceneData? FirstScene { get; set; }

    protected override void _Action(BootViewModel viewModel, NextSceneData? args)
    {
        Util.Config.InitConfig();
        Log.Info("RebootComplete");
        if ((args ?? FirstScene) is { } scene)
            _InitGame(() => _InitMaster(() => OpenPastHome(scene)));
        else
            _ChangeScene(R.Scenes.Title);
    }

    /// <summary>Learns what title and home would have learnt, and counts the notices as read.</summary>
    private void OpenPastHome(NextSceneData scene)
    {
        LocalizeUtil.UpdateUILocalizeCache();
        _LocalData.Save(LocalDataKeys.TutorialClear, true);
        MypageController.IsCheckNotice = false;
        SrvnTask.Start(
        [
            done => _Api(new TitleGet(), (title, _) =>
            {
                TitleController.TakeOver(title);
                done();
            }),
            done => _Api(new NoticeOpenPost(), (_, _) => done()),
            done => VirtualMoneyInfo.UpdateVirtualMoneyNum(_ => done()),
            done => _Api(new MypageGet(), (home, server) =>
            {
                HeaderInfo.SetData(home.HeaderData);
                Util.Date.SaveServerTime(server.serverTime);
                Util.Date.CheckDateUpdate();
                done();
            }),
        ],
        () => _ChangeScene(scene));
    }
}
