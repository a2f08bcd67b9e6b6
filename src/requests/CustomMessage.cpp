#include "requests/CustomMessage.hpp"

#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "requests/ClientRequest.hpp"

#include <algorithm>
#include <array>

namespace {

struct Form {
    std::string_view opening;
    std::string (*toLocal)(const std::string& date, bool isJapanese);
};
constexpr std::array<Form, 3> FORMS{{{"<conv-date=", &TimeFunction::GetDateString},
                                     {"<conv-datetime=", &TimeFunction::GetString},
                                     {"<conv-time=", &TimeFunction::GetTimeString}}};

}

Routine CustomMessage::Load(std::set<std::int32_t> ids) {
    for (const std::int32_t id : ids) {
        const auto keep = [id](const Zephyk::Api::GetCustomMessageResponse& reply) {
            Saves().message.UpdateData(id, WithLocalDates(reply.message.Text()));
        };
        const auto goWithout = [](const Zephyk::Api::GetCustomMessageResponse&) {
            return AfterRefusal::GoOn;
        }; // it is only a text
        if (!Saves().message.IsContain(id))
            co_yield ClientRequest::GetCustomMessage({.customMessageId = id}, Free(keep), Free(goWithout));
    }
}

std::string CustomMessage::TextOf(std::int32_t id) {
    return Saves().message.GetText(id);
}

void CustomMessage::Forget() {
    Saves().message.Clear();
    Saves().message.Delete();
}

std::string CustomMessage::WithLocalDates(const std::string& text) {
    std::string result;
    std::size_t rest = 0;
    for (std::size_t start = text.find('<'); start != text.npos; start = text.find('<', start + 1)) {
        const std::size_t end = text.find_first_of("<>", start + 1);
        if (end == text.npos)
            break;
        const std::string_view tag = std::string_view(text).substr(start, end - start);
        const auto form = std::ranges::find_if(FORMS, [tag](const Form& one) { return tag.starts_with(one.opening); });
        if (text[end] == '<' || form == FORMS.end())
            continue;
        std::string date(tag.substr(form->opening.size()));
        std::erase(date, '"');
        result.append(text, rest, start - rest);
        rest = end + 1;
        Guard("a date in a message", [&] { result += form->toLocal(date, true); }); // what is no date is left out
    }
    return result.append(text, rest);
}
