#pragma once

#include "engine/core/Log.hpp"
#include "protocol/runtime/Wire.hpp"
#include "standin/Storage.hpp"

#include <any>
#include <concepts>
#include <map>
#include <typeindex>
#include <utility>
#include <vector>

namespace StandIn {

/// In milliseconds, as all times are here.
inline constexpr std::int64_t HOUR = 3'600'000, DAY = 24 * HOUR;

/// The game's days begin at 6:00 UTC.
constexpr std::int64_t GameDay(std::int64_t time) {
    return (time - 6 * HOUR) / DAY;
}
constexpr std::int64_t BeginOfDay(std::int64_t gameDay) {
    return gameDay * DAY + 6 * HOUR;
}

/// Some players are made up, so that nobody is alone. Real ones have numbers that are far larger, or small ones.
inline constexpr std::int64_t FIRST_NEIGHBOUR = 9'000'001, FIRST_RIVAL = 9'100'001;
constexpr bool IsReal(std::int64_t uid) {
    return uid < FIRST_NEIGHBOUR || uid > FIRST_RIVAL + 100'000;
}

/// What the servers know of one player. Each family of commands keeps a state type of its own here, whose default is
/// what a new player has.
class Player {
public:
    explicit Player(std::int64_t uid) : uid(uid) {}

    std::int64_t Uid() const { return uid; }

    /// The servers' time of the command that is being carried out, in Unix milliseconds.
    std::int64_t Now() const { return now; }
    void SetNow(std::int64_t time) { now = time; }

    /// Connections that greeted before this may do no more.
    void EndSessions() { era++; }
    int Era() const { return era; }

    template <std::default_initializable State>
    State& Get() {
        Kept& kept = states[typeid(State)];
        if (!kept.state.has_value()) {
            State& state = kept.state.emplace<State>();
            if constexpr (Record<State>) {
                kept.store = [](const std::any& value) { return Store(*std::any_cast<State>(&value)); };
                kept.name = TypeName(typeid(State));
                if (const auto found = stored.find(kept.name); found != stored.end())
                    Recall(found->second, kept.name, state);
            }
        }
        return *std::any_cast<State>(&kept.state);
    }

    /// All states that name their fields. The others are for the moment, such as the search for an opponent.
    Json ToJson() const;
    void FromJson(const Json& json);

    /// Sends a message that the client didn't ask for. It is lost when the player is away.
    template <Quillet::Runtime::ResponseType Message>
    void Push(const Message& message) {
        pushes.push_back(Quillet::Runtime::ToByteString(message));
    }
    std::vector<Quillet::Runtime::ByteString> TakePushes() { return std::exchange(pushes, {}); }

private:
    /// One damaged field takes no other with it, and doesn't keep the player out. What couldn't be read stays under
    /// another name: somebody may still mend it.
    template <Record State>
    void Recall(const Json& json, const std::string& name, State& state) {
        bool isWhole = true;
        State::VisitFields(state, [&]<class Field>(const char* fieldName, Field& field) {
            isWhole &= Guard("player " + std::to_string(uid) + ", " + name + "." + fieldName, [&] {
                if (const Json* const known = Expect<JsonObject>(json).Find(fieldName)) {
                    Field read = field;
                    Restore(*known, read);
                    field = std::move(read);
                }
            });
        });
        if (!isWhole)
            stored[name + ".damaged"] = json;
    }

    std::int64_t uid, now = 0;
    int era = 0; // of his sessions
    struct Kept {
        std::any state;
        std::string name; // of its type
        Json (*store)(const std::any& state) = nullptr;
    };
    std::map<std::type_index, Kept> states;
    std::map<std::string, Json> stored; // by the names of their types, until somebody asks for them
    std::vector<Quillet::Runtime::ByteString> pushes;
};

}
