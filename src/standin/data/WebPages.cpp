#include "standin/data/WebPages.hpp"

#include "engine/records/Cipher.hpp"
#include "protocol/messages/account/AccountMessages.hpp"
#include "standin/World.hpp"
#include "standin/data/DataServer.hpp"

#include <map>
#include <set>

namespace StandIn {

namespace {

/// As it stands there, to be sent on as it is.
std::string Value(const std::string& address, const std::string& name) {
    const std::size_t found = address.find(name + "=");
    if (found == address.npos)
        return "";
    const std::size_t start = found + name.size() + 1;
    return address.substr(start, address.find('&', start) - start);
}

std::string Unescape(const std::string& text) {
    std::string plain;
    for (std::size_t i = 0; i < text.size(); i++) {
        const auto code = text[i] == '%' ? FromHex(std::string_view(text).substr(i + 1, 2)) : std::nullopt;
        plain += code && code->size() == 1 ? code->front() : text[i];
        i += code && code->size() == 1 ? 2 : 0;
    }
    return plain;
}

std::string Link(const std::string& address, const std::string& words) {
    return "<h3><a href='" + address + "'>" + words + "</a></h3>";
}

DataServer::Page HumanCheck(const std::string& address) {
    struct Question {
        std::string words, reason;
    };
    static const std::map<std::string, Question> QUESTIONS{
        {"ja", {"空を飛ぶのはどれ？", "機械ではなく、人であることの確認です。"}},
        {"en", {"Which of these flies?", "This tells us that you are not a machine."}},
        {"fr", {"Lequel vole ?", "Une machine ne saurait pas répondre."}},
        {"zh", {"哪一個會飛上天？", "這是為了確認你是真人，不是機器。"}},
        {"pt", {"Qual destes voa?", "Uma máquina não saberia responder."}},
        {"es", {"¿Cuál de estos vuela?", "Una máquina no sabría responder."}}};
    const auto found = QUESTIONS.find(Value(address, "lang"));
    const Question& question = found == QUESTIONS.end() ? QUESTIONS.at("en") : found->second;
    const auto answer = [](int status) { return "game:" + ToBase64("{\"status\": " + std::to_string(status) + "}"); };
    return {"<h2>" + question.words + "</h2><p>" + question.reason + "</p>" + Link(answer(1), "🍞") +
                Link(answer(0), "🪁") + Link(answer(1), "🫖"),
            ""};
}

}

void ServeWebPages(DataServer& server, World& world) {
    server.SetFile("region.json", R"({"region": "JP"})");
    server.SetFile("store", "<h1>Zephyk</h1><p>★★★★★</p>");
    server.SetPage("human-check", HumanCheck);
    server.SetPage("sign-in", [&world, done = server.Address() + "signed-in"](const std::string& address) {
        const std::string rest =
            "&redirect_uri=" + Value(address, "redirect_uri") + "&state=" + Value(address, "state");
        std::string page = "<h1>Weather Pass</h1>";
        std::set<std::string> names;
        const auto lock = world.Lock();
        for (const auto& [account, uid] : world.outsideAccounts)
            if (account.first == std::int32_t(Zephyk::Api::SnsType::Hvr))
                names.insert(account.second);
        std::string free = "Juniper"; // for who is new here
        for (int number = 2; !names.insert(free).second; number++)
            free = "Juniper" + std::to_string(number);
        for (const std::string& name : names)
            page += Link(done + "?account=" + name + rest, name);
        return DataServer::Page{page, ""};
    });
    server.SetPage("signed-in", [](const std::string& address) {
        return DataServer::Page{"", Unescape(Value(address, "redirect_uri")) + "?state=" + Value(address, "state") +
                                        "&code=" + std::string(SIGN_IN_CODE) + Value(address, "account")};
    });
}

}
