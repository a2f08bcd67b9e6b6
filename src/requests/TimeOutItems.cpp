#include "requests/TimeOutItems.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/text/ParseNumber.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "requests/ClientRequest.hpp"

#include <sstream>

using namespace Zephyk::Api;

namespace {

constexpr const char* KEY = "stamina_deadline_item_data";

bool HasAccount() {
    return Saves().userData.IsCreateUser();
}

void Take(const GetValueResponse& reply) {
    for (const KvsEntry& entry : reply.entryList) {
        if (entry.keyname.Text() != KEY)
            continue;
        std::vector<std::int32_t> ids;
        std::istringstream parts(entry.value.Text());
        for (std::string part; std::getline(parts, part, ',');)
            if (const std::optional<std::int32_t> id = TryParseNumber<std::int32_t>(part))
                ids.push_back(*id);
        Saves().timeOutItem.SetStamina(std::move(ids));
    }
}

/// As many whole ids as the server takes.
std::string ToText(const std::vector<std::int32_t>& ids) {
    std::string text;
    for (const std::int32_t id : ids)
        if (const std::string next = text + (text.empty() ? "" : ",") + std::to_string(id);
            next.size() <= String100::Limit)
            text = next;
    return text;
}

}

void TimeOutItems::RemoveData(std::int32_t id) {
    Saves().timeOutItem.Remove(id);
}

Routine TimeOutItems::GetData() {
    if (HasAccount() && Saves().timeOutItem.Stamina().empty())
        co_yield ClientRequest::GetValue({.keys = {KEY}}, Free(Take));
}

/// A list that didn't arrive, or has changed meanwhile, is sent again the next time.
Routine TimeOutItems::SetData() {
    if (!HasAccount() || !Saves().timeOutItem.IsUntold())
        co_return;
    const std::string text = ToText(Saves().timeOutItem.Stamina());
    const auto sent = [text](const SetValueResponse&) {
        Saves().timeOutItem.SetUntold(text != ToText(Saves().timeOutItem.Stamina()));
    };
    co_yield ClientRequest::SetValue({.keyname = KEY, .value = text}, Free(sent));
}
