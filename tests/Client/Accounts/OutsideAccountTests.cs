/*
 * Walks the game's popups for linking, taking over and cutting an outside account, once for each
 * PlatformState. The static constructor registers the "_accounts" scene, and the instance
 * constructor signs in as _mine and has each listed call refused. A test then overrides some
 * refusals with Answer, FindBy or AllowCut, goes to the account buttons with Choose, and presses
 * on through popups that Wait<T> fetches while it runs the loop. Answers must be in place before
 * the step that requests them. Results are read from popup titles, Host.Requests, IdentityStore
 * and _ends.
 */
using Clubroom.Client.Net;
using Clubroom.Client.Platform;
using Clubroom.Client.Screens.Accounts;
using Clubroom.Client.Screens.Profile;
using Clubroom.Client.Tests.Delivery;
using Clubroom.Client.Tests.Platform;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Layouts;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using MasterModel;
using static Clubroom.Client.Screens.Accounts.AccountInheritContentController;

namespace Clubroom.Client.Tests.Accounts;

/// <summary>Every kind of account outside of the game, on its whole road: sign-ins and the server's answers are prepared, all else is the game's own.</summary>
public sealed class OutsideAccountTests : AssetTests
{
    /// <summary>
    /// Compared with the whole TitleLabel of the result popup, so a change of wording in the game
    /// fails these tests.
    /// </summary>
    private const string Free = "連携しました", Taken = "引き継ぎが完了しました", Cut = "連携を解除しました";
    private const string NoSignIn = "サインインできませんでした", NotLinked = "連携できませんでした", NotCut = "解除できませんでした";

    /// <summary>
    /// Me is the player on this device, with the id 7 that LinkedWith also writes. A test that
    /// needs an account without a player passes an empty InheritUserParam instead, whose user_id is
    /// 0.
    /// </summary>
    private static readonly InheritUserParam Me = new() { user_id = 7, name = "みさき", lv = 3 }, Other = new() { user_id = 8, name = "はるいち", lv = 40 };

    /// <summary>What the server refuses unless a test prepares an answer.</summary>
    private static readonly string[] Calls =
    [
        "user/integrateGooglePlayAccount", "user/segregateGooglePlayAccount", "inherit/googlePlay/index",
        "user/integrateAppleAccount", "user/segregateAppleAccount", "inherit/apple/index", "inherit/apple/execute", "twitter/create_game_token",
        "inherit/twitter/save_account", "inherit/twitter/segregate", "inherit/twitter/index/srvn", "inherit/twitter/execute/srvn",
    ];

    /// <summary>
    /// A new member of the enum joins these theories by itself, but Choose would press the Sign in
    /// with Apple button for it until it gets an arm of its own there.
    /// </summary>
    public static readonly TheoryData<PlatformState> Kinds = [.. Enum.GetValues<PlatformState>()];

    /// <summary>
    /// New for each test case, so an identity that an earlier one left in the store can't pass for
    /// the expected one.
    /// </summary>
    private readonly string _mine = Guid.NewGuid().ToString(), _others = Guid.NewGuid().ToString();
    /// <summary>
    /// Filled by the OnClosePopup that Choose hands over: true after a link, false after a failed
    /// cut or giving up. It is never cleared, so comparing the whole list also shows that the
    /// callback came just once.
    /// </summary>
    private readonly List<bool> _ends = [];

    /// <summary>
    /// Runs once for the class, as the scene source is registered statically and serves all its
    /// tests.
    /// </summary>
    static OutsideAccountTests()
    {
        // Replace leaves a text as it is when it finds nothing, so both snippets below have to
        // match the templates letter for letter.
        var layouts = new LayoutReader().AddComponents(typeof(Label).Assembly).AddClient();
        // Without their clips, popups open and close at once. The page of the sign-in is the server's.
        foreach (var file in Directory.GetFiles(Path.Combine(GameFiles.Content, "templates")))
            layouts.AddTemplates(File.ReadAllText(file).Replace("clips=\"clips/popup_in, clips/popup_out\"", "").Replace("<web-page name=\"WebView\" fill=\"0 0 0 68\"/>", ""), file);
        // Read once and kept by the closure below. The markup is parsed anew at each load, so no
        // test gets objects that another has changed.
        var screen = File.ReadAllText(Path.Combine(GameFiles.Content, "Assets/App/Scenes/Inherit/AssetBundles/Inherit.xml"));
        // Answers for the one name that Choose loads, and gives null for others.
        Scene.AddSource(name => name != "_accounts" ? null : scene =>
        {
            // The wrapper adds an event system and an input module beside the objects of the
            // screen's own markup.
            foreach (var root in layouts.ReadScene($"<scene>{screen}<object name='Events'><EventSystem/><RvbInputModule/></object></scene>", "accounts"))
                root.MoveTo(scene, keepPlace: false);
        });
    }

    public OutsideAccountTests()
    {
        new ProjectSetting { ApiUrl = Host.Url + "/", AssetUrl = Host.Url + "/", AppKey = "0123456789abcdef" }.Save();
        ControllerBase.NowAuthState = AuthState.Complte;
        MasterUtil.Tables = new Texts();
        // Tests compare the store with _mine later to see whether an identity was taken over or
        // left alone.
        IdentityStore.SetUuid(_mine);
        SignInWith(isAccepted: true);
        // Refusal is the starting point that some tests count on: a link ends in NotLinked and a
        // cut in NotCut simply because nothing else was prepared.
        foreach (var path in Calls)
            Host.Files[$"/{path}"] = ApiJson.Write(new ApiErrorBaseModel { status = ApiStatus.Error, errors = new() { severity = ApiErrorModel.Warning, code = RvbExceptionCode.ApiException } });
    }

    public override void Dispose()
    {
        // These are static and outlive the test, so they are put back before the base class cleans
        // up.
        SignInWithAppleManager.Service = null;
        SignInWithAppleManager.Logout();
        SocialPlatformManager.Platform = new NativeSocialPlatform();
        MasterUtil.Tables = new NoTables();
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void A_free_account_is_linked(PlatformState kind)
    {
        // Nobody holds the account yet. The answers for the several kinds are prepared together,
        // so the test needs no switch on the kind.
        FindBy(new());
        Answer("user/integrateAppleAccount", LinkedWith("me"));
        Answer("user/integrateGooglePlayAccount", LinkedWith("me"));
        Answer("inherit/twitter/save_account", new Empty());
        Choose(kind);
        var card = Wait<AccountInheritDataPopupViewModel>();
        // The card names the player on this device, not the empty one that FindBy has given to the
        // account.
        Assert.Equal(("7", "みさき"), (card.UserIdLabel, card.UserNameLabel));
        card.OkButton!();
        Close(Free);
        // The callback may come some frames after the popup is closed, so the loop runs until it
        // has.
        Run(() => _ends.Count > 0);
        Assert.Equal([true], _ends);
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void An_account_of_another_player_brings_them_here_if_the_answer_is_an_identity(PlatformState kind)
    {
        FindBy(Other);
        // The server says Ok here but hands out no identity. That has to end as a failed link,
        // with _mine still stored.
        GiveOut("");
        Choose(kind);
        TakeOver();
        Close(NotLinked);
        Assert.Equal(_mine, IdentityStore.GetUuid());

        GiveOut(_others);
        // The failure has led back to the choice, which is still open, so this round starts there
        // without loading the scene again.
        Choose(kind, isOpen: true);
        TakeOver();
        Assert.Equal(Taken, Wait<InheritCommonPopupViewModel>().TitleLabel);
        Assert.Equal(_others, IdentityStore.GetUuid());
        // The result popup is still open here, and the flow has not reported an end.
        Assert.Empty(_ends);

        // Puts the same identity in three places, the platform's saved data and two server
        // answers, so that whichever one the kind reads gives it.
        void GiveOut(string identity)
        {
            SocialPlatformManager.Save(identity, (_, _) => { });
            Answer("inherit/apple/execute", new InheritAppleExecuteContents { registered_uuid = identity });
            Answer("inherit/twitter/execute/srvn", new InheritTwitterExecuteSrvnContents { RegisteredUuid = identity });
        }

        void TakeOver()
        {
            Wait<AccountInheritIntegratedSelectPopupViewModel>().OkButton!();
            var exchange = Wait<AccountInheritRemoveDataPopupViewModel>();
            // The popup must name both sides of the exchange: 7, who leaves this device, and 8,
            // who comes.
            Assert.Equal(("7", "8"), (exchange.UserIDLabel, exchange.NextIDLabel));
            exchange.OkButton!();
        }
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void The_link_of_another_player_is_cut_after_a_question(PlatformState kind)
    {
        FindBy(Other);
        AllowCut();
        Choose(kind);
        Wait<AccountInheritIntegratedSelectPopupViewModel>().RemoveButton!();
        var question = Wait<AccountInheritSegregateReConfirmPopupViewModel>();
        Assert.Equal("8", question.UserIDLabel);
        // Nothing may be cut before the question is answered; the same search finds exactly one
        // request afterwards. Without its first letter the word matches in either case.
        Assert.DoesNotContain(Host.Requests, call => call.Contains("egregate"));
        question.OkButton!();
        Close(Cut);
        Wait<AccountInheritSelectPopupViewModel>();
        Assert.Single(Host.Requests, call => call.Contains("egregate"));
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void The_players_own_link_is_cut_after_two_questions(PlatformState kind)
    {
        FindBy(Me);
        // With an account already linked, the same button leads to the questions about cutting.
        Choose(kind, linked: "me");
        Wait<AccountInheritSegregateConfirmPopupViewModel>().ClosePopup = AccountInheritSegregateConfirmPopupViewModel.PopupState.Ok;
        Wait<AccountInheritSegregateReConfirmPopupViewModel>().OkButton!();
        // AllowCut has not run yet, so the cut is still refused, and the flow reports false.
        Close(NotCut);
        Run(() => _ends.Count > 0);
        Assert.Equal([false], _ends);

        AllowCut();
        Choose(kind, linked: "me");
        Wait<AccountInheritSegregateConfirmPopupViewModel>().ClosePopup = AccountInheritSegregateConfirmPopupViewModel.PopupState.Ok;
        // Replaced only now: Choose needed "me" in this answer to reach the questions, while a
        // later read has to show nothing linked.
        Answer("user/getThirdPartiesAccount", LinkedWith(""));
        Wait<AccountInheritSegregateReConfirmPopupViewModel>().OkButton!();
        Close(Cut);
        var choice = Wait<AccountInheritSelectPopupViewModel>();
        // LinkedWith fills or empties all four accounts together, so each icon must be gone, not
        // just that of the kind under test.
        Assert.All(
            [choice.TwitterCoopIcon_State, choice.SignInWithAppleCoopIcon_State, choice.GooglePlayCoopIcon_state, choice.GameCenterCoopIcon_state],
            icon => Assert.Equal(ViewState.Invisible, icon));
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void A_refusal_leads_back_to_the_choice_and_changes_nothing(PlatformState kind)
    {
        // SignInWith covers Apple and the game services. For Twitter the refusal comes from
        // twitter/create_game_token, which is still an error because FindBy has not run.
        SignInWith(isAccepted: false);
        Choose(kind, isSignedIn: false);
        Close(NoSignIn);

        SignInWith(isAccepted: true);
        // Now the account is found and free, but the calls that link it are still refused, so the
        // card's button ends in NotLinked.
        FindBy(new());
        Choose(kind, isOpen: true);
        Wait<AccountInheritDataPopupViewModel>().OkButton!();
        Close(NotLinked);
        Wait<AccountInheritSelectPopupViewModel>();
        Assert.Equal(_mine, IdentityStore.GetUuid());
        Assert.Empty(_ends);
    }

    [Fact]
    public void Who_has_not_signed_in_yet_is_asked_until_they_have_or_give_up()
    {
        FindBy(new());
        // Has to follow FindBy, which prepares a filled answer for the same path. Empty contents
        // mean that no sign-in has been saved yet.
        Answer("inherit/twitter/saved_status", new InheritTwitterSavedStatusContents());
        Choose(PlatformState.Twitter);
        Wait<TwitterInheritErrorPopupViewModel>().OkButton!();
        // One request came from Choose and one from the button. Waiting until no connection is
        // open keeps the second from receiving the answer that is prepared next.
        Run(() => Host.Requests.Count(call => call.EndsWith("saved_status")) == 2 && ApiConnection.GetOpenCount == 0);
        FindBy(new());
        Wait<TwitterInheritErrorPopupViewModel>().OkButton!();
        Wait<AccountInheritDataPopupViewModel>();
        Assert.Empty(_ends);

        Answer("inherit/twitter/saved_status", new InheritTwitterSavedStatusContents());
        Choose(PlatformState.Twitter);
        // Giving up ends the flow with false, whereas asking again above left _ends empty.
        Wait<TwitterInheritErrorPopupViewModel>().CancelButton!();
        Run(() => _ends.Count > 0);
        Assert.Equal([false], _ends);
    }

    /// <summary>Goes the player's road to an account. The social network's begins on a page of its own, unless it is linked.</summary>
    private void Choose(PlatformState kind, string linked = "", bool isOpen = false, bool isSignedIn = true)
    {
        // With isOpen the choice must already be on screen, and linked then changes no answer,
        // though it still decides whether Twitter's pages are expected.
        if (!isOpen)
        {
            Answer("user/getThirdPartiesAccount", LinkedWith(linked));
            // The change of scene takes frames, so the old controller is remembered and the loop
            // runs until another has taken its place.
            var before = ControllerBase.Main;
            ControllerBase.ChangeScene(new("_accounts", "_accounts", true), new InheritContentLinkerModel { OnClosePopup = _ends.Add });
            Run(() => ControllerBase.Main != before);
            ApiClient.BaseUrl = Host.Url + "/";
            ControllerBase.Main.ShowScene(null, isSync: false, hideLoading: null);
            Run(() => ControllerBase.IsComponentEnabled);
            Wait<InheritSelectPopupViewModel>().AccountButton!();
            Wait<AccountInheritNoticePopupViewModel>().OkButton!();
        }
        var choice = Wait<AccountInheritSelectPopupViewModel>();
        (kind switch
        {
            PlatformState.Twitter => choice.TwitterObject,
            PlatformState.GameCenter => choice.GameCenterObject,
            PlatformState.GooglePlay => choice.GooglePlayObject,
            _ => choice.SignInWithAppleObject,
        })!();
        // Only Twitter with no link and an accepted sign-in shows the two extra popups. Waiting
        // for them in another case, such as Twitter linked as "me", would never succeed.
        if (kind != PlatformState.Twitter || linked != "" || !isSignedIn)
            return;
        // Closing the page stands for a finished sign-in; the popup after it asks whether to go
        // on.
        Wait<TwitterLoginBrowserPopupViewModel>().ClosePopup = TwitterLoginBrowserPopupViewModel.PopupState.Close;
        Wait<TwitterUpdateConfirmPopupViewModel>().ClosePopup = TwitterUpdateConfirmPopupViewModel.PopupState.Ok;
    }

    /// <summary>Closes the popup that tells how it went.</summary>
    private static void Close(string title)
    {
        var result = Wait<InheritCommonPopupViewModel>();
        Assert.Equal(title, result.TitleLabel);
        Assert.DoesNotContain("[@#", result.InheritCommonLabel);
        result.CancelButton!();
    }

    /// <summary>Waits for a popup, which must be the only one but for the page that lies over the choice.</summary>
    private static T Wait<T>() where T : PopupViewModelBase
    {
        PopupViewModelBase[] open = [];
        // The views are refreshed before each look, so that popups are judged by their current
        // models.
        Run(() =>
        {
            ViewMono.RefreshAll();
            open = [.. Scene.Active.GetAll<ViewMono>().Select(view => view.View?.GetViewModel()).OfType<PopupViewModelBase>().Where(popup => popup.IsShow)];
            return open.Any(popup => popup is T);
        });
        // When T is the browser page itself, the one other popup counted here is the choice
        // beneath it.
        Assert.Single(open, popup => popup is not TwitterLoginBrowserPopupViewModel);
        return open.OfType<T>().Single();
    }

    /// <summary>
    /// Gives all four kinds the same account name; an empty one means not linked.
    /// </summary>
    private static InheritUserThirdPartiesAccountContent LinkedWith(string account) =>
        new() { user_third_parties_account = new() { user_id = 7, apple_id = account, twitter_id = account, google_play_id = account, game_center_id = account } };

    /// <summary>Has the device's account and the game services take a sign-in, or refuse it.</summary>
    private static void SignInWith(bool isAccepted)
    {
        // A null in place of the token and code is how the service reports a refusal. The callback
        // is called at once, within the request.
        SignInWithAppleManager.Service = then => then(isAccepted ? new("a token", "a code") : null);
        SocialPlatformManager.Platform = new PreparedServices { SignsIn = isAccepted };
    }

    /// <summary>Prepares to whom the account leads.</summary>
    private void FindBy(InheritUserParam player)
    {
        // Overwrites the refusals of the calls that look an account up. Those that link, take over
        // or cut it stay as they were.
        Answer("inherit/apple/index", new InheritAppleIndexContents { apple_id = "me", inherit_user_param = player, user_param = Me });
        Answer("inherit/googlePlay/index", new InheritGooglePlayIndexContents { google_play_id = "me", inherit_user_param = player, user_param = Me });
        Answer("twitter/create_game_token", new TwitterCreateGameTokenContents { GameToken = "once" });
        Answer("inherit/twitter/index/srvn", new InheritTwitterIndexSrvnContents { TwitterUserName = "me", UserId = player.user_id, UserName = player.name, Rank = player.lv });
        // Twitter tells a free account by its status: user_id 0 gives 1, while Other with 8, or Me
        // with 7, gives 2.
        Answer("inherit/twitter/saved_status", new InheritTwitterSavedStatusContents
        {
            TwitterUserName = "me", IntegrateStatus = player.user_id == 0 ? 1 : 2,
            TargetUserId = player.user_id, TargetUserName = player.name, TargetRank = player.lv,
            MyUserId = Me.user_id, MyUserName = Me.name, MyRank = Me.lv,
        });
    }

    private void AllowCut()
    {
        Answer("user/segregateAppleAccount", LinkedWith(""));
        Answer("user/segregateGooglePlayAccount", LinkedWith(""));
        Answer("inherit/twitter/segregate", new Empty());
    }

    /// <summary>
    /// The answer stays for every later request to the path until it is replaced.
    /// </summary>
    private void Answer<T>(string path, T contents) where T : class =>
        Host.Files[$"/{path}"] = ApiJson.Write(new ResponseSchema<T> { status = ApiStatus.Ok, contents = contents });

    /// <summary>The texts of the game, without a server that delivers them.</summary>
    private sealed class Texts : IMasterTables
    {
        /// <summary>
        /// Splits at the first comma only, so a text may hold commas itself: "a,b,c" gives the key
        /// "a" and the text "b,c". Lines without a comma are dropped.
        /// </summary>
        private static readonly MstUiLocalizeJa[] Rows =
        [
            .. File.ReadLines(Path.Combine(GameFiles.Content, "tables/MstUiLocalizeJa.csv")).Select(line => line.Split(',', 2)).Where(cells => cells.Length == 2)
                .Select(cells => new MstUiLocalizeJa(cells[0], cells[1])),
        ];

        /// <summary>
        /// The cast gives null for a table of another type, which then comes out empty.
        /// </summary>
        public T[] GetTable<T>() where T : class => Rows as T[] ?? [];
    }
}
