#include "requests/TimeOutItems.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/format/ParseNumber.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "requests/ClientRequest.hpp"

#include <sstream>

using namespace Zephyk::Api;

namespace {

constexpr const char* KEY = "stamina_deadline_item_data";

Saved::TimeOutItemData& Kept() {
    return UserDataRoot::Instance()->localSaveData->timeOutItem;
}

bool HasAccount() {
    return UserDataRoot::Instance()->localSaveData->userData.IsCreateUser();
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
        Kept().SetStamina(std::move(ids));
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
    Kept().Remove(id);
}

Routine TimeOutItems::GetData() {
    if (HasAccount() && Kept().Stamina().empty())
        co_yield ClientRequest::GetValue({.keys = {KEY}}, Free(Take));
}

/// A list that didn't arrive, or has changed meanwhile, is sent again the next time.
Routine TimeOutItems::SetData() {
    if (!HasAccount() || !Kept().IsUntold())
        co_return;
    const std::string text = ToText(Kept().Stamina());
    const auto sent = [text](const SetValueResponse&) { Kept().SetUntold(text != ToText(Kept().Stamina())); };
    co_yield ClientRequest::SetValue({.keyname = KEY, .value = text}, Free(sent));
}
