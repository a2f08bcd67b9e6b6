// The stand-in servers on their own:
// standin-servers <content folder> [port of the login server] [file for the test authority's certificate]
// With a file the login and the agent server speak TLS. They run until they are interrupted, and forget everything
// then.

#include "standin/StandInServers.hpp"
#include "standin/data/DataServer.hpp"

#include <csignal>
#include <cstdio>
#include <exception>
#include <fstream>

int main(int count, char** arguments) {
    if (count < 2) {
        std::fprintf(stderr, "usage: %s <content folder> [port] [certificate file]\n", arguments[0]);
        return 1;
    }
    try {
        // Blocked before any thread starts, so that none of them takes the signal.
        sigset_t ends;
        sigemptyset(&ends);
        sigaddset(&ends, SIGINT);
        sigaddset(&ends, SIGTERM);
        pthread_sigmask(SIG_BLOCK, &ends, nullptr);

        StandIn::Server::Options options{.port = 34210};
        if (count > 2)
            options.port = static_cast<std::uint16_t>(std::stoi(arguments[2]));
        if (count > 3) {
            const StandIn::TestAuthority authority;
            std::ofstream(arguments[3]) << authority.RootPem();
            options.tls = authority.Issue();
        }
        const StandIn::StandInServers servers(options);
        StandIn::DataServer data;
        const std::int32_t version = data.ServeMasterFiles(Content(arguments[1]));
        std::printf("login server on port %d, agent server on port %d, data server at %s with tables of version %d\n",
                    servers.login.Port(), servers.agent.Port(), data.Address().c_str(), version);
        std::fflush(stdout);
        int signal = 0;
        sigwait(&ends, &signal);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
