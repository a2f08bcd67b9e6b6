// The servers on their own, as a publisher's:
// standin-servers <folder that `game --pack` wrote> <folder for what they keep>
// They keep their players there, and the file that leads clients to them, also when they are started anew. They run
// until they are interrupted. Whatever is packed meanwhile is served from then on.

#include "engine/files/FolderLock.hpp"
#include "engine/files/SafeFile.hpp"
#include "engine/records/FileRecords.hpp"
#include "standin/DesignTables.hpp"
#include "standin/StandInServers.hpp"
#include "standin/WorldFile.hpp"
#include "standin/agent/Neighbours.hpp"
#include "standin/agent/Outage.hpp"
#include "standin/data/DataServer.hpp"
#include "standin/server/Relay.hpp"

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <exception>

namespace {

/// By what clients know them, from one start to the next.
struct Identity {
    std::uint16_t loginPort = 0, dataPort = 0;
    std::string authority;
    FIELDS(loginPort, dataPort, authority)
};

/// Since 1970, as the servers count.
std::int64_t MillisecondsOf(std::filesystem::file_time_type time) {
    using namespace std::chrono;
    return duration_cast<milliseconds>(file_clock::to_sys(time).time_since_epoch()).count();
}

/// False once the signal has come.
bool Wait(const sigset_t& ends) {
    constexpr timespec A_SECOND{1, 0};
    return sigtimedwait(&ends, nullptr, &A_SECOND) < 0;
}

}

int main(int count, char** arguments) {
    if (count != 3) {
        std::fprintf(stderr, "usage: %s <packed files> <folder for what they keep>\n", arguments[0]);
        return EXIT_FAILURE;
    }
    try {
        // Blocked before any thread starts, so that none of them takes the signal.
        sigset_t ends;
        sigemptyset(&ends);
        sigaddset(&ends, SIGINT);
        sigaddset(&ends, SIGTERM);
        pthread_sigmask(SIG_BLOCK, &ends, nullptr);
        std::signal(SIGHUP, SIG_IGN); // whoever closes the terminal closes the game for nobody

        const std::filesystem::path packed = arguments[1], folder = arguments[2];
        const SafeFile settings(folder / "servers.json"), known(folder / "identity.json");
        const FolderLock lock(folder);
        settings.Delete(); // until they answer again it leads nowhere
        const std::optional<std::string> before = known.Read();
        const Identity last = before ? FromJsonText<Identity>(*before)
                                     : Identity{.loginPort = StandIn::Socket::FindLastingPort(),
                                                .dataPort = StandIn::Socket::FindLastingPort(),
                                                .authority = {}};
        const StandIn::TestAuthority authority =
            last.authority.empty() ? StandIn::TestAuthority() : StandIn::TestAuthority(last.authority);
        StandIn::Relay relay;
        StandIn::DataServer data(last.dataPort);
        StandIn::StandInServers servers({.port = last.loginPort, .tls = authority.Equip(), .isOpen = false});
        known.Replace(ToJsonText(Identity{servers.login.Port(), data.Port(), authority.Pem()}), false);

        GameFiles::Times served;
        const auto serve = [&] {
            const GameFiles::Times newest = GameFiles::TimesIn(packed);
            GameFiles files = GameFiles::Read(packed);
            if (files.version != servers.world.versions.tables) { // else only a notice has changed
                StandIn::DesignGroups tables = StandIn::ReadDesignContent(files);
                const auto lock = servers.world.Lock(); // no request finds some of the old ones and some of the new
                StandIn::SetDesignContent(std::move(tables));
            }
            servers.Serve(data, std::move(files));
            served = newest;
        };
        serve();
        {
            const auto lock = servers.world.Lock();
            StandIn::AddRivals(servers.world);
            servers.world.relay = &relay;
        }
        const std::filesystem::path kept = folder / "world.json";
        const std::int64_t lastWritten = exists(kept) ? MillisecondsOf(last_write_time(kept)) : servers.world.Now();
        const StandIn::WorldFile players(servers.world, kept);
        {
            const auto lock = servers.world.Lock();
            StandIn::GoOnAfterOutage(servers.world, lastWritten);
        }
        servers.login.Open(); // whoever came earlier would find a stranger's game
        settings.Replace(servers.SettingsWith(data, &authority), false);
        std::printf("%s leads here\n", (folder / "servers.json").c_str());
        std::fflush(stdout);
        for (std::string trouble; Wait(ends);) // what fails is tried again, and told once
            if (GameFiles::TimesIn(packed) != served)
                try {
                    serve();
                    trouble.clear();
                } catch (const std::exception& error) {
                    if (trouble != error.what())
                        std::fprintf(stderr, "what was packed: %s\n", (trouble = error.what()).c_str());
                }
        // A new start is what many try first when the disk is full.
        const auto isKept = [&world = servers.world] {
            const auto lock = world.Lock();
            return world.keep();
        };
        for (bool isTold = false; !isKept(); isTold = true) {
            if (!isTold)
                std::fprintf(stderr, "The servers end once their players can be written: make room. At a second signal "
                                     "they end without it, and what can't be written is lost.\n");
            if (!Wait(ends))
                return EXIT_FAILURE;
        }
        return EXIT_SUCCESS;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return EXIT_FAILURE;
    }
}
