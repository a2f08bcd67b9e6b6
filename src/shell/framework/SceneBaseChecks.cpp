#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/text/ParseNumber.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/NetworkConfig.hpp"
#include "requests/RequestError.hpp"
#include "requests/TimeOutItems.hpp"
#include "rules/story/StoryFunction.hpp"
#include "shell/chrome/Footer.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UILoading.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/framework/SceneRoot.hpp"

// What is checked each time the player enters a menu, so that none shows old data, or goes on into the next game day.

bool SceneBase::IsChecked() const {
    const bool isMenu = sceneType == SceneType::Menu || sceneType == SceneType::Home;
    const bool isQuestion = sceneType == SceneType::Dialog && sceneTag != CommonDialog::ERROR_TAG;
    return isCheckReturnTitle && (isMenu || isQuestion || isForceCommonCheck);
}

Routine SceneBase::CommonLoadProc() {
    const bool isError = sceneTag == CommonDialog::ERROR_TAG; // without a server it would wait for itself
    if (sceneType != SceneType::Battle && sceneType != SceneType::Loading && !isError)
        co_yield SceneRoot::Instance()->CompleteMiissionCheckProc(false);
    if (IsChecked()) {
        const Ref<ClientRequest> requests = ClientRequest::Instance();
        if (Saves().userData.IsCreateUser() && requests->UserId() != 0)
            requests->StartCheckVersion();
        while (requests->IsCheckingVersion())
            co_yield NextFrame;
        co_yield VersionCheckProc();
        co_yield LoginCheckProc();
        co_yield TimeOutItems::SetData();
        GeneralRoot::Instance()->UIFooter()->CheckMenuBadge();
    }
    co_yield AddSubScenes();
}

Routine SceneBase::VersionCheckProc() {
    co_yield AppVersionCheck();
    if (Player().version.IsDataUpdateRequired())
        co_yield TitleBackProc("GEN_1103");
}

/// Nothing but the store leads on, so the question comes again.
Routine SceneBase::AppVersionCheck() {
    const auto isTooOld = [] {
        const Mirror::VersionData& wanted = Player().version;
        const std::string& app = NetworkConfig::Instance()->appVersion;
        const std::size_t point = app.find('.');
        const std::pair installed{ParseNumber<int>(app.substr(0, point)),
                                  ParseNumber<int>(app.substr(point + 1, app.find('.', point + 1) - point - 1))};
        return installed < std::pair{wanted.romRequireMajorVersion, wanted.romRequireMinorVersion};
    };
    while (isTooOld())
        co_yield Question::In(AskForUpdate, CommonDialog::ERROR_TAG);
}

Routine SceneBase::LoginCheckProc() {
    if (IsLoginCheck(Player().login.LastResponseReceiveTime()))
        co_yield TitleBackProc("GEN_1100");
    co_yield NextFrame;
}

/// The scene isn't shown any more.
Routine SceneBase::TitleBackProc(std::string messageId) {
    ForceAnimationDisable();
    co_yield Question::Error(Localized(messageId));
    StopAllCoroutines(); // this one too, once it yields
    SceneRoot::Instance()->ForceTitleBack();
    co_yield NextFrame;
}

bool SceneBase::IsLoginCheck(std::int64_t responseTimeStamp) {
    const SceneRoot& root = *SceneRoot::Instance();
    const Ref<SceneBase> current = root.CurrentScene();
    if (current && current->sceneType != SceneType::Home) {
        const bool isAsked = current->SceneTag() == CommonDialog::TAG;
        const Ref<SceneBase> front = root.FrontScreen();
        if ((front && front->isNewDayIgnored) || (!isAsked && StoryFunction::ShouldResumeBattle()))
            return false; // the player would never see how his battle ended, or who came
    }
    const std::int64_t lastCheck = Player().login.LastLoginCheckTime();
    if (responseTimeStamp == 0 || lastCheck == 0 || lastCheck >= responseTimeStamp)
        return false;
    // A game day is a day that begins some hours late.
    const auto dayOf = [](std::int64_t time) {
        const DateTime shifted = TimeFunction::ReflectShiftTime(TimeFunction::FromUnixTime(time));
        return (shifted.ticks - TimeFunction::GetNewDayHour(false, false) * TimeSpan::HOUR) / TimeSpan::DAY;
    };
    return dayOf(lastCheck) < dayOf(responseTimeStamp);
}

/// They come with the screen, and go with it.
Routine SceneBase::AddSubScenes() {
    const bool isLong = subScenes.size() > 1;
    const Ref<UILoading> overlay = GeneralRoot::Instance()->GetUILoading();
    if (isLong)
        overlay->Active(false);
    const Finally ended([isLong, overlay] {
        if (isLong && overlay)
            overlay->Disable();
    });
    std::vector<Answer> loaded(subScenes.size());
    for (std::size_t i = 0; i < subScenes.size(); i++)
        SceneRoot::Instance()->AddTemporaryPoolScene(subScenes[i], loaded[i].Hand());
    for (const Answer& one : loaded)
        co_yield one;
}
