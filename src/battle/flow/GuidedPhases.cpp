#include "battle/flow/GuidedPhases.hpp"

#include "battle/hud/GuideViewManager.hpp"
#include "battle/team/GuidedHits.hpp"
#include "battle/team/TeamManager.hpp"
#include "engine/Application.hpp"
#include "engine/core/Objects.hpp"

#include <algorithm>

BattleLesson BattleLessons::Of(const BattleSetting& setting) {
    const auto written = Asset<BattleLessons>::Load("battle/lessons");
    if (setting.spec.modeParam == BattleSetting::NewUserTutorial_1)
        return written->first;
    if (setting.spec.modeParam == BattleSetting::NewUserTutorial_2)
        return written->second;
    const auto found = std::ranges::find(written->lessons, setting.spec.storyId, &BattleLesson::storyId);
    if (found == written->lessons.end())
        throw std::runtime_error("there is no lesson " + std::to_string(setting.spec.storyId));
    return *found;
}

void Flow_StandbyBegin_Guided::OnStart(BattleManager& mgr) {
    using enum GuidedHits::Outcome;
    const std::int32_t turn = mgr.currentTurn + 1;
    if (turn == 1 && ownLibraries[0].empty())
        Begin(mgr);
    if (auto* const hits = mgr.playerTeam->GetGameObject().Get<GuidedHits>())
        hits->outcome = turn == lesson.dodgedTurn                                ? Dodged
                        : lesson.criticalTurn > 0 && turn >= lesson.criticalTurn ? Critical
                                                                                 : Plain;
    if (lesson.guidedTurns > 0 && turn > lesson.guidedTurns)
        End(mgr);
    Flow_StandbyBegin::OnStart(mgr);
}

void Flow_StandbyBegin_Guided::Begin(const BattleManager& mgr) {
    for (const bool isPlayer : {true, false}) {
        VariableTeamStatus& team = mgr.GetTeam(isPlayer).status->variableTeamStatus;
        ownLibraries[isPlayer] = std::exchange(team.cosmoLibrary, {});
        for (const char letter : isPlayer ? lesson.playerCosmos : lesson.enemyCosmos)
            team.cosmoLibrary.push_back(CosmoType(letter - 'A'));
        team.cosmoLibraryNextIndex = -1;
        team.nextCosmoSelectingMethod = VariableTeamStatus::NextCosmoSelectingMethod::Sequentially;
        mgr.GetTeam(isPlayer).GetGameObject().Add<GuidedHits>();
    }
}

void Flow_StandbyBegin_Guided::End(const BattleManager& mgr) {
    for (const bool isPlayer : {true, false}) {
        if (ownLibraries[isPlayer].empty())
            continue; // it has ended
        VariableTeamStatus& team = mgr.GetTeam(isPlayer).status->variableTeamStatus;
        team.cosmoLibrary = std::exchange(ownLibraries[isPlayer], {});
        team.nextCosmoSelectingMethod = VariableTeamStatus::NextCosmoSelectingMethod::AtRandom;
        Application::Current().GetObjects().Destroy(*mgr.GetTeam(isPlayer).GetGameObject().Get<GuidedHits>());
    }
}

Routine Flow_CommandPhase_Guided::OnUpdate(Ref<BattleManager> mgr) {
    const auto turn = std::size_t(mgr->currentTurn);
    if (turn >= 1 && turn <= texts.size() && GuideViewManager::IsExist()) {
        // He may read in peace.
        mgr->SetPause(true, PauseBattle);
        const Finally resume([mgr] {
            if (mgr)
                mgr->SetPause(false, PauseBattle);
        });
        co_yield GuideViewManager::Instance()->Tell(texts[turn - 1]);
    }
    co_yield Flow_CommandPhase::OnUpdate(mgr);
}
