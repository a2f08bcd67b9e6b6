#pragma once

#include "content/GameFiles.hpp"
#include "protocol/api/BattleKinds.hpp"
#include "protocol/api/Users.hpp"
#include "standin/Player.hpp"

#include <chrono>
#include <functional>
#include <mutex>
#include <set>
#include <string>

namespace StandIn {

class Relay;

/// 16 bytes that name or open an account.
using Id = std::array<std::uint8_t, 16>;

/// An account outside the game, by its kind (a SnsType or GAME_CENTER) and its name there.
using OutsideAccount = std::pair<std::int32_t, std::string>;
inline constexpr std::int32_t GAME_CENTER = 99;

/// Stands before the account's name in the code of who has signed in at the outside service.
inline constexpr std::string_view SIGN_IN_CODE = "pass-";
/// The account that a code stands for. It has no name if the code is none.
inline OutsideAccount Identify(std::int32_t kind, const std::string& code) {
    return {kind, code.starts_with(SIGN_IN_CODE) ? code.substr(SIGN_IN_CODE.size()) : ""};
}

/// All accounts and players. The login and the agent server share it; whoever touches it from another thread, as tests
/// do, holds its lock.
class World {
public:
    [[nodiscard]] std::unique_lock<std::mutex> Lock() { return std::unique_lock(mutex); }

    /// In Unix milliseconds.
    std::int64_t Now() const;

    Player& GetPlayer(std::int64_t uid);
    std::map<std::int64_t, Player>& Players() { return players; }

    /// The player of an account. One that is new here is created, since clients make up their own account names.
    Player& LogIn(const Id& guid, const Id& key);

    /// Gives an account a new name and key; the old ones are of no more use, and whoever plays with them is sent away.
    void Rename(Player& player, const Id& guid, const Id& key);

    /// Opens one session with the agent server.
    Id IssueToken(const Player& player);
    /// Once. Earlier ones are of no more use then: a lost connection may still bring them.
    Player& Redeem(const Id& token);

    std::map<OutsideAccount, std::int64_t> outsideAccounts; // the uids
    Zephyk::Api::EndPoint agentEndPoint;                    // where the login server sends the clients
    Relay* relay = nullptr;                                 // over which they reach each other; there may be none
    bool sparesLonePlayers = false;                         // they hear at once that there is nobody to fight
    std::chrono::milliseconds clockAhead{};                 // what the servers' clock is ahead of this device's
    std::map<std::int32_t, std::string> notices;            // by their ids; a closed part's is the status of refusals

    /// What clients must have. 0 takes whatever they have.
    struct Versions {
        std::int32_t tables = 0, assets = 0;
        std::int32_t appMajor = GameFiles::OLDEST_MAJOR, appMinor = GameFiles::OLDEST_MINOR;
    };
    Versions versions;
    std::function<void()> onMoved; // an account has a new name
    std::function<bool()> keep;    // writes all of it at once, where it has a file; false when that fails

    std::set<Zephyk::Api::StoryType> closedStories; // which are under maintenance

    struct Account {
        Id key{};
        std::int64_t uid = 0;
        FIELDS(key, uid)
    };
    std::map<Id, Account> accounts; // by their names

    /// For what nobody may lose once he was told of it, such as what he has paid for. What can't be written is undone
    /// and refused.
    void KeepOrUndo(const std::function<void()>& undo);

    /// All accounts with their players.
    std::string ToText() const;
    void FromText(const std::string& text);

private:
    std::mutex mutex;
    struct Token {
        std::int64_t uid = 0, number = 0;
    };
    std::map<Id, Token> tokens;
    std::int64_t lastToken = 0;
    std::set<Id> retired; // names that devices no longer get in with
    std::map<std::int64_t, Player> players;
};

}
