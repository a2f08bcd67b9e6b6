/*
 * Puts the messages for training into the caller's table.
 */
#include "protocol/messages/growth/TrainingMessages.hpp"

void Zephyk::Api::AddTrainingMessages(MessageTable& table) {
    table.Add(TrainingMessages());
}
