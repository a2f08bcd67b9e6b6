#include "scenes/tour/TourDialogs.hpp"

#include "assets/LanguageMasterData.hpp"
#include "data/MasterDataManager.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/dialogs/CommonPopupBannerDialog.hpp"
#include "shell/dialogs/CommonRewardDialog.hpp"
#include "shell/dialogs/CommonTextDialog.hpp"
#include "shell/dialogs/OpenDialog.hpp"
#include "shell/platform/TimeFunction.hpp"

namespace {

std::string Localized(const std::string& id) {
    return LanguageMasterData::GetLocalizeText(id);
}

}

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
        dialog.SetupCenterButton({});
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
    const auto fill = [](CommonDialog& dialog) {
        dialog.SetupNotice(Localized("TOU_0144"), Localized("TOU_0154"), {});
    };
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
    OpenDialog<CommonPopupBannerDialog>(
        [](CommonPopupBannerDialog& dialog) { dialog.Setting(MasterDataManager::CommonSetting("login_pop_up")); });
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
