#include "standin/WorldFile.hpp"

#include "engine/core/Log.hpp"
#include "engine/files/SafeFile.hpp"
#include "standin/World.hpp"

#include <condition_variable>

namespace StandIn {

WorldFile::WorldFile(World& world, std::filesystem::path file) : world(world), path(std::move(file)) {
    Guard("servers' file", [this] {
        const auto lock = this->world.Lock();
        if (const auto text = SafeFile(path).Read())
            this->world.FromText(*text);
    });
    writer = std::jthread([this](std::stop_token end) { Run(std::move(end)); });
}

WorldFile::~WorldFile() {
    writer.request_stop();
    writer.join();
    Write();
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
    Guard("servers' file", [&] { SafeFile(path).Replace(text); });
    written = std::move(text);
}

}
