#include "shell/dialogs/CommonRewardDialog.hpp"

#include "data/TimeFunction.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/util/Utility.hpp"

void CommonRewardDialog::Setting(const std::string& title, const std::string& detail, int subSe, int openVoice) {
    mTitle = title;
    mDetail = detail;
    mSubSe = subSe;
    mOpenVoice = openVoice;
}

void CommonRewardDialog::Setting(const Zephyk::Api::RatingTopInfoResponse& response) {
    const std::string season = Localized(Format("SEASON_NAME_{0:D4}", {response.seasonNameId}));
    const std::string period =
        Localized("ONL_2605", {TimeFunction::GetString(response.beginDate), TimeFunction::GetString(response.endDate)});
    Setting(Localized("ONL_2600"), season + "\n" + period, NO_SOUND, mOpenVoice);
}

void CommonRewardDialog::Setup() {
    Title->SetText(mTitle);
    Detail->SetText(mDetail);
    Detail->alignment = TextAnchor::MiddleCenter;
}

void CommonRewardDialog::BeforeLoad(Callback loadEvent) {
    Setup();
    DialogBase::BeforeLoad(std::move(loadEvent));
}

void CommonRewardDialog::FadeinStart() {
    if (mSubSe != NO_SOUND)
        GeneralRoot::Instance()->PlaySe(mSubSe);
    DialogBase::FadeinStart();
}

void CommonRewardDialog::DoneStart() {
    tapAnimation->GetGameObject().SetActive(true);
    effectParent->SetActive(true);
    GeneralRoot::Instance()->PlaySe(SystemSound::sys_Other_RatingMuch_SeasonStart);
    if (!IsDirectOpen())
        StartCoroutine(CloseWithTapProc());
    DialogBase::DoneStart();
}

/// A tap on an error dialog that lies over it doesn't count.
Routine CommonRewardDialog::CloseWithTapProc() {
    do {
        while (!MayBeClosed())
            co_yield NextFrame;
        co_yield Utility::WaitForTapOrBackKey();
    } while (!MayBeClosed());
    GeneralRoot::Instance()->PlaySe(SystemSound::sys_tap_xs);
    CloseScene(this);
}

void CommonRewardDialog::FadeoutStart() {
    tapAnimation->Play("out");
    effectParent->SetActive(false);
    DialogBase::FadeoutStart();
}
