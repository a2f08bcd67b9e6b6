#pragma once

#include "engine/files/Content.hpp"
#include "engine/records/Json.hpp"

#include <array>
#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <utility>

/// What clients download of this game, as files of a web server.
struct GameFiles {
    static constexpr const char* INDEX = "index"; // names the version of the rest

    /// Which app these files need. Older ones lack motions, cameras and places that players don't download, and don't
    /// understand what newer ones tell them in battles.
    static constexpr std::int32_t OLDEST_MAJOR = 1, OLDEST_MINOR = 5;

    std::int32_t version = 0;                 // of the whole
    std::map<std::string, std::string> files; // by their path on the server

    /// The tables of the content's folder `master`, each group as the client downloads it, and the index of versions.
    /// A file's version changes with its text.
    static GameFiles Tables(const Content& content);
    /// These and the asset bundles, each in the folder of their version, and the index that names it. Also the news,
    /// and that the game is served and no maintenance announced.
    static GameFiles All(const Content& content);

    /// Into the folder of a web server, while it serves the version before. What the operators have written
    /// there stays: their notices, and at the end of the index the oldest app that may play, unless this content needs
    /// a newer one.
    void Write(const std::filesystem::path& folder) const;
    /// What lies there of the newest two versions. Throws when there is no index.
    static GameFiles Read(const std::filesystem::path& folder);
    /// Those of the version, by group. Throws when they aren't whole.
    std::map<std::string, Json> DesignTables() const;
    /// That may play: its major and minor version.
    std::pair<std::int32_t, std::int32_t> OldestApp() const;
    /// When it was packed there, and each notice written. Whoever compares them sees each change, whatever the clock
    /// said.
    using Times = std::array<std::filesystem::file_time_type, 3>;
    static Times TimesIn(const std::filesystem::path& folder);
};
