/*
 * Adds the free and training battle messages to a table.
 */
#include "protocol/messages/story/TrainingBattleMessages.hpp"

void Zephyk::Api::AddTrainingBattleMessages(MessageTable& table) {
    table.Add(TrainingBattleMessages());
}
