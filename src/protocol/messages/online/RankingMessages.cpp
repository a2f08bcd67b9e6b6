/*
 * Registers the ranking and past season messages in the given table.
 */
#include "protocol/messages/online/RankingMessages.hpp"

void Zephyk::Api::AddRankingMessages(MessageTable& table) {
    table.Add(RankingMessages());
}
