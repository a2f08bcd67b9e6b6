#include "standin/World.hpp"

#include "protocol/runtime/ByteOrder.hpp"
#include "standin/Refusal.hpp"
#include "standin/StatusCode.hpp"

#include <limits>
#include <random>

namespace StandIn {

std::int64_t World::Now() const {
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch() + clockAhead).count();
}

Player& World::GetPlayer(std::int64_t uid) {
    Player& player = players.try_emplace(uid, uid).first->second;
    player.SetNow(Now());
    return player;
}

Player& World::LogIn(const Id& guid, const Id& key) {
    // Taken from the name, so that a client finds its player again after the servers have been restarted.
    const std::int64_t uid =
        Quillet::Runtime::LoadLE<std::int64_t>(guid.data()) & std::numeric_limits<std::int64_t>::max();
    if (uid == 0)
        throw Refusal{LoginStatus::INVALID_PARAMETER};
    const Account& account = accounts.try_emplace(guid, Account{key, uid}).first->second;
    if (account.key != key)
        throw Refusal{LoginStatus::AUTHORIZATION_FAILURE};
    return GetPlayer(account.uid);
}

void World::Rename(const Player& player, const Id& guid, const Id& key) {
    std::erase_if(accounts, [&player](const auto& entry) { return entry.second.uid == player.Uid(); });
    accounts[guid] = {key, player.Uid()};
}

Id World::IssueToken(const Player& player) {
    std::random_device random;
    Id token;
    for (std::uint8_t& byte : token)
        byte = static_cast<std::uint8_t>(random());
    tokens[token] = player.Uid();
    return token;
}

Player& World::Redeem(const Id& token) {
    const auto found = tokens.extract(token);
    if (found.empty())
        throw Refusal{StatusCode::ERROR_API_ACCESS_DENIED};
    return GetPlayer(found.mapped());
}

}
