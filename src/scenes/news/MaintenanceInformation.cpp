#include "scenes/news/MaintenanceInformation.hpp"

#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/PeriodText.hpp"
#include "engine/text/ParseNumber.hpp"
#include "scenes/news/InformationDetail.hpp"
#include "scenes/startup/LocalizeLoad.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/OpenScenes.hpp"

namespace {

std::int32_t ExplanationId() {
    return TryParseNumber<std::int32_t>(Player().maintenance.infomationPath).value_or(0);
}

}

void MaintenanceInformation::SetUpScene() {
    SceneBase::SetUpScene();
    GeneralRoot::Instance()->GetAndroidBackButton()->SetDialogCloseAction(
        Bound(this, [this] { OnRetryeButtonPressed(); }));
}

Routine MaintenanceInformation::Load() {
    constexpr std::int64_t UNKNOWN = -1;
    const Mirror::MaintenanceData& notice = Player().maintenance;
    const bool isPlanned = notice.maintenanceMode == 0;
    title->UpdateLocalize(isPlanned ? "TIT_0201" : "TIT_0202");
    titleInfo->UpdateLocalize(isPlanned ? "TIT_0203" : "TIT_0204");
    dayTitle->UpdateLocalize(isPlanned ? "TIT_0205" : "TIT_0206");
    const std::string begin = TimeFunction::GetString(notice.beginDate);
    dayPeriod->SetText(notice.endDate == UNKNOWN ? Localized("TIT_0207", {begin})
                                                 : PeriodText(begin, TimeFunction::GetString(notice.endDate)));
    co_yield InformationFunction::UpdateProc();
    infoButton->GetGameObject().SetActive(InformationFunction::Find(ExplanationId()) != nullptr);
}

void MaintenanceInformation::OnNoticeButtonPressed() {
    StartCoroutine(InformationDetail::ShowProc(ExplanationId(), {}));
}

void MaintenanceInformation::OnRetryeButtonPressed() {
    TapTo(LocalizeLoad::TAG);
}
