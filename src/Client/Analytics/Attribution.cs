/*
 * Turns milestones such as a tutorial step, a purchase or a login into named events with text
 * parameters and hands them to the subscribers of one static event. A model carries the event's
 * name and marks the properties to send; the manager finds them by reflection, so a new event
 * needs only a new model. Tutorial steps also go to the game's own analytics through KpiEvents.
 * Working out a prologue step sends that second kind alone and leaves the first to the caller.
 */
using System.Globalization;
using Clubroom.Client.Analytics;
using Define;

namespace Analytics
{
    /// <summary>An event of the attribution service. Marked properties are its parameters.</summary>
    public abstract class AnalyticsEventBaseModel(string eventType)
    {
        public string EventType { get; } = eventType;
    }

    /// <summary>
    /// Number and name both come from the one enum value, so renaming a member of the enum changes
    /// the name that is sent.
    /// </summary>
    public sealed class TutorialProgressEventModel(Define.Analytics.TutorialId id) : AnalyticsEventBaseModel(AFCustomAppEvents.TUTORIAL_PROGRESS_EVENT)
    {
        [AnalyticsPram(AFCustomAppEvents.TUTORIAL_PROGRESS_ID)]
        public int TutorialId => (int)id;

        [AnalyticsPram(AFCustomAppEvents.TUTORIAL_PROGRESS_NAME)]
        public string ProgressName => id.ToString();

        /// <summary>The step that a story of the prologue stands for; its analytics event is sent on the way.</summary>
        public static Define.Analytics.TutorialId GetPrologueProgressType(int storyType, int storyId, bool isSkip = false, bool isFinish = false)
        {
            // Both this check and the switch below throw before anything is sent, so a refused
            // story leaves no trace in the analytics.
            if ((Story.StoryType)storyType is not (Story.StoryType.Main or Story.StoryType.Tutorial))
                throw new ArgumentException("プロローグのみ使用可能です");
            // Story ids run one ahead of the prologue's number: story 3 gives PrologueTwoStart.
            // The latter half of prologue one has an id of its own outside that row.
            var start = storyId switch
            {
                1 => Define.Analytics.TutorialId.PrologueZeroStart,
                2 => Define.Analytics.TutorialId.PrologueOneStart,
                3 => Define.Analytics.TutorialId.PrologueTwoStart,
                4 => Define.Analytics.TutorialId.PrologueThreeStart,
                5 => Define.Analytics.TutorialId.PrologueFourStart,
                6 => Define.Analytics.TutorialId.PrologueFiveStart,
                7 => Define.Analytics.TutorialId.PrologueSixStart,
                90001 => Define.Analytics.TutorialId.PrologueOneLatterHarfStart,
                _ => throw new ArgumentException("プロローグ1 ~ 6までが対象です。"),
            };
            // Relies on the enum placing the skip value right after each start and the finish
            // value right after that. A skip wins if both flags are set: start + 1, not start + 2.
            var id = start + (isSkip ? 1 : isFinish ? 2 : 0);
            // Only the KPI goes out here. A caller that passes the returned id to
            // TutorialSteps.Send would send it a second time; Track adds just the attribution
            // event.
            TutorialSteps.SendKpi(id);
            return id;
        }
    }

    public sealed class PurchaseEventModel(int productId, string productName, string currency, float revenue, int quantity) : AnalyticsEventBaseModel("af_purchase")
    {
        [AnalyticsPram(AFCustomAppEvents.PRODUCT_ID)]
        public int ProductId => productId;

        [AnalyticsPram(AFCustomAppEvents.PRODUCT_NAME)]
        public string ProductName => productName;

        [AnalyticsPram("af_currency")]
        public string Currency => currency;

        [AnalyticsPram("af_revenue")]
        public float Revenue => revenue;

        [AnalyticsPram("af_quantity")]
        public int Quantity => quantity;
    }

    public sealed class TutorialCompletionEventModel(bool isSuccess) : AnalyticsEventBaseModel("af_tutorial_completion")
    {
        [AnalyticsPram("af_success")]
        public bool IsSuccess => isSuccess;
    }

    public sealed class LoginEventModel(int quantity) : AnalyticsEventBaseModel("af_login")
    {
        [AnalyticsPram("af_quantity")]
        public int Quantity => quantity;
    }

    /// <summary>
    /// One constant serves as both the event's name and the name of its only parameter.
    /// </summary>
    public sealed class CustomTestEventModel(string contentType) : AnalyticsEventBaseModel(AFCustomAppEvents.CUSTOM_CONTENT_TYPE)
    {
        [AnalyticsPram(AFCustomAppEvents.CUSTOM_CONTENT_TYPE)]
        public string CustomContentType => contentType;
    }

    /// <summary>Names that are this game's own; all others are the service's.</summary>
    public static class AFCustomAppEvents
    {
        public const string TUTORIAL_PROGRESS_EVENT = "af_tutorial_progress_event";
        public const string TUTORIAL_PROGRESS_ID = "af_tutorial_progress_id";
        public const string TUTORIAL_PROGRESS_NAME = "af_tutorial_progress_name";
        public const string PRODUCT_ID = "af_product_id";
        public const string PRODUCT_NAME = "af_product_name";
        public const string CUSTOM_CONTENT_TYPE = "test";
    }
}

namespace RvAppBase
{
    /// <summary>Names the parameter under which a property is sent.</summary>
    [AttributeUsage(AttributeTargets.Property)]
    public sealed class AnalyticsPramAttribute(string eventParam) : Attribute
    {
        public string EventParam { get; } = eventParam;
    }

    /// <summary>Reports milestones to the service that knows which campaign a player came by; a desktop has none, so they go to whoever subscribes.</summary>
    public static class AnalyticsManager
    {
        /// <summary>
        /// Handlers run one after another on the caller's thread and share the same dictionary.
        /// Without a subscriber the event is dropped, not kept for later.
        /// </summary>
        public static event Action<string, IReadOnlyDictionary<string, string>>? EventSent;

        public static void TrackEvent(Analytics.AnalyticsEventBaseModel model)
        {
            var parameters = new Dictionary<string, string>();
            // The runtime type is asked, so the properties of the derived model are found although
            // the parameter is of the base type. EventType is among them but carries no mark, so
            // it does not become a parameter.
            foreach (var property in model.GetType().GetProperties())
            {
                // The invariant culture keeps a revenue of 1.5 as "1.5" where the device's
                // language would write "1,5". A null value is sent as empty text, and of two
                // properties with the same parameter name the later one read wins.
                if (property.GetCustomAttributes(typeof(AnalyticsPramAttribute), false) is [AnalyticsPramAttribute parameter])
                    parameters[parameter.EventParam] = Convert.ToString(property.GetValue(model), CultureInfo.InvariantCulture) ?? "";
            }
            EventSent?.Invoke(model.EventType, parameters);
        }
    }
}

namespace Clubroom.Client.Analytics
{
    /// <summary>Reports the steps of the tutorial.</summary>
    public static class TutorialSteps
    {
        public static void Send(Define.Analytics.TutorialId id)
        {
            // An exception from a subscriber leaves Track and keeps the KPI from being sent; the
            // other way round, KpiEvents catches and logs its own failures.
            Track(id);
            SendKpi(id);
        }

        /// <summary>
        /// The global prefix is needed because plain Analytics would mean Clubroom.Client.Analytics
        /// inside this namespace.
        /// </summary>
        public static void Track(Define.Analytics.TutorialId id) => AnalyticsManager.TrackEvent(new global::Analytics.TutorialProgressEventModel(id));

        public static void SendKpi(Define.Analytics.TutorialId id) =>
            KpiEvents.Send("tutorial", () => new Kpi.Tutorial { action_type = (int)id });
    }

    /// <summary>The events that no screen raises: by them, whoever connects the service sees that it hears the game.</summary>
    public static class AttributionTrial
    {
        public static void SendTutorialCompletion() => AnalyticsManager.TrackEvent(new global::Analytics.TutorialCompletionEventModel(isSuccess: true));

        public static void SendLogin() => AnalyticsManager.TrackEvent(new global::Analytics.LoginEventModel(quantity: 1));

        public static void SendCustomTest() => AnalyticsManager.TrackEvent(new global::Analytics.CustomTestEventModel("debug_boot"));
    }
}
