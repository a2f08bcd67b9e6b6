#pragma once

#include "shell/widgets/AnimationContller.hpp"
#include "shell/widgets/TextExpansion.hpp"

#include <cstdint>
#include <string>

/// How far two players are on their way to a battle.
class OnlineMatchingStatus : public Component {
public:
    Ref<AnimationContller> animator;
    FIELDS(animator)

    void SetupPlayerPreparetion() const { animator->Play("player"); }
    void SetupEnemyPreparetion() const { animator->Play("enemy", false, 1, true); }
    void SetupReady() const { animator->Play("ready"); }
};

/// Who one of them is.
class OnlinePlayerStatus : public Component {
public:
    Ref<TextExpansion> playerNameText, battleRankText, ratingPointText;
    FIELDS(playerNameText, battleRankText, ratingPointText)

    void Setup(const std::string& playerName, std::int32_t battleRank, std::int64_t ratingPoint) const {
        playerNameText->SetText(playerName);
        battleRankText->SetText(std::to_string(battleRank));
        ratingPointText->SetText(std::to_string(ratingPoint));
    }
};
