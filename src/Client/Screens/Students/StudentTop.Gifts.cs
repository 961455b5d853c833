/*
 * Carries a gift from the choice of item to the rewards of a new bond level. ChooseGift fetches
 * the items, ChooseNumber asks how many, and Give posts the gift once the list popup completes.
 * Thank then takes over the new values and starts her animation and voice, GrowBond moves the
 * meter, and ShowNewLevel follows only if the level has risen. Each step starts the next from a
 * callback, so the order lies in these callbacks, and the input stays locked from Thank until
 * GrowBond or Speak frees it.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Ui.Texts;
using Clubroom.Protocol.Rules;

namespace Clubroom.Client.Screens.Students;

/// <summary>A gift: she thanks the player, the bond grows, and a new level brings a line and what it rewards.</summary>
public sealed partial class StudentTopController
{
    private const int LevelUpVoice = 145;

    /// <summary>The kinds of thanks: their voice, and their type in MstVoices.</summary>
    private static readonly (int Voice, int Line) ForGift = (143, 2), ForFavourite = (142, 3), ForCake = (144, 4);

    /// <summary>
    /// The one list model goes through all the steps, because Give needs it at the end to close the
    /// popup that was opened here.
    /// </summary>
    private void ChooseGift() => _Api(new StudentNotebookmstCharaIdBondsItemListGet().Path(Student.MstCharaId), (answer, _) =>
    {
        var list = new StudentGiftPopupLinkerModel { Student = Student, BondsUpItems = answer.BondsUpItems };
        list.OnShowGiftGivePopupAction = item => ChooseNumber(list, item);
        _ViewModel.StudentGiftPopupContent.ActionArgs = list;
    });

    private void ChooseNumber(StudentGiftPopupLinkerModel list, Item item) => _ViewModel.StudentGiftGivePopupContent.ActionArgs = new()
    {
        Student = Student,
        BondsUpItem = item,
        OnCompleteGiftGive = gift =>
        {
            // Null means that no gift was settled on; the list popup stays as it is.
            if (gift is null)
                return;
            // At the last level the player has to confirm first. An answer other than Ok leads
            // back to the number popup for the same item.
            if (BondsLevel.IsLast(Student.BondsLevel))
                _ViewModel.BondsLimitedConfirmPopupContent.ActionArgs = new()
                {
                    OnComplete = state =>
                    {
                        if (state == (int)BondsLimitedConfirmPopupViewModel.PopupState.Ok)
                            Give(list, gift);
                        else
                            ChooseNumber(list, item);
                    },
                };
            else
                Give(list, gift);
        },
    };

    private void Give(StudentGiftPopupLinkerModel list, Item gift)
    {
        // The request hangs on the completion of the list popup, so this must be set before the
        // popup is told to close. The closing action isn't set here; it must be in the model by
        // now.
        list.OnComplete = _ => _Api(new StudentNotebookmstCharaIdBondsPost().Path(Student.MstCharaId).Body(new() { BondsItem = gift }), (answer, _) => Thank(gift, answer));
        list.OnCloseStudentGiftPopupAction!();
    }

    /// <summary>The gift reaches her, she speaks, and the meter follows.</summary>
    private void Thank(Item gift, StudentNotebookmstCharaIdBondsContents answer)
    {
        KpiEvents.Send("item_update", () => new Kpi.ItemUpdate(gift, isConsume: true));
        // The framework doesn't wait for voices and meters.
        _Input.Lock = ToastViewModel.Lock = true;
        // The old level has to be kept before the next line overwrites it: GrowBond and
        // ShowNewLevel compare with it. The callbacks use this local student rather than asking
        // for the current one again.
        var (student, before) = (Student, Student.BondsLevel);
        (student.BondsLevel, student.BondsNum) = (answer.BondsLevel, answer.BondsNum);
        // ShowNews reads these flags, so the marks match the server's answer after the gift.
        var news = _Linker.StudentNotebookmstCharaIdContents;
        (news.IsNewVoiceFlag, news.IsNewStoryFlag, news.IsNewMemoriesFlag) = (answer.IsNewVoiceFlag, answer.IsNewStoryFlag, answer.IsNewMemoriesFlag);

        var isFavourite = GiftRules.IsFavourite(gift, student.MstCharaId);
        var (voice, line) = !isFavourite ? ForGift : (ItemType)gift.ItemType is ItemType.CharaFamiliarity ? ForFavourite : ForCake;
        var kind = isFavourite ? "favorite" : "normal";
        _ViewModel.BondsUpItemThumbnail = new(gift, showCount: false);
        _ViewModel.StudentTopAnimModel = new AnimModel()
            .Add($"praise_animation_{kind}_01", onComplete: () =>
            {
                _ViewModel.CharaStand.FaceId = (Define.Character.FaceType)answer.FaceId;
                _ViewModel.CatchPhraseLabel = LocalizeUtil.GetUILocalizeText($"[@#生徒名簿_おくりもの_{student.MstCharaId}_{line}]");
                // The meter waits for the end of her voice, when her face turns to a smile.
                SpokenLine.Say(student.MstCharaId, voice, sound => _ViewModel.PriseVoiceSound = sound, () =>
                {
                    _ViewModel.CharaStand.FaceId = Define.Character.FaceType.Smile;
                    GrowBond(student, before, answer);
                });
                return AnimModel.States.Play;
            })
            .Add($"praise_animation_{kind}_02");
    }

    private void GrowBond(StudentNotebookData student, int before, StudentNotebookmstCharaIdBondsContents answer)
    {
        void End()
        {
            // Cleared first, so that a later change of the meter doesn't run End a second time.
            _ViewModel.BondsMeter.OnComplete = null;
            // What she has said is longer than her voice: it stays to be read.
            ShowBond();
            _Linker.OnChangeStudent?.Invoke(student);
            ToastViewModel.Lock = false;
            // With a new level the lock stays on for what follows; if she has a line, Speak lifts
            // it when the line is done.
            if (answer.BondsLevel > before)
                ShowNewLevel(student.MstCharaId, before, answer);
            else
                _Input.Lock = false;
        }

        // At the last level the meter has nothing to gain, so the end is reached without waiting
        // for it.
        if (BondsLevel.IsLast(before))
        {
            End();
            return;
        }
        // Set before the value, whose change sets the meter moving. The value is capped at the end
        // of the meter: with a maximum of 100, a BondsNum of 130 fills it to 100.
        _ViewModel.BondsMeter.OnComplete = (_, _) => End();
        _ViewModel.BondsMeter.Value = Math.Min(answer.BondsNum, _ViewModel.BondsMeter.MaxValue);
    }

    /// <summary>She has something to say on reaching a level; the popups follow.</summary>
    private void ShowNewLevel(int student, int before, StudentNotebookmstCharaIdBondsContents answer)
    {
        void ShowPopups() => _ViewModel.BondsUpPopupContent.ActionArgs = new()
        {
            MstCharaId = student,
            BeforeBondsLevel = before,
            AfterBondsLevel = answer.BondsLevel,
            OnComplete = _ =>
            {
                if (answer.ReleaseBondsRewardList.Length > 0)
                    ShowRewards(student, answer.ReleaseBondsRewardList);
            },
        };

        // Only the level reached counts. A gift that lifts her from 3 to 5 brings the line of
        // level 5 and not that of 4. Without a line the popups come at once.
        if (Array.Find(MasterUtil.GetTable<MstCharacterBondSerifs>(), line => line.mstCharacterId == student && line.level == answer.BondsLevel) is { } line)
            Speak(line, ShowPopups);
        else
            ShowPopups();
    }

    private void ShowRewards(int student, Item[] rewards) => _ViewModel.BondsRewardGetPopupContent.ActionArgs = new()
    {
        RewardList = [new() { MstCharaId = student, ReleaseBondsRewardList = rewards }],
        OnComplete = _ => VirtualMoneyInfo.UpdateVirtualMoneyNum(_ => _Linker.UpdateHeaderAction?.Invoke()),
    };

    /// <summary>She comes to the front with a line; it waits for its voice and for the player.</summary>
    private void Speak(MstCharacterBondSerifs line, Action then)
    {
        var text = _ViewModel.BondsUpSerifBoxLabel!.Get<RubyText>()!;
        // Emptied before the entrance, or the line of an earlier call would still stand there
        // until SayLine writes the new one.
        text.Text = "";
        _Linker.ShowHeaderContent?.Invoke(false);
        _ViewModel.BondsUpColours = new(line.mstCharacterId);
        _ViewModel.BondsUpNameLabel = MasterUtil.Get<MstCharacters>(line.mstCharacterId).name ?? "";
        _ViewModel.BondsUpStandChara = new()
        {
            AssetPath = Rpath.StandChara(line.mstCharacterId, Student.MstCostumeId),
            MstCharaId = line.mstCharacterId,
            FaceId = Define.Character.FaceType.Blink,
        };
        _ViewModel.BondsUp_State = ViewState.Normal;
        _ViewModel.BondsUpButton_State = ViewState.Invisible;

        void Continue()
        {
            // Hidden before the exit begins, so that the button can't be pressed again while she
            // leaves. The header and the next step wait for the end of the animation.
            _ViewModel.BondsUpButton_State = ViewState.Invisible;
            _ViewModel.BondsUpAnim = new AnimModel().Add("result_bonds_up_out").OnComplete(() =>
            {
                _ViewModel.BondsUp_State = ViewState.Invisible;
                _Linker.ShowHeaderContent?.Invoke(true);
                then();
            });
        }

        void SayLine() => SpokenLine.Play(line.mstCharacterId, line.serif ?? "", line.voiceId, text, sound => _ViewModel.BondsUpVoice02 = sound, () =>
        {
            // Continue goes on the stack before the button appears, as the button pops it. The
            // button and the header's way back thus do the same.
            _Linker.HeaderBackActionStack.Push(Continue);
            _ViewModel.BondsUpButton = () => _Linker.HeaderBackActionStack.Pop()();
            _ViewModel.BondsUpButton_State = ViewState.Normal;
            _Input.Lock = false;
        });

        // The order is entrance, level-up voice, second animation, the line itself, and only then
        // the button.
        _ViewModel.BondsUpAnim = new AnimModel().Add("result_bonds_up_in_01").OnComplete(() =>
        {
            _ViewModel.BondsUpStandChara.FaceId = (Define.Character.FaceType)line.faceId;
            SpokenLine.Say(line.mstCharacterId, LevelUpVoice, sound => _ViewModel.BondsUpVoice01 = sound, () =>
                _ViewModel.BondsUpAnim = new AnimModel().Add("result_bonds_up_in_02").OnComplete(SayLine));
        });
    }
}
