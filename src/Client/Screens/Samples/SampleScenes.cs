using Clubroom.Engine.Ui;

namespace Clubroom.Client.Screens.Samples;

/// <summary>
/// The scenes that show one part of the game each, for whoever works on it. They begin as behind title and home, and lead
/// back to the list from which they were opened. One more is a layout in BuildScenes whose name begins with "_", its root a
/// "sample", a controller that hands its popups something to show, and a line here.
/// </summary>
public static class SampleScenes
{
    private static SceneId? _list;

    public static (string Scene, string Title)[] All { get; } =
    [
        ("_header_sample", "ヘッダー"),
        ("_global_menu_sample", "メニュー"),
        ("_footer_sample", "フッター"),
        ("_toast_sample", "課題の知らせ"),
        ("_present_box_sample", "プレゼント"),
        ("_card_detail_sample", "カードの詳細"),
        ("_preparation_sample", "演奏の準備"),
        ("_recovery_sample", "回復"),
        ("_balloon_sample", "ふきだし"),
        ("_popup_samples", "ポップアップ"),
        ("_main_story_album", "アルバム"),
        ("_stepup_mission", "特別課題"),
        ("_timeline_sample", "タイムライン"),
        ("_home_samples", "ホームの部品"),
        ("_login_bonus_samples", "ログインボーナス"),
        ("_shop_samples", "お店の部品"),
        ("_support_samples", "サポート"),
        ("_inherit_samples", "引き継ぎ"),
        ("_splash_sample", "はじめの画面"),
        ("_tutorial_samples", "案内の部品"),
        ("_tutorial_main", "案内の道のり"),
        ("_tutorial_test", "はじめから"),
        ("cutin_debug", "カットイン"),
        ("face_motion_test", "顔と口"),
        ("spine_check_test", "小さな部員"),
        ("sound_test", "音"),
        ("music_debug", "曲"),
        ("adv_support", "ストーリー作り"),
        ("free_my_board", "ボード作り"),
        ("payment_test", "支払い"),
        ("debug_boot", "開発者のメニュー"),
    ];

    internal static bool HasList => _list is not null && _list != SceneId.GetCurrentScene;

    /// <summary>Opens a scene from a list, to which it leads back.</summary>
    public static void Open(SceneId scene)
    {
        _list = SceneId.GetCurrentScene;
        ControllerBase.ChangeScene(R.Scenes.Boot, new NextSceneData(scene, null));
    }

    /// <summary>Leads from a sample into the game, as buttons of the part would that it shows.</summary>
    internal static void OpenContent(int content, MainContentLinkerBase? linker, bool isInit) =>
        ControllerBase.ChangeScene(R.Scenes.Main, new MainLinker { ContentId = content, ContentLinker = linker });

    /// <summary>Back to the list. A scene that was opened without one stays.</summary>
    internal static void Leave()
    {
        if (_list is { } list)
            ControllerBase.ChangeScene(list);
    }
}

/// <summary>The button that leads from a sample back to the list; without a list there is none.</summary>
public sealed class WayBack : Component
{
    protected override void OnStart()
    {
        Owner.Active = SampleScenes.HasList;
        if (!SampleScenes.HasList)
            return;
        Owner.Get<Button>()!.Clicked = SampleScenes.Leave;
        RvbKeyInputManager.BackKey.Push(SampleScenes.Leave);
    }
}
