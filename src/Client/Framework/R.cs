/*
 * Keeps two tables of names: tags for scene objects, and an id for each listed scene holding its
 * name, its path and whether it comes with the program. A layout's hierarchy attribute is parsed
 * into a tag by the member's spelling. SceneId reads the scene fields through reflection at its
 * first lookup and indexes them by their name strings, so a field added here is found without
 * being registered elsewhere.
 */
namespace RvAppBase;

/// <summary>The names that scenes and their objects are found by.</summary>
public static class R
{
    /// <summary>Tags of objects that others look for anywhere in the scene.</summary>
    public enum Hierarchies
    {
        /// <summary>
        /// The value of a Hierarchies field that nothing has set.
        /// </summary>
        None = 0,
        ApiError = 1,
        ApiLoading = 2,
        ItemDetailPopup = 3,
        CardDetailPopup = 4,
        Header = 5,
        SortFilterPopup = 6,
        RecoveryPopup = 7,
        GlobalMenuContent = 8,
        CharaGetMotion = 9,
        Background = 10,
        ItemLimitOverPopup = 11,
        TakeTextureContent = 12,
        Adv = 13,
        Tutorial = 14,
        HowToGetPopup = 15,
        AchievementDetailPopup = 16,
        SettingPopupContent = 17,
        HelpPopup = 18,
        NotesShopPopupContent = 19,
        EventExpired = 20,
        InheritContent = 21,
        ToastContent = 22,
        NotesPossessionContent = 23,
        DateExpired = 24,
        SupportContent = 25,
        InquiryConfirmPopup = 26,
        GameHelpPopup = 27,
        /// <summary>
        /// The numbers are written out and leave gaps (28, 42 to 100, 103 to 999), so a new member
        /// doesn't shift the others. Renaming one breaks layouts that spell it, since Enum.Parse
        /// matches the exact case.
        /// </summary>
        NotesLimitOverPopup = 29,
        CampaignPopup = 30,
        SpNotReleasePopup = 31,
        UnUsedPaidNotesPurchaseHistoryPopup = 32,
        EventLessonStoryMotion = 33,
        ChangeDayPopup = 34,
        PreparationPopup = 35,
        BanUserPopup = 36,
        IntroductionCardDetailPopup = 37,
        PresentPopup = 38,
        ItemDetailDirector = 39,
        SimplePopup = 40,
        NoBrowserPopup = 41,
        TitleBack = 101,
        ApplicationQuit = 102,
        GUICanvas = 1000,
        BackgroundCanvas = 1001,
    }

    /// <summary>
    /// Every static field here, private ones too, is cast to SceneId and keyed by its name. A field
    /// of another type or a second use of a name makes the lookup throw.
    /// </summary>
    public static class Scenes
    {
        public static readonly SceneId Adv = Bundled("adv");
        public static readonly SceneId AdvSupport = Bundled("adv_support");
        public static readonly SceneId ApiError = BuiltIn("ApiError", "api_error");
        public static readonly SceneId Boot = BuiltIn("Boot", "boot");
        public static readonly SceneId Concert = Bundled("concert");
        public static readonly SceneId CutinDebug = Bundled("cutin_debug");
        public static readonly SceneId Debug = Bundled("debug");
        public static readonly SceneId DebugBoot = Bundled("debug_boot");
        public static readonly SceneId FaceMotionTest = Bundled("face_motion_test");
        public static readonly SceneId FreeMyBoard = Bundled("free_my_board");
        /// <summary>
        /// Shares its folder with the next scene; the two still differ, because ids are compared by
        /// name alone.
        /// </summary>
        public static readonly SceneId Engine = BuiltIn("Gallery", "engine");
        public static readonly SceneId Gallery = BuiltIn("Gallery", "gallery");
        public static readonly SceneId GachaMotion = Bundled("gacha_motion");
        public static readonly SceneId LoadingSample = Bundled("_loading_sample");
        public static readonly SceneId LoginBonus = Bundled("login_bonus");
        public static readonly SceneId Main = Bundled("main");
        public static readonly SceneId Maintenance = BuiltIn("Maintenance", "maintenance");
        public static readonly SceneId MusicDebug = Bundled("music_debug");
        public static readonly SceneId OpeningMovie = BuiltIn("OpeningMovie", "opening_movie");
        public static readonly SceneId PaymentTest = Bundled("payment_test");
        public static readonly SceneId Practice = Bundled("practice");
        public static readonly SceneId SoundTest = Bundled("sound_test");
        public static readonly SceneId SpineCheckTest = Bundled("spine_check_test");
        public static readonly SceneId Title = BuiltIn("Title", "title");
        public static readonly SceneId VersionUpdate = BuiltIn("VersionUpdate", "version_update");

        /// <summary>Stands between any two scenes.</summary>
        internal static readonly SceneId Empty = new("empty", "", true);

        /// <summary>A scene that the server delivers. One whose name begins with "_" needs no entry here.</summary>
        public static SceneId Bundled(string name) => new(name, $"Assets/App/BuildScenes/{name}.zeph", false);

        /// <summary>
        /// The folder is given apart from the name: "Gallery" and "engine" give
        /// "Assets/App/Scenes/Gallery/engine.zeph". The start of the path must stay equal to
        /// SceneId.BuiltInFolder, by which SceneId.All picks out the built-in scenes.
        /// </summary>
        private static SceneId BuiltIn(string folder, string name) => new(name, $"Assets/App/Scenes/{folder}/{name}.zeph", true);
    }
}
