#pragma once

#include "data/Nonce.hpp"
#include "protocol/messages/story/StoryBattleMessages.hpp"
#include "requests/BeginStoryBattle.hpp"
#include "scenes/battle/BattleResultStory.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"

/// For a ticket, with the first party. Leads to its result.
inline void SkipBattle(std::int32_t storyMasterId, bool isPlayDemo = false) {
    SceneRoot::Instance()->StartCoroutine(
        BeginStoryBattle({.storyId = storyMasterId,
                          .sallyCharacter1Id = -1,
                          .sallyCharacter2Id = -1,
                          .sallyCharacter3Id = -1,
                          .useSkipTicket = 1,
                          .specialItemId = -1,
                          .manyTimesStamina = 1,
                          .nonce = NewNonce()},
                         isPlayDemo, -1, Free([](const auto&) { ChangeTo(BattleResultStory::TAG); })));
}
