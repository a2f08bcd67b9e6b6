#include "scenes/battle/OpponentPanel.hpp"

#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/FrameClock.hpp"
#include "requests/OnlineFunction.hpp"
#include "rules/equipment/BoostFunction.hpp"
#include "scenes/characters/NvCharacterParty.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/util/Utility.hpp"

namespace {

std::vector<CharacterMasterProxy> AllOf(const TeamInfo& team) {
    std::vector<CharacterMasterProxy> all = team.battleCharacters;
    all.insert(all.end(), team.backupCharacters.begin(), team.backupCharacters.end());
    return all;
}

void ShowCard(NvCharacterIcon& card, const CharacterMasterProxy& character) {
    if (character.isStoryChara())
        card.Setting(*story_character_master::GetData(character.storyCharacterId()));
    else
        card.Setting(character.character_id(), character.rank(),
                     BoostFunction::GetBoostRank(character.character_id(), character.level()), false, true);
    card.ViewLevel(character.level(), false);
}

}

void RatedStanding::Show(const TeamInfo& team) const {
    rankIcon->Setup(team.ratingRank);
    nameText->SetText(team.userName);
    rankingText->SetText(team.ranking < 1 ? Localized("ONL_0110")
                                          : Localized("STR_0408", {Utility::NumberText(team.ranking)}));
    ratingPointText->SetText(Localized("ONL_0008", {Utility::NumberText(team.ratingPoint)}));
}

void OpponentPanel::HideAll() {
    for (const Ref<GameObject>& part : {search, leader, team})
        part->SetActive(false);
}

Routine OpponentPanel::SearchProc(TeamInfo ownTeam) {
    constexpr float PULSE = 1.5f; // seconds
    HideAll();
    search->SetActive(true);
    player.Show(ownTeam);
    float next = 0;
    for (float passed = 0;; passed += Clock().DeltaTime()) {
        searchTimeText->SetText(Format("{0}:{1:00}", {int(passed) / 60, int(passed) % 60}));
        if (passed >= next) {
            next += PULSE;
            pulse->Play("in");
            GeneralRoot::Instance()->PlaySe(SystemSound::sys_63_search);
        }
        co_yield NextFrame;
    }
}

Routine OpponentPanel::MeetProc(TeamInfo enemyTeam) {
    constexpr Seconds SEEN{1.5f};
    HideAll();
    ShowLeader(enemyTeam);
    co_yield SEEN;
    HideAll();
    ShowTeam(enemyTeam);
}

void OpponentPanel::ShowLeader(const TeamInfo& enemyTeam) {
    leader->SetActive(true);
    leaderNameText->SetText(enemyTeam.userName);
    leaderPicture->GetGameObject().SetActive(!enemyTeam.battleCharacters.empty());
    if (!enemyTeam.battleCharacters.empty())
        leaderPicture->sprite = "cut-ins/" + enemyTeam.battleCharacters.front().character_asset_name();
    GeneralRoot::Instance()->PlaySe(SystemSound::sys_63_opponent);
}

void OpponentPanel::ShowTeam(const TeamInfo& enemyTeam) {
    const std::vector<CharacterMasterProxy> all = AllOf(enemyTeam);
    team->SetActive(true);
    enemy.Show(enemyTeam);
    for (std::size_t i = 0; i < members.size(); i++) {
        members[i]->SetActive(i < all.size());
        if (i < all.size())
            ShowCard(*members[i], all[i]);
    }
    totalPowerText->SetText(Utility::NumberText(enemyTeam.partyPower));
    NvCharacterPartyNodeBase::ShowCosmos(cosmoTexts, OnlineFunction::GetCosmos({all.begin(), all.end()}));
    ShowReady(false);
}

void OpponentPanel::ShowReady(bool isReady) {
    preparing->SetActive(!isReady);
    ready->SetActive(isReady);
}
