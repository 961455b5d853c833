using Clubroom.Client.Net;
using Clubroom.Client.Screens.Shop;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Define;
using MasterModel;

namespace Clubroom.Client.Screens.Home;

// What greets the player at home, one popup after the other.
public sealed partial class MypageController
{
    private static List<PaymentDefine.Messages> _PaymentRecoveryMessages = [];

    /// <summary>The steps that are due, by name: a later home can take over what this one had still to show.</summary>
    private Queue<string> BuildPopupQueue()
    {
        var queue = new Queue<string>([nameof(ShowRecoveries), nameof(ShowNotice)]);
        if (_IsShowAdvanceTicketPu())
            queue.Enqueue(nameof(ShowAdvanceTicket));
        while (_Linker.MypageQueue?.TryDequeue(out var carried) == true)
            queue.Enqueue(carried);
        if (_Linker.Response!.ToastInfo.Length > 0)
            queue.Enqueue(nameof(ShowToasts));
        if (_Linker.OpenMypageSettingPopup)
            queue.Enqueue(nameof(OpenSetting));
        return queue;
    }

    private void ShowPopups(Queue<string> queue)
    {
        if (!queue.TryDequeue(out var step))
        {
            Greet();
            return;
        }
        void Next() => ShowPopups(queue);
        switch (step)
        {
            case nameof(ShowRecoveries):
                ShowRecoveries(Next);
                break;
            case nameof(ShowNotice):
                ShowNotice(Next);
                break;
            case nameof(ShowAdvanceTicket):
                ShowAdvanceTicket(Next);
                break;
            case nameof(ShowToasts):
                ShowToasts();
                Next();
                break;
            case nameof(OpenSetting):
                OpenSetting();
                Next();
                break;
        }
    }

    /// <summary>With everything shown, the back key asks whether to quit and the student speaks.</summary>
    private void Greet()
    {
        if (_Linker.IsTutorial)
        {
            _OSEvent.AndroidBackKey.Push(null, nameof(MypageController));
            _ViewModel.TutorialContent.SetTutorialNext();
            return;
        }
        _OSEvent.AndroidBackKey.Push(() => _ViewModel.AndroidApplicationQuitPopup.ActionArgs = new()
        {
            OnShow = Unlock,
            OnComplete = state =>
            {
                Unlock();
                if (state == (int)AndroidApplicationQuitPopupViewModel.PopupState.Ok)
                    Clubroom.Engine.Window.App.Quit();
            },
        }, nameof(MypageController));
        _MypageContentLinker.PlayVoice?.Invoke(true);
        Unlock();
    }

    private void ShowNotice(Action next)
    {
        _Input.Lock = true;
        var isDue = (IsCheckNotice && IsAnotherDay(LocalDataKeys.OpenNoticeTime)) || _Linker.Response!.IsNoticeOpen;
        IsCheckNotice = false;
        if (_Linker.IsTutorial || !isDue)
            next();
        else
            _ViewModel.NoticePopup.ActionArgs = new() { OnShow = Unlock, OnComplete = _ => next() };
        ViewMono.RefreshAll();
    }

    private void ShowAdvanceTicket(Action next)
    {
        _ViewModel.ExternalCampaign.ActionArgs = new()
        {
            CampaignId = Data.ExternalCampaignId,
            ContentLinker = new AdvanceTicketContentLinkerModel { IsForceShow = true, OnComplete = next },
        };
        _LocalData.Save(LocalDataKeys.OpenAdvanceTicketPu, ApiJson.Date(Util.Date.FixedTime));
        IsCheckAdvanceTicketPu = false;
        ViewMono.RefreshAll();
    }

    private void ShowToasts()
    {
        _ViewModel.ToastContent.ActionArgs = new() { Infos = _Linker.Response!.ToastInfo };
        ViewMono.RefreshAll();
    }

    /// <summary>Tells of purchases that were completed late, each kind of news once.</summary>
    private void ShowRecoveries(Action next)
    {
        var news = _PaymentRecoveryMessages.Select(PaymentRecoveryPopupController.TextsOf).OfType<string>().Distinct().ToList();
        _PaymentRecoveryMessages = [];
        SrvnQueue.Start(new(news.Select(text => new SrvnQueue.Action(then =>
        {
            _ViewModel.PaymentRecoveryPopup.ActionArgs = new() { Texts = text, OnShow = Unlock, OnComplete = _ => then() };
            ViewMono.RefreshAll();
        }))), next);
    }

    private bool _IsShowAdvanceTicketPu() =>
        !_Linker.IsTutorial && IsCheckAdvanceTicketPu
        && MasterUtil.GetTable<MstTwitterCampaigns>().Any(c => c.id == Data.ExternalCampaignId && c.type == (int)Campaign.ExternalCampaignType.AdvanceTicket)
        && _LocalData.Load(LocalDataKeys.NotForceOpenAdvanceTicketId, 0) != Data.ExternalCampaignId
        && IsAnotherDay(LocalDataKeys.OpenAdvanceTicketPu);

    private bool IsAnotherDay(LocalDataKeys key) =>
        Util.Date.Read(_LocalData.Load(key, "")).Date != Util.Date.FixedTime.Date;
}
