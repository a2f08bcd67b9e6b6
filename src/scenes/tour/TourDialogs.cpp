#include "scenes/tour/TourDialogs.hpp"

#include "data/ItemParameter.hpp"
#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/account/LoginBonusMessages.hpp"
#include "protocol/messages/shop/HomeMessages.hpp"
#include "scenes/account/TermsDialogs.hpp"
#include "scenes/battle/BattleResultChallengeComplete.hpp"
#include "scenes/characters/RankUpStatusUpDetailDialog.hpp"
#include "scenes/home/SpecialLoginBonus.hpp"
#include "scenes/rewards/DialogItemAcquisitionDialog.hpp"
#include "scenes/rewards/GachaCharaMedalDialog.hpp"
#include "scenes/story/StorySkipTicketDialog.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/dialogs/CommonPopupBannerDialog.hpp"
#include "shell/dialogs/CommonRewardDialog.hpp"
#include "shell/dialogs/CommonTextDialog.hpp"
#include "shell/dialogs/NameInputDialog.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/web/WebViewPopup.hpp"

Callback TourDialogs::Answered(const std::string& textId) {
    return Bound(this, [this, textId] { Say(textId); });
}

void TourDialogs::OnNotice() {
    OpenDialog<CommonDialog>([ok = Answered("TOU_0160")](CommonDialog& dialog) {
        dialog.SetupNotice(Localized("TOU_0140"), Localized("TOU_0150"), ok);
    });
}

void TourDialogs::OnQuestion() {
    OpenDialog<CommonDialog>([yes = Answered("TOU_0161"), no = Answered("TOU_0162")](CommonDialog& dialog) {
        dialog.SetupYesNo(Localized("TOU_0005"), yes, no);
    });
}

void TourDialogs::OnWarning() {
    OpenDialog<CommonDialog>([yes = Answered("TOU_0161"), no = Answered("TOU_0162")](CommonDialog& dialog) {
        dialog.SetWarining();
        dialog.Setting("TOU_0142", "TOU_0152");
        dialog.SetupLeftButton(no);
        dialog.SetupCenterButton();
        dialog.SetupRightButton(yes);
    });
}

void TourDialogs::OnOverMenu() {
    OpenDialog<CommonTextDialog>([](CommonTextDialog& dialog) {
        dialog.isInDialog = true;
        dialog.Setting("TOU_0143", "TOU_0153");
    });
}

void TourDialogs::OnError() {
    const auto fill = [](CommonDialog& dialog) { dialog.SetupNotice(Localized("TOU_0144"), Localized("TOU_0154")); };
    OpenDialog<CommonDialog>(fill, {}, CommonDialog::ERROR_TAG);
}

void TourDialogs::OnText() {
    OpenDialog<CommonTextDialog>([](CommonTextDialog& dialog) { dialog.Setting("TOU_0145", "TOU_0155"); });
}

void TourDialogs::OnLongText() {
    OpenDialog<CommonTextScrollDialog>([](CommonTextScrollDialog& dialog) { dialog.Setting("OTH_0203", "OTH_0600"); });
}

void TourDialogs::OnReward() {
    OpenDialog<CommonRewardDialog>([](CommonRewardDialog& dialog) {
        constexpr std::int64_t FOUR_WEEKS = std::int64_t{28} * 24 * 60 * 60 * 1000;
        Zephyk::Api::RatingTopInfoResponse season;
        season.seasonNameId = 1;
        season.beginDate = TimeFunction::NowUnixTime();
        season.endDate = season.beginDate + FOUR_WEEKS;
        dialog.Setting(season);
    });
}

void TourDialogs::OnBanner() {
    OpenDialog<CommonPopupBannerDialog>([](CommonPopupBannerDialog& dialog) { dialog.Setting("dewdrops"); });
}

void TourDialogs::OnBroken() {
    OpenDialog<ErrorDialog>([ok = Answered("TOU_0160")](ErrorDialog& dialog) {
        dialog.Setting("TOU_0144", "TOU_0154");
        dialog.SetButtonEvent(ok);
    });
}

void TourDialogs::OnName() {
    OpenDialog<TourNameDialog>(Bound(this, [this](TourNameDialog& dialog) {
        dialog.Setting("TOU_0148", "TOU_0158");
        const auto name = std::make_shared<std::string>();
        dialog.name->Setup("", Free([name](const std::string& written) { *name = written; }));
        const Callback fillIn = Bound(&dialog, [&dialog] { dialog.name->inputField->SetText("Zephyr"); });
        dialog.random->Setup(Localized("TOU_0159"), fillIn, false);
        dialog.SetButtonEvent(Bound(this, [this, name] { Say("TOU_0163", {*name}); }));
    }));
}

void TourDialogs::OnPlayerName() {
    const CallbackOf<std::string> said = Bound(this, [this](const std::string& name) { Say("TOU_0163", {name}); });
    OpenDialog<NameInputDialog>([said](NameInputDialog& dialog) {
        constexpr int LONGEST = 10;
        dialog.SetupInputText("", "Zephyr", LONGEST);
        dialog.SetupTopMessage("USS_0100");
        dialog.SetupBottomMessage("USS_0101");
        dialog.SetupCancelButton("CMN_0107");
        dialog.SetupDecideButton("CMN_0133", said);
    });
}

void TourDialogs::OnInput() {
    OpenDialog<InputFieldDialog>(Bound(this, [this](InputFieldDialog& dialog) {
        dialog.Setup(Localized("TOU_0227"), Localized("TOU_0158"));
        dialog.inputField->Setup("Zephyr", {});
        dialog.rightButton->Setup(Localized("CMN_0102"), Answered("TOU_0160"), true);
    }));
}

void TourDialogs::OnSort() {
    OpenDialog<SortPopup>(Bound(this, [this](SortPopup& popup) {
        std::vector<SortItemParam> keys;
        for (int id = 704; id <= 712; id++)
            keys.push_back({id, Format("CMN_{0:D4}", {id})});
        popup.Setting(sortId, sortingType, keys, Bound(this, [this](int id, SortingType type) {
                          sortId = id;
                          sortingType = type;
                          Say(Format("CMN_{0:D4}", {id}));
                      }));
    }));
}

void TourDialogs::OnChoice() {
    OpenDialog<SubSelectDialog>([](SubSelectDialog& dialog) {
        dialog.Setting("TIT_0901", "TIT_0900");
        dialog.SetupButtonText("CMN_0536", "CMN_0537");
    });
}

void TourDialogs::OnMessage() {
    OpenDialog<NoticeMessageDialog>([](NoticeMessageDialog& dialog) {
        Zephyk::Api::GetPersonalMessageResponse message;
        message.receiveDate = TimeFunction::NowUnixTime();
        message.messageText = Localized("TOU_0155");
        dialog.Setting(message);
    });
}

void TourDialogs::OnSpend() {
    OpenDialog<ItemConfirmationDialog>([yes = Answered("TOU_0161")](ItemConfirmationDialog& dialog) {
        const auto closeWith = [&dialog](const Callback& answer) {
            return Bound(&dialog, [&dialog, answer] {
                dialog.Close();
                answer();
            });
        };
        dialog.Setup(Localized("TOU_0142"), Localized("TOU_0005"), {Localized("CMN_0705"), "12"},
                     {Localized("CMN_0704"), "7"}, true, closeWith(yes), closeWith({}));
    });
}

void TourDialogs::OnTicket() {
    OpenDialog<StorySkipTicketDialog>([](StorySkipTicketDialog& dialog) { dialog.Setting(12, 1); });
}

void TourDialogs::OnChallenge() {
    OpenDialog<BattleResultChallengeComplete>(
        [](BattleResultChallengeComplete& dialog) { dialog.Setting({master::ItemCategory::STONE, 0, 5}, false); });
}

void TourDialogs::OnRank() {
    constexpr std::int32_t AKI = 1;
    OpenDialog<RankUpStatusUpDetailDialog>([](RankUpStatusUpDetailDialog& dialog) { dialog.Setting(AKI, 4, 3); });
}

/// On the third of seven days.
void TourDialogs::OnLoginBonus() {
    OpenDialog<SpecialLoginBonus>([](SpecialLoginBonus& scene) {
        constexpr std::int16_t NOT_YET = 0, TODAY = 1, EARLIER = 2;
        std::vector<Zephyk::Api::FirstLoginBonusItem> days;
        for (const std::int16_t state : {EARLIER, EARLIER, TODAY, NOT_YET, NOT_YET, NOT_YET, NOT_YET})
            days.push_back({state, {.item = {master::ItemCategory::STONE, 0, 5}}});
        scene.SetBeginner(days);
    });
}

void TourDialogs::OnMedals() {
    constexpr std::int32_t AKI = 1, MEDAL = 1;
    OpenDialog<GachaCharaMedalDialog>([](GachaCharaMedalDialog& dialog) {
        dialog.Setup({{master::ItemCategory::SHARD, AKI, master::ItemCategory::EXCHANGE, MEDAL, 10}});
    });
}

void TourDialogs::OnReplaced() {
    constexpr const char* TAG = ItemParameter::TAG_MISSION_REWARD;
    constexpr std::int32_t MATERIAL = 1;
    Zephyk::Api::RewardResult reward{.item = {master::ItemCategory::GENERIC_MATERIAL, MATERIAL, 3}};
    reward.itemInsList.push_back({.itemType = master::ItemCategory::ZENY, .itemVar = 600});
    const Ref<ItemParameter> gains = UserDataRoot::Instance()->itemParameter;
    gains->UpdateItemInsList(TAG, reward);
    OpenDialog<DialogItemAcquisitionDialog>([](DialogItemAcquisitionDialog& dialog) { dialog.Setting(TAG); },
                                            Free([gains] { gains->ResetItemInsList(TAG); }));
}

void TourDialogs::OnPage() {
    WebViewPopup::OpenCopyright();
}

void TourDialogs::OnData() {
    Act(DataRequestDialog::Open(Bound(this, [this](bool isAgreed) { Say(isAgreed ? "TOU_0161" : "TOU_0162"); })));
}
