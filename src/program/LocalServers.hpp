#pragma once

#include "standin/StandInServers.hpp"
#include "standin/WorldFile.hpp"
#include "standin/data/DataServer.hpp"
#include "standin/server/Relay.hpp"

#include <filesystem>
#include <optional>

/// All that the client plays on, in this process, with a player who has come far, and whose game other devices can take
/// over. Another window can play on the same servers, as his friend.
class LocalServers {
public:
    static constexpr std::int64_t SAMPLE = 7, FRIEND = 8; // the players' ids

    /// What they know of their players is kept in the folder, as is the way to them.
    LocalServers(const Content& content, const std::filesystem::path& folder);

    /// The settings for other windows, in the folder.
    static std::filesystem::path SettingsIn(const std::filesystem::path& folder) { return folder / "servers.json"; }

    /// He goes on with his game. On the second day he has neighbours, so that nobody plays alone.
    void Resume(std::int64_t uid);

    StandIn::DataServer data;
    const StandIn::Relay relay;
    StandIn::StandInServers game;

private:
    void Welcome(std::int64_t uid);

    std::optional<StandIn::WorldFile> file;
};
