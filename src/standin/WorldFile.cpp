#include "standin/WorldFile.hpp"

#include "engine/core/Log.hpp"
#include "engine/files/SafeFile.hpp"
#include "standin/World.hpp"

#include <condition_variable>

namespace StandIn {

WorldFile::WorldFile(World& world, std::filesystem::path file) : world(world), path(std::move(file)) {
    Read();
    {
        const auto lock = world.Lock();
        world.keep = [this] { return Write({}); };
    }
    writer = std::jthread([this](std::stop_token end) { Run(std::move(end)); });
}

WorldFile::~WorldFile() {
    writer.request_stop();
    writer.join();
    auto lock = world.Lock();
    world.keep = [] { return false; }; // nothing that still comes would be known at the next start
    Write(std::move(lock));
}

/// The file or, when that is damaged or gone, the one before it.
void WorldFile::Read() {
    const SafeFile file(path);
    bool isThere = true;
    const auto take = [&](const std::optional<std::string>& text) {
        const auto lock = world.Lock();
        isThere = text.has_value();
        if (isThere)
            world.FromText(*text);
    };
    const bool isSound = Guard("servers' file", [&] { take(file.Read()); });
    if (isSound && isThere)
        return;
    if (!isSound)
        Guard("servers' file", [&] { file.SetAside(); }); // somebody may still mend it
    Guard("servers' previous file", [&] { take(file.ReadPrevious()); });
}

void WorldFile::Run(std::stop_token end) {
    constexpr std::chrono::seconds PAUSE{1};
    std::mutex mutex;
    std::unique_lock lock(mutex);
    std::condition_variable_any never;
    while (!never.wait_for(lock, end, PAUSE, [&end] { return end.stop_requested(); }))
        Write(world.Lock());
}

/// Gives the world's lock back before the disk takes its time. Whoever passes none keeps it for as long.
bool WorldFile::Write(std::unique_lock<std::mutex> lock) {
    std::string text = world.ToText();
    const std::lock_guard turn(writing);
    lock = {};
    const bool isKept = text == written || Guard("servers' file", [&] { SafeFile(path).Replace(text); });
    if (isKept) // else it is tried again
        written = std::move(text);
    return isKept;
}

}
