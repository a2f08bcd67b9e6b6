// A new player whose device goes off again and again: each launch is a process of its own, which kills itself in the
// middle of a frame that nobody has chosen. Whatever was cut off, the next launch goes on with the same account, and
// the last one comes home. Whoever has come home soon has come far, and uses whatever the game has, until that is cut
// off.

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "devtools/Explorer.hpp"
#include "engine/device/Device.hpp"
#include "protocol/messages/account/AccountMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/TutorialFunction.hpp"
#include "scenes/home/Home.hpp"
#include "standin/agent/GrownPlayer.hpp"
#include "support/client/PlayedDevice.hpp"
#include "support/engine/TemporaryFolder.hpp"

#include <cmath>
#include <csignal>
#include <cstdio>
#include <random>
#include <set>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

constexpr int NEVER = -1;
constexpr int AT_ACCOUNT = -2; // in the moment in which the device hears that it has one

/// Ends the process after so many frames.
class PowerCut : public Component {
public:
    int frames = NEVER;
    FIELDS(frames)

    void Update() override {
        if (frames >= 0 && frames-- == 0)
            std::raise(SIGKILL);
    }
};

/// Where he goes from home.
constexpr std::array PLACES{Home::TAG,
                            "StoryTop",
                            "GachaTop",
                            "SoulBoostBoardScene",
                            "PresentBoxScene",
                            "CharacterLvupScene",
                            "EquipCreate",
                            "EquipListAndSale",
                            "MissionSelect",
                            "Shop",
                            "ExchangeShopSelect",
                            "OnlineBattleTop",
                            "RankEventTop",
                            "FriendList",
                            "ItemBox"};

/// Until he is cut off. Returns 1 when the game gets stuck.
int PlayOn(PlayedDevice& device, const std::string& place) {
    Explorer player(device.game.GetApplication());
    try {
        player.ReachHome();
        player.Explore(place);
    } catch (const std::exception& error) {
        std::printf("%s\n", error.what());
        return 1;
    }
    return 0;
}

/// In the process of the device. Returns 0 at home, unless there is a place to go to.
int PlayLaunch(const std::string& servers, const std::string& folder, int frames, const std::string& place) {
    PlayedDevice device(ServerSettings(servers), folder);
    device.game.AddObject("power cut").Add<PowerCut>().frames = frames;
    if (frames == AT_ACCOUNT)
        ClientRequest::Instance()->onExchanged = Free([](std::uint16_t command, double) {
            if (command == Zephyk::Api::CreateUserRequest::CmdId)
                std::raise(SIGKILL);
        });
    device.Begin();
    if (!place.empty())
        return PlayOn(device, place);
    constexpr int MOST = 10; // home also explains itself on the way
    const auto isDone = [] { return TutorialFunction::GetState() == TutorialFunction::State::FinishedAll; };
    bool isHome = device.PlayTo(Home::TAG);
    for (int explanations = 0; isHome && !isDone() && explanations < MOST; explanations++) {
        device.PlayOn();
        isHome = device.PlayTo(Home::TAG);
    }
    for (const std::string& line : device.game.Log())
        std::printf("%s\n", line.c_str());
    std::printf("ends at %s\n", CurrentSceneTag().c_str());
    return isHome && isDone() ? 0 : 1;
}

/// The exit code of a process that plays a launch; below 0 when it was killed.
int Launch(const AllServers& servers, std::string folder, int frames, std::string place = "") {
    std::string program = "/proc/self/exe", settings = servers.game.SettingsWith(servers.data),
                count = std::to_string(frames);
    std::array<char*, 6> arguments{program.data(), settings.data(), folder.data(), count.data(), place.data(), nullptr};
    pid_t process = 0;
    if (posix_spawn(&process, program.c_str(), nullptr, nullptr, arguments.data(), environ) != 0)
        throw std::runtime_error("no process");
    int status = 0;
    waitpid(process, &status, 0);
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
}

/// A player who has just come home, and his device.
class Veteran {
public:
    /// Not one of the others.
    Veteran(AllServers& servers, const std::string& folder, std::set<std::int64_t>& others)
        : servers(servers), folder(folder) {
        const auto lock = servers.game.world.Lock();
        for (const auto& [id, account] : servers.game.world.accounts)
            if (others.insert(account.uid).second)
                StandIn::Grow(servers.game.world.GetPlayer(account.uid));
    }

    /// False when he can't come home any more.
    bool Play(std::mt19937& random) const {
        constexpr int LAUNCHES = 8, LONGEST = 8000; // frames
        for (int launch = 0; launch < LAUNCHES; launch++) {
            const std::string place = PLACES[random() % PLACES.size()];
            const int frames = int(random() % LONGEST), result = Launch(servers, folder, frames, place);
            std::printf("  %s, %d frames: %d\n", place.c_str(), frames, result);
            std::fflush(stdout);
            if (result > 0)
                return false;
        }
        return Launch(servers, folder, NEVER) == 0;
    }

private:
    AllServers& servers;
    const std::string folder;
};

/// Whoever has seen enough begins anew on another device.
int Play(int seed, int launches) {
    constexpr double LONGEST = 12.5; // in powers of two: most cuts come early, where the account is made
    std::mt19937 random(static_cast<unsigned>(seed));
    AllServers servers;
    auto folder = std::make_unique<TemporaryFolder>();
    std::size_t devices = 1;
    std::set<std::int64_t> veterans;
    for (int launch = 0; launch <= launches; launch++) {
        const double power = LONGEST * double(random()) / double(std::mt19937::max());
        const int frames = launch == launches ? NEVER : launch == 0 ? AT_ACCOUNT : int(std::exp2(power));
        const int result = Launch(servers, folder->Path(), frames);
        std::size_t accounts = 0;
        {
            const auto lock = servers.game.world.Lock();
            accounts = servers.game.world.accounts.size();
        }
        std::printf("launch %d, %d frames: %d, accounts: %zu of %zu\n", launch, frames, result, accounts, devices);
        std::fflush(stdout);
        if (result > 0 || accounts > devices || accounts + 1 < devices || (result == 0 && accounts != devices))
            return EXIT_FAILURE;
        if (result != 0 || launch == launches)
            continue;
        if (!Veteran(servers, folder->Path(), veterans).Play(random))
            return EXIT_FAILURE;
        folder = std::make_unique<TemporaryFolder>();
        devices++;
    }
    return EXIT_SUCCESS;
}

}

int main(int argc, char** argv) {
    if (argc == 5)
        return PlayLaunch(argv[1], argv[2], std::atoi(argv[3]), argv[4]);
    if (argc == 3)
        return Play(std::atoi(argv[1]), std::atoi(argv[2]));
    std::fprintf(stderr, "usage: random-launches <seed> <launches>\n");
    return EXIT_FAILURE;
}
