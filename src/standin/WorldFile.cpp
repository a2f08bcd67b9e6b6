#include "standin/WorldFile.hpp"

#include "engine/core/Log.hpp"
#include "engine/files/SafeFile.hpp"
#include "standin/World.hpp"

#include <condition_variable>

namespace StandIn {

WorldFile::WorldFile(World& world, std::filesystem::path file) : world(world), path(std::move(file)) {
    Read();
    writer = std::jthread([this](std::stop_token end) { Run(std::move(end)); });
}

WorldFile::~WorldFile() {
    writer.request_stop();
    writer.join();
    Write();
}

/// The file or, when that is damaged, the one before it.
void WorldFile::Read() {
    const SafeFile file(path);
    const auto take = [this](const std::optional<std::string>& text) {
        const auto lock = world.Lock();
        if (text)
            world.FromText(*text);
    };
    if (Guard("servers' file", [&] { take(file.Read()); }))
        return;
    Guard("servers' file", [&] { file.SetAside(); }); // somebody may still mend it
    Guard("servers' previous file", [&] { take(file.ReadPrevious()); });
}

void WorldFile::Run(std::stop_token end) {
    constexpr std::chrono::seconds PAUSE{1};
    std::mutex mutex;
    std::unique_lock lock(mutex);
    std::condition_variable_any never;
    while (!never.wait_for(lock, end, PAUSE, [&end] { return end.stop_requested(); }))
        Write();
}

void WorldFile::Write() {
    std::string text;
    {
        const auto lock = world.Lock();
        text = world.ToText();
    }
    if (text == written)
        return;
    if (Guard("servers' file", [&] { SafeFile(path).Replace(text); })) // else it is tried again
        written = std::move(text);
}

}
