#include "battle/action/CharacterScripts.hpp"

#include "battle/BattleManager.hpp"
#include "battle/action/OrvelEngine.hpp"
#include "battle/team/TeamManager.hpp"

void CharacterScript::OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t&) const {
    const auto* const chara = engine.GetGameObject().Get<CharacterBase>();
    if (!chara)
        return;
    if (handlingFlag & KeyHandlingFlag::Passed)
        Begin(*chara);
    if (handlingFlag & KeyHandlingFlag::OnTerminate)
        End();
}

void ShowHudSkillAnnounce::Begin(const CharacterBase& chara) const {
    for (const FlushTiming timing : flushTargets)
        if (timing == FlushTiming::PlayerClench) // of whichever side
            chara.teamManager->HealClenched();
        else
            BattleManager::Instance()->audience->TellAbilities(timing);
}
