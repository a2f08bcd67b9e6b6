// A skill is shown, and nobody fights.

#include "battle/BattleManager.hpp"
#include "battle/action/CharacterSoundPlayer.hpp"
#include "battle/flow/OpeningPhases.hpp"
#include "battle/flow/Touched.hpp"
#include "battle/team/TeamManager.hpp"

namespace {

/// Where several are asked for it is the first.
CosmoType GetSkill(std::int32_t modeParam) {
    return modeParam == BattleSetting::ChargeSkill_B   ? CosmoType::B
           : modeParam == BattleSetting::ChargeSkill_C ? CosmoType::C
                                                       : CosmoType::A;
}

}

/// It ends with everything standing still.
Routine Flow_Preview::OnUpdate(Ref<BattleManager> mgr) {
    const RoutineHandle skill = mgr->StartCoroutine(PlaySkill(mgr));
    do
        co_yield NextFrame;
    while (skill->KeepWaiting() && !IsTouched());
    mgr->StopCoroutine(skill);
    mgr->SetPause(true, PauseAll);
}

/// The skill ends where an action of either side halts, or its own action says so; what leads to it is shown whole.
Routine Flow_Preview::PlaySkill(Ref<BattleManager> mgr) {
    const Ref<CharacterBase> player = &mgr->playerTeam->activeChara(), enemy = &mgr->enemyTeam->activeChara();
    player->hitResult = HitResult::Hit; // the enemy is there to be struck
    const CosmoType skill = GetSkill(mgr->battleSetting.spec.modeParam);
    mgr->playerTeam->status->variableTeamStatus.decideCosmoType = skill; // the interface tells its name
    player->PlayAction("BattleStartSSA", 0, true);
    while (player->IsActing())
        co_yield NextFrame;
    player->PlayAction(std::string("SSASkill") + char('A' + int(skill)), 0, true);
    mgr->isPlayingPreview = true;
    while (mgr->isPlayingPreview && player->IsActing() && !enemy->HasHalted())
        co_yield NextFrame;
    const Ref<CharacterSoundPlayer> sounds = player->GetGameObject().Get<CharacterSoundPlayer>();
    while (sounds && sounds->IsPlayingUniqueVoice()) // by now the screen is black
        co_yield NextFrame;
}
