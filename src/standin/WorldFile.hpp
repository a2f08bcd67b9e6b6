#pragma once

#include <filesystem>
#include <mutex>
#include <stop_token>
#include <string>
#include <thread>

namespace StandIn {

class World;

/// Keeps what the servers know of their players in a file, from one run to the next. It is written while they run, too:
/// whoever kills them loses a moment.
class WorldFile {
public:
    /// Brings back what is in the file.
    WorldFile(World& world, std::filesystem::path path);
    WorldFile(const WorldFile&) = delete;
    WorldFile& operator=(const WorldFile&) = delete;
    ~WorldFile();

private:
    void Read();
    void Run(std::stop_token end);
    bool Write(std::unique_lock<std::mutex> lock);

    World& world;
    const std::filesystem::path path;
    std::mutex writing; // taken under the world's lock, so that the newest text comes last
    std::string written;
    std::jthread writer;
};

}
