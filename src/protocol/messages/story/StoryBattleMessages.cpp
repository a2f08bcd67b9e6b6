/*
 * Adds the story battle messages to a table.
 */
#include "protocol/messages/story/StoryBattleMessages.hpp"

void Zephyk::Api::AddStoryBattleMessages(MessageTable& table) {
    table.Add(StoryBattleMessages());
}
