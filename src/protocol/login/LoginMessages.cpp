#include "protocol/login/LoginMessages.hpp"

namespace Zephyk::Login::Api {

const MessageTable& LoginMessages() {
    static const MessageTable table = [] {
        MessageTable messages;
        messages.Add(AllLoginMessages());
        return messages;
    }();
    return table;
}

}
