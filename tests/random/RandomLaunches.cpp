// A new player whose device goes off again and again: each launch is a process of its own, which kills itself in the
// middle of a frame that nobody has chosen. Whatever was cut off, the next launch goes on with the same account, and
// the last one comes home.

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/device/Device.hpp"
#include "requests/TutorialFunction.hpp"
#include "scenes/home/Home.hpp"
#include "support/client/PlayedDevice.hpp"
#include "support/engine/TemporaryFolder.hpp"

#include <cmath>
#include <csignal>
#include <cstdio>
#include <random>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

constexpr int NEVER = -1;

/// Ends the process after so many frames.
class PowerCut : public Component {
public:
    int frames = NEVER;
    FIELDS(frames)

    void Update() override {
        if (frames != NEVER && frames-- == 0)
            std::raise(SIGKILL);
    }
};

/// In the process of the device. Returns 0 at home.
int PlayLaunch(const ServerAddresses& servers, const std::string& folder, int frames) {
    PlayedDevice device(servers, folder);
    device.game.AddObject("power cut").Add<PowerCut>().frames = frames;
    device.Begin();
    constexpr int MOST = 10; // home also explains itself on the way
    const auto isDone = [] { return TutorialFunction::GetState() == TutorialFunction::State::FinishedAll; };
    bool isHome = device.PlayTo(Home::TAG);
    for (int explanations = 0; isHome && !isDone() && explanations < MOST; explanations++) {
        device.PlayOn();
        isHome = device.PlayTo(Home::TAG);
    }
    for (const std::string& line : device.game.Log())
        std::printf("%s\n", line.c_str());
    std::printf("ends at %s\n", SceneRoot::Instance()->CurrentSceneTag().c_str());
    return isHome && isDone() ? 0 : 1;
}

/// The exit code of a process that plays a launch; below 0 when it was killed.
int Launch(const ServerAddresses& servers, const std::string& folder, int frames) {
    std::string program = "/proc/self/exe", data = servers.data, port = std::to_string(servers.loginPort),
                place = folder, count = std::to_string(frames);
    std::array<char*, 6> arguments{program.data(), data.data(), port.data(), place.data(), count.data(), nullptr};
    pid_t process = 0;
    if (posix_spawn(&process, program.c_str(), nullptr, nullptr, arguments.data(), environ) != 0)
        throw std::runtime_error("no process");
    int status = 0;
    waitpid(process, &status, 0);
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
}

/// Whoever has come home begins anew on another device.
int Play(int seed, int launches) {
    constexpr double LONGEST = 12.5; // in powers of two: most cuts come early, where the account is made
    std::mt19937 random(static_cast<unsigned>(seed));
    AllServers servers;
    auto folder = std::make_unique<TemporaryFolder>();
    std::size_t devices = 1;
    for (int launch = 0; launch <= launches; launch++) {
        const double power = LONGEST * double(random()) / double(std::mt19937::max());
        const int frames = launch == launches ? NEVER : int(std::exp2(power));
        const int result = Launch(servers, folder->Path(), frames);
        const auto lock = servers.game.world.Lock();
        const std::size_t accounts = servers.game.world.accounts.size();
        std::printf("launch %d, %d frames: %d, accounts: %zu of %zu\n", launch, frames, result, accounts, devices);
        std::fflush(stdout);
        if (result > 0 || accounts > devices || accounts + 1 < devices || (result == 0 && accounts != devices))
            return EXIT_FAILURE;
        if (result == 0) {
            folder = std::make_unique<TemporaryFolder>();
            devices++;
        }
    }
    return EXIT_SUCCESS;
}

}

int main(int argc, char** argv) {
    if (argc == 5)
        return PlayLaunch({argv[1], std::atoi(argv[2])}, argv[3], std::atoi(argv[4]));
    if (argc == 3)
        return Play(std::atoi(argv[1]), std::atoi(argv[2]));
    std::fprintf(stderr, "usage: random-launches <seed> <launches>\n");
    return EXIT_FAILURE;
}
