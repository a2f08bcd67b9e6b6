#include "program/LocalServers.hpp"

#include "engine/files/SafeFile.hpp"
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

}

LocalServers::LocalServers(const Content& content, const std::filesystem::path& folder) {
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
