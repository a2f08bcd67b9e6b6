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

    /// What they know of their players is kept in the folder, as is the way to them. It stays the same from one run to
    /// the next, so that other windows find them again.
    LocalServers(const Content& content, const std::filesystem::path& folder)
        : LocalServers(content, folder, Ports::In(folder)) {}

    /// The settings for other windows, in the folder.
    static std::filesystem::path SettingsIn(const std::filesystem::path& folder) { return folder / "servers.json"; }

    /// He goes on with his game. On the second day he has neighbours, so that nobody plays alone.
    void Resume(std::int64_t uid);

    StandIn::DataServer data;
    StandIn::Relay relay;
    StandIn::StandInServers game;

private:
    struct Ports {
        std::uint16_t login = 0, data = 0; // 0: the system chooses one
        FIELDS(login, data)

        static std::filesystem::path File(const std::filesystem::path& folder) { return folder / "ports.json"; }
        static Ports In(const std::filesystem::path& folder);
    };
    LocalServers(const Content& content, const std::filesystem::path& folder, const Ports& last);
    void Welcome(std::int64_t uid);

    std::optional<StandIn::WorldFile> file;
};
