#include "program/LocalServers.hpp"

#include "engine/core/Log.hpp"
#include "engine/files/SafeFile.hpp"
#include "engine/records/FileRecords.hpp"
#include "protocol/messages/account/AccountMessages.hpp"
#include "standin/DesignTables.hpp"
#include "standin/agent/GrownPlayer.hpp"
#include "standin/agent/Neighbours.hpp"

#include <array>

namespace {

/// Two windows must be told apart at a glance.
void BecomeRosa(StandIn::Player& player) {
    auto& profile = player.Get<StandIn::Profile>();
    profile.name = "Rosa";
    profile.honorId = 2;
    profile.assistPhraseId = 17;
    constexpr std::array<std::int16_t, 6> PARTY{18, 5, 22, 10, 7, 12}; // Runa leads it
    for (std::size_t place = 0; place < PARTY.size(); place++)
        player.Get<StandIn::Parties>().parties.front().partyCharacters.at(place).characterId = PARTY[place];
}

/// 0 when somebody else has taken it meanwhile.
std::uint16_t IfFree(std::uint16_t port) {
    try {
        const StandIn::Socket probe(StandIn::Socket::Listen(port));
        return port;
    } catch (const std::runtime_error&) {
        return 0;
    }
}

}

LocalServers::Ports LocalServers::Ports::In(const std::filesystem::path& folder) {
    Ports last;
    Guard("the servers' ports", [&] {
        if (const std::optional<std::string> known = SafeFile(File(folder)).Read())
            last = FromJsonText<Ports>(*known);
    });
    return {IfFree(last.login), IfFree(last.data)};
}

LocalServers::LocalServers(const Content& content, const std::filesystem::path& folder, const Ports& last)
    : data(last.data), game({.port = last.login, .isOpen = false}) {
    StandIn::SetDesignContent(content);
    const SafeFile settings(SettingsIn(folder));
    settings.Delete(); // those of the last run lead nowhere
    Welcome(SAMPLE);
    Welcome(FRIEND);
    {
        const auto lock = game.world.Lock();
        StandIn::AddRivals(game.world);
        game.world.outsideAccounts[{std::int32_t(Zephyk::Api::SnsType::Hvr), "Nadia"}] = SAMPLE;
        game.world.GetPlayer(SAMPLE).Get<StandIn::Friends>().friends[FRIEND] = false;
        game.world.GetPlayer(FRIEND).Get<StandIn::Friends>().friends[SAMPLE] = false;
        for (const std::int64_t uid : {SAMPLE, FRIEND})
            StandIn::AddHistory(game.world, game.world.GetPlayer(uid));
        BecomeRosa(game.world.GetPlayer(FRIEND));
        game.world.relay = &relay;
        game.world.sparesLonePlayers = true;
    }
    file.emplace(game.world, folder / "world.json");
    game.Serve(data, content);
    game.login.Open(); // whoever came earlier would find a stranger's game
    SafeFile(Ports::File(folder)).Replace(ToJsonText(Ports{game.login.Port(), data.Port()}), false);
    settings.Replace(game.SettingsWith(data), false);
}

void LocalServers::Resume(std::int64_t uid) {
    auto lock = game.world.Lock();
    const bool isKnown = game.world.Players().contains(uid);
    StandIn::Player& player = game.world.GetPlayer(uid);
    const auto& known = player.Get<StandIn::Friends>();
    if (isKnown && known.friends.empty() && known.requests.empty())
        StandIn::AddNeighbours(game.world, player);
    lock.unlock();
    if (!isKnown)
        Welcome(uid); // their file is lost
}

/// Gives him a game in which he has come far.
void LocalServers::Welcome(std::int64_t uid) {
    const auto lock = game.world.Lock();
    StandIn::Grow(game.world.GetPlayer(uid));
    StandIn::AddNeighbours(game.world, game.world.GetPlayer(uid));
}
