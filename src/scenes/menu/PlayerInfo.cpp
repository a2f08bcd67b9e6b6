#include "scenes/menu/PlayerInfo.hpp"

#include "data/UserDataRoot.hpp"
#include "data/master/CommonGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/NumberedText.hpp"
#include "engine/Application.hpp"
#include "engine/core/AnswerOf.hpp"
#include "engine/loading/Scenes.hpp"
#include "protocol/messages/shop/HomeMessages.hpp"
#include "protocol/messages/social/ProfileMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/MissionManager.hpp"
#include "requests/OnlineFunction.hpp"
#include "rules/characters/NvCharacterTempData.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/NameInputDialog.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/util/Utility.hpp"

using namespace Zephyk::Api;

namespace {

/// The experience at which a level begins.
std::int64_t ExperienceOf(std::int32_t level) {
    const auto row = sparking_point_master::GetData(level - 2);
    return row ? row->need_sparking_point : 0;
}

Question AskForName(CallbackOf<std::string> answer) {
    return Question::In<NameInputDialog>([answer](NameInputDialog& dialog) {
        constexpr int LONGEST = 10;
        dialog.SetupInputText("", Player().common.name, LONGEST);
        dialog.SetupTopMessage("USS_0100");
        dialog.SetupBottomMessage("USS_0101");
        dialog.SetupDecideButton("CMN_0133", answer);
        dialog.SetupCancelButton("CMN_0107");
    });
}

}

/// Without an answer the screen shows what is known.
Routine PlayerInfo::Load() {
    SetBack();
    Leader->Setting(NvCharacterTempData::Leader(), true);
    PlayerNameText->SetText(Player().common.name);
    PlayerIdText->SetText(Saves().userData.PlayerId());
    SetupStatus({});
    SetupLv();
    ShowChoices();
    co_yield ClientRequest::GetPlayerStatus(
        Bound(this, [this](const GetPlayerStatusResponse& status) { SetupStatus(status); }));
}

void PlayerInfo::SetupStatus(const GetPlayerStatusResponse& status) {
    const auto show = [](TextExpansion& text, std::int64_t number) { text.SetText(Utility::NumberText(number)); };
    show(*LoginText, status.totalLoginCount);
    show(*UnitText, std::int64_t(Player().unit.unitInfo.size()));
    show(*EpisodeClearText, status.totalClearStories);
    show(*BattleCountText, status.rateBattlePlayCount);
    show(*WinCountText, status.rateBattleWinCount);
    show(*RatePointText, status.maxRatingPoint);
    BattleRankText->SetText(OnlineFunction::GetRankName(status.maxBattleRank));
}

void PlayerInfo::SetupLv() {
    const MissionManager& missions = *MissionManager::Instance();
    const std::int32_t level = missions.UserLevel(), highest = sparking_point_master::GetMaxUserRank();
    CurrentLv->SetText(std::to_string(level));
    MaxLv->SetText("/" + std::to_string(highest));
    if (level >= highest) {
        CurrentExp->SetText("");
        NextExp->SetText("-");
        return Gage->SetGageValue(1);
    }
    const std::int64_t start = ExperienceOf(level), have = Player().common.totalUserExp - start,
                       need = ExperienceOf(level + 1) - start;
    CurrentExp->SetText(Utility::NumberText(have) + "/");
    NextExp->SetText(Utility::NumberText(need));
    Gage->SetGageValue(have < 1 ? 0 : float(have) / float(need));
}

void PlayerInfo::ShowChoices() {
    AssistPhrase->SetText(NumberedText("ASP_{0:D4}", Player().common.assistPhraseId));
    Honor->SetHonor(Player().common.honorId);
}

void PlayerInfo::OnAssist() {
    OpenDialog("AssistPhrase");
}

void PlayerInfo::OnHonor() {
    OpenDialog("Honor");
}

/// What he has chosen on a screen over this one stands here as soon as he sees it again.
void PlayerInfo::SceneActive(bool isActive, bool isAdditube) {
    if (isActive && isAdditube)
        ShowChoices();
    SceneBase::SceneActive(isActive, isAdditube);
}

void PlayerInfo::OnIdCopy() {
    Utility::CopyBuffer(Saves().userData.PlayerId());
}

void PlayerInfo::OnNameInput() {
    Act(NameInputProc());
}

/// Asks again while the server doesn't like the name.
Routine PlayerInfo::NameInputProc() {
    for (bool isRefused = true; isRefused;) {
        AnswerOf<std::string> name;
        co_yield AskForName(name.Hand());
        if (!name || name->empty())
            co_return;
        Answer refused;
        const auto mustTell = [refuse = refused.Hand()](const UpdateUserNameResponse& refusal) {
            refuse();
            return TellPlayerIf(std::ranges::count(NameInputDialog::INPUT_ERROR_CODE_LIST, refusal.resultStatus) == 0);
        };
        {
            const InputHold hold;
            co_yield ClientRequest::UpdateUserName({.playerName = String10(*name)}, {}, Free(mustTell));
        }
        PlayerNameText->SetText(Player().common.name);
        isRefused = refused.HasCome();
        if (isRefused)
            co_yield Question::Notice(Localized("USS_0200"));
    }
}
