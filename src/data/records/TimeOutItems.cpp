/*
 * Carries the ids of time-limited stamina items to and from the server as one comma-separated text
 * under a single key. GetData fills an empty list from there, and SetData sends the list while it
 * is flagged as untold. Both do nothing without an account, and reach the record through Record at
 * each step rather than through this object.
 */
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/format/ParseNumber.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "requests/ClientRequest.hpp"

#include <ranges>

using namespace Zephyk::Api;

namespace Saved {

namespace {

constexpr const char* STAMINA_KEY = "stamina_deadline_item_data";

/// The record may have been replaced since the server was asked.
TimeOutItemData& Record() {
    return UserDataRoot::Instance()->localSaveData->timeOutItem;
}

bool HasAccount() {
    return UserDataRoot::Instance()->localSaveData->userData.IsCreateUser();
}

/// As many whole ids as the server keeps.
std::string Join(const std::vector<std::int32_t>& ids) {
    constexpr std::size_t LONGEST = 100;
    std::string joined;
    for (const std::int32_t id : ids) {
        const std::string next = (joined.empty() ? "" : ",") + std::to_string(id);
        // The comma is counted with its id, so no id is cut in two. Of six-digit ids 14 fit, with
        // 97 characters; a 15th would make 104.
        if (joined.size() + next.size() > LONGEST)
            break;
        joined += next;
    }
    return joined;
}

}

Routine TimeOutItemData::GetData() {
    // A list that already holds ids is kept, since Restore appends to it.
    if (!HasAccount() || !Record().stamina_.empty())
        co_return;
    GetValueRequest request;
    request.keys.emplace_back(STAMINA_KEY);
    co_yield ClientRequest::Instance()->GetValue(request, Free([](const GetValueResponse& reply) {
                                                     for (const KvsEntry& entry : reply.entryList)
                                                         if (entry.keyname.Text() == STAMINA_KEY)
                                                             Record().Restore(entry.value.Text());
                                                 }));
}

void TimeOutItemData::Restore(const std::string& joined) {
    // Parts that aren't numbers are skipped: "12,x,15" adds 12 and 15. The untold flag stays as it
    // was, because these ids came from the server.
    for (const auto part : std::views::split(joined, ','))
        if (const auto id = TryParseNumber<std::int32_t>(std::string_view(part.begin(), part.end())))
            stamina_.push_back(*id);
    SetDirty();
}

Routine TimeOutItemData::SetData() {
    if (!HasAccount() || !Record().stamina_flg_)
        co_return;
    const std::string sent = Join(Record().stamina_);
    co_yield ClientRequest::Instance()->SetValue({.keyname = STAMINA_KEY, .value = sent},
                                                 Free([sent](const SetValueResponse&) {
                                                     // The list may have changed while the request was
                                                     // under way. Then the flag stays, and the next
                                                     // SetData sends the newer list.
                                                     if (Join(Record().stamina_) == sent)
                                                         Record().Change(Record().stamina_flg_, false);
                                                 }));
}

}
