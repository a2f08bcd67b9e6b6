/*
 * Adds the ranking event messages to a table.
 */
#include "protocol/messages/story/RankingEventMessages.hpp"

void Zephyk::Api::AddRankingEventMessages(MessageTable& table) {
    table.Add(RankingEventMessages());
}
