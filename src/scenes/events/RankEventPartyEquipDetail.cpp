#include "scenes/events/RankEventPartyEquipDetail.hpp"

#include "data/texts/LanguageMasterData.hpp"
#include "shell/framework/WayBack.hpp"
#include "shell/util/Utility.hpp"

void RankEventPartyEquipDetail::Setup(const Zephyk::Api::RankingEventBestScoreRankingEntry& entry) {
    SetBack(Free(&WayBack::GoBack));
    playerNameText->SetText(entry.playerName.Text());
    maxScoreText->SetText(Localized("RKE_0202", {Utility::NumberText(entry.bestScore)}));
    partyName->SetText(entry.partyName.Text());
    totalPower->SetText(Utility::NumberText(entry.totalPower));
    NvCharacterEquipNode::ShowParty(nodeArray, entry.battleCharacterList);
}
