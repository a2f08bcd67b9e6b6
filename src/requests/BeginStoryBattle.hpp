#pragma once

#include "protocol/messages/story/StoryBattleMessages.hpp"
#include "requests/ApiCall.hpp"

/// Asks the server for a battle of the story, which is paid for with that. The device notes it before: when the reply
/// is lost, home can ask for the same battle again, and it costs nothing more. Without room for the note nothing is
/// asked.
ICommand BeginStoryBattle(const Zephyk::Api::PlayStoryBattleRequest& request, bool isPlayDemo, std::int32_t itemId,
                          OnSucceeded<Zephyk::Api::PlayStoryBattleResponse> onBegun = {});
