/*
 * Adds the story progress and maintenance messages to a table.
 */
#include "protocol/messages/story/StoryMessages.hpp"

void Zephyk::Api::AddStoryMessages(MessageTable& table) {
    table.Add(StoryMessages());
}
