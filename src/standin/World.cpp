#include "standin/World.hpp"

#include "protocol/runtime/ByteOrder.hpp"
#include "standin/Refusal.hpp"
#include "standin/StatusCode.hpp"

#include <limits>
#include <random>

namespace StandIn {

namespace {

/// A world's file.
struct Known {
    std::map<Id, World::Account> accounts;
    std::set<Id> retired;
    std::map<OutsideAccount, std::int64_t> outsideAccounts;
    std::map<std::int64_t, Json> players;
    FIELDS(accounts, retired, outsideAccounts, players)
};

}

std::string World::ToText() const {
    Known kept{accounts, retired, outsideAccounts, {}};
    for (const auto& [name, account] : accounts)
        if (const auto player = players.find(account.uid); player != players.end())
            kept.players[account.uid] = player->second.ToJson();
    return Store(kept).ToString();
}

void World::FromText(const std::string& text) {
    Known kept;
    Restore(Json::Parse(text), kept);
    accounts = std::move(kept.accounts);
    retired = std::move(kept.retired);
    outsideAccounts = std::move(kept.outsideAccounts);
    for (const auto& [uid, player] : kept.players)
        GetPlayer(uid).FromJson(player);
}

void World::KeepOrUndo(const std::function<void()>& undo) {
    if (!keep || keep())
        return;
    undo();
    throw Refusal{StatusCode::ERROR_DATA_ACCESS};
}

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
    constexpr std::int64_t MOST = std::numeric_limits<std::int64_t>::max();
    // Taken from the name, so that a client finds its player again after the servers have been restarted.
    const std::int64_t uid = Quillet::Runtime::LoadLE<std::int64_t>(guid.data()) & MOST;
    if (uid == 0)
        throw Refusal{LoginStatus::INVALID_PARAMETER};
    if (retired.contains(guid))
        throw Refusal{LoginStatus::AUTHORIZATION_FAILURE};
    const Account& account = accounts.try_emplace(guid, Account{key, uid}).first->second;
    if (account.key != key)
        throw Refusal{LoginStatus::AUTHORIZATION_FAILURE};
    return GetPlayer(account.uid);
}

void World::Rename(Player& player, const Id& guid, const Id& key) {
    const auto accountsBefore = accounts;
    const auto retiredBefore = retired;
    std::erase_if(accounts, [&](const auto& entry) {
        const bool isHis = entry.second.uid == player.Uid();
        if (isHis)
            retired.insert(entry.first);
        return isHis;
    });
    accounts[guid] = {key, player.Uid()};
    KeepOrUndo([&] { // a device may come with the new name at once, or has to go on with the old one
        accounts = accountsBefore;
        retired = retiredBefore;
    });
    std::erase_if(tokens, [&](const auto& entry) { return entry.second.uid == player.Uid(); });
    player.EndSessions();
    if (onMoved)
        onMoved();
}

Id World::IssueToken(const Player& player) {
    std::random_device random;
    Id token;
    for (std::uint8_t& byte : token)
        byte = static_cast<std::uint8_t>(random());
    tokens[token] = {player.Uid(), ++lastToken};
    return token;
}

Player& World::Redeem(const Id& token) {
    const auto found = tokens.find(token);
    if (found == tokens.end())
        throw Refusal{StatusCode::ERROR_API_ACCESS_DENIED};
    const Token redeemed = found->second;
    std::erase_if(tokens, [&redeemed](const auto& entry) {
        return entry.second.uid == redeemed.uid && entry.second.number <= redeemed.number;
    });
    return GetPlayer(redeemed.uid);
}

}
