#include "hud/CutInManager.hpp"

#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "hud/HudSound.hpp"
#include "hud/SkillAnnounceManager.hpp"

#include <algorithm>

void CutInManager::EnqueueCutInRequest(bool targetLocalTeam, int characterIndexInTeam) {
    const CutInRequest request{targetLocalTeam, characterIndexInTeam};
    if (std::ranges::count(requests, request) == 0)
        requests.push_back(request);
}

Routine CutInManager::PlayCutIns() {
    if (IsExist())
        co_yield Instance()->PlayCutIn();
}

Routine CutInManager::PlayCutIn() {
    for (const CutInRequest& request : std::exchange(requests, {})) {
        const auto [isLocal, index] = request;
        const int helper = index - 3; // the places of three fighters come first, however few there are
        const CutInView& view = isLocal ? *playerCutInView : *enemyCutInView;
        const TeamInfo& team = BattleManager::Instance()->GetTeam(isLocal).teamInfo;
        view.characterIcon->sprite = "cut-ins/" + team.backupCharacters.at(std::size_t(helper)).LookName();
        while (view.characterIcon->IsUnpacking())
            co_yield NextFrame;
        (isLocal ? playerCutInView : enemyCutInView)->Show();
        PlaySound(SystemSound::Cutin_Battle_Team_Effect);
        co_yield NextFrame;
        if (SkillAnnounceManager::IsExist())
            SkillAnnounceManager::Instance()->Flush(
                FlushTiming(int(isLocal ? FlushTiming::Backup4_local : FlushTiming::Backup4_enemy) + helper));
        while (view.IsPlaying())
            co_yield NextFrame;
    }
}
