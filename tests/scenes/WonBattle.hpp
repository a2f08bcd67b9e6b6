#pragma once

#include "data/Nonce.hpp"
#include "protocol/messages/story/StoryBattleMessages.hpp"
#include "requests/BeginStoryBattle.hpp"
#include "scenes/battle/BattleResultStory.hpp"
#include "shell/framework/OpenScenes.hpp"

/// Without a fight: for the first three characters, or with a ticket, which only leads past what is done already. The
/// result comes next.
inline void WinBattle(std::int32_t storyMasterId, bool isPlayDemo = false, bool usesTicket = false) {
    const auto fighter = [usesTicket](std::int32_t id) { return usesTicket ? -1 : id; };
    BeginStoryBattle({.storyId = storyMasterId,
                      .sallyCharacter1Id = fighter(1),
                      .sallyCharacter2Id = fighter(2),
                      .sallyCharacter3Id = fighter(3),
                      .useSkipTicket = usesTicket,
                      .specialItemId = -1,
                      .manyTimesStamina = 1,
                      .nonce = NewNonce()},
                     isPlayDemo, -1, Free([](const auto&) { TapTo(BattleResultStory::TAG); }));
}
