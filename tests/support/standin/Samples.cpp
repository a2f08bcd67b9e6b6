#include "support/standin/Samples.hpp"

#include "protocol/api/AllMessages.hpp"

#include <map>

using namespace Quillet::Runtime;

namespace {

/// A request of each class.
class Samples {
public:
    template <class... Messages>
    void Add(MessageList<Messages...>) {
        (AddOne<Messages>(), ...);
    }

    std::map<std::uint16_t, ByteString> requests;

private:
    static int Number(std::string_view field) {
        static const std::map<std::string_view, int> NUMBERS{
            {"equipmentInsId", 1001}, {"boardId", 2},           {"itemType", 20},          {"storyId", 10100400},
            {"useSkipTicket", 0},     {"specialItemId", -1},    {"trainCategoryId", 2002}, {"trainaBattleId", 511},
            {"skillId", 10001},       {"tradingGroupId", 0},    {"tradingItemId", 101}, // of the goods that stay
            {"assistPhraseId", 0},    {"sallyCharacter2Id", 2}, {"sallyCharacter3Id", 3},  {"enemyUid", 2}};
        const auto found = NUMBERS.find(field);
        return found == NUMBERS.end() ? 1 : found->second;
    }

    template <class Message>
    void AddOne() {
        if constexpr (RequestType<Message>) {
            Message request;
            Message::VisitFields(request, []<class Field>(std::string_view name, Field& field) {
                if constexpr (std::is_integral_v<Field>)
                    field = static_cast<Field>(Number(name));
                else if constexpr (std::is_same_v<Field, Zephyk::Api::String10>)
                    field = "Nadia";
            });
            requests[Message::CmdId] = ToByteString(request);
        }
    }
};

}

ByteString SampleOf(std::uint16_t command) {
    static const Samples samples = [] {
        Samples all;
        std::apply([&all](auto... lists) { (all.Add(lists), ...); }, Zephyk::Api::AllMessages());
        return all;
    }();
    return samples.requests.at(command);
}
