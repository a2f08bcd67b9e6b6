// The servers on their own, as a publisher's:
// standin-servers <content folder> <folder that `game --pack` wrote> <folder for what they keep>
// They keep their players there, and the file that leads clients to them. They run until they are interrupted.

#include "engine/files/FolderLock.hpp"
#include "engine/files/SafeFile.hpp"
#include "standin/DesignTables.hpp"
#include "standin/StandInServers.hpp"
#include "standin/WorldFile.hpp"
#include "standin/agent/Neighbours.hpp"
#include "standin/data/DataServer.hpp"
#include "standin/server/Relay.hpp"

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <exception>

int main(int count, char** arguments) {
    if (count != 4) {
        std::fprintf(stderr, "usage: %s <content folder> <packed files> <folder for what they keep>\n", arguments[0]);
        return EXIT_FAILURE;
    }
    try {
        // Blocked before any thread starts, so that none of them takes the signal.
        sigset_t ends;
        sigemptyset(&ends);
        sigaddset(&ends, SIGINT);
        sigaddset(&ends, SIGTERM);
        pthread_sigmask(SIG_BLOCK, &ends, nullptr);

        const std::filesystem::path folder = arguments[3];
        const SafeFile settings(folder / "servers.json");
        const FolderLock lock(folder);
        settings.Delete(); // that of the last run leads nowhere
        StandIn::SetDesignContent(Content(arguments[1]));
        const StandIn::TestAuthority authority;
        const StandIn::Relay relay;
        StandIn::DataServer data;
        StandIn::StandInServers servers({.tls = authority.Equip()});
        servers.Serve(data, StandIn::GameFiles::Read(arguments[2]));
        {
            const auto lock = servers.world.Lock();
            StandIn::AddRivals(servers.world);
            servers.world.relay = &relay;
        }
        const StandIn::WorldFile players(servers.world, folder / "world.json");
        settings.Replace(servers.SettingsWith(data, &authority), false);
        std::printf("%s leads here\n", (folder / "servers.json").c_str());
        std::fflush(stdout);
        int signal = 0;
        sigwait(&ends, &signal);
        return EXIT_SUCCESS;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return EXIT_FAILURE;
    }
}
