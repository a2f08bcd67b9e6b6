/*
 * Registers the rated battle and friend battle messages in the given table.
 */
#include "protocol/messages/online/RatingMessages.hpp"

void Zephyk::Api::AddRatingMessages(MessageTable& table) {
    table.Add(RatingMessages());
}
