#pragma once

#include "protocol/messages/story/RankingEventMessages.hpp"
#include "scenes/equipment/NvCharacterEquipNode.hpp"
#include "shell/framework/SceneBase.hpp"

/// The party that won the most points in a single battle of the ranking event, with all that it wears.
class RankEventPartyEquipDetail : public SceneBase {
public:
    static constexpr const char* TAG = "RankEventPartyEquipDetail";

    Ref<TextExpansion> playerNameText, maxScoreText, partyName, totalPower;
    std::array<Ref<NvCharacterEquipNode>, 6> nodeArray;
    FIELDS_OF(SceneBase, playerNameText, maxScoreText, partyName, totalPower, nodeArray)

    /// In the opener's onLoad.
    void Setup(const Zephyk::Api::RankingEventBestScoreRankingEntry& entry);
};
