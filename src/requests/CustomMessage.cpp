#include "requests/CustomMessage.hpp"

#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "requests/ClientRequest.hpp"

#include <regex>

namespace {

Saved::Message& Kept() {
    return UserDataRoot::Instance()->localSaveData->message;
}

}

Routine CustomMessage::Load(std::set<std::int32_t> ids) {
    for (const std::int32_t id : ids) {
        const auto keep = [id](const Zephyk::Api::GetCustomMessageResponse& reply) {
            Kept().UpdateData(id, WithLocalDates(reply.message.Text()));
        };
        const auto goWithout = [](const Zephyk::Api::GetCustomMessageResponse&) {
            return AfterRefusal::GoOn;
        }; // it is only a text
        if (!Kept().IsContain(id))
            co_yield ClientRequest::GetCustomMessage({.customMessageId = id}, Free(keep), Free(goWithout));
    }
}

std::string CustomMessage::TextOf(std::int32_t id) {
    return Kept().GetText(id);
}

void CustomMessage::Forget() {
    Kept().Clear();
    Kept().Delete();
}

std::string CustomMessage::WithLocalDates(const std::string& text) {
    static const std::regex TAG(R"re(<conv-(date|datetime|time)="?([^">]*)"?>)re");
    std::string result;
    auto rest = text.begin();
    for (std::sregex_iterator tag(text.begin(), text.end(), TAG); tag != std::sregex_iterator(); ++tag) {
        const std::string kind = (*tag)[1], date = (*tag)[2];
        result.append(rest, (*tag)[0].first);
        rest = (*tag)[0].second;
        Guard("a date in a message", [&] { // what is no date is left out
            result += kind == "date"       ? TimeFunction::GetDateString(date, true)
                      : kind == "datetime" ? TimeFunction::GetString(date, true)
                                           : TimeFunction::GetTimeString(date, true);
        });
    }
    return result.append(rest, text.end());
}
