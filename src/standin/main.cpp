// The stand-in servers on their own: standin [port of the login server] [file for the test authority's certificate]
// With a file they speak TLS. They run until they are interrupted, and forget everything then.

#include "standin/StandInServers.hpp"

#include <csignal>
#include <cstdio>
#include <exception>
#include <fstream>

int main(int count, char** arguments) {
    try {
        // Blocked before any thread starts, so that none of them takes the signal.
        sigset_t ends;
        sigemptyset(&ends);
        sigaddset(&ends, SIGINT);
        sigaddset(&ends, SIGTERM);
        pthread_sigmask(SIG_BLOCK, &ends, nullptr);

        StandIn::Server::Options options{.port = 34210};
        if (count > 1)
            options.port = static_cast<std::uint16_t>(std::stoi(arguments[1]));
        if (count > 2) {
            const StandIn::TestAuthority authority;
            std::ofstream(arguments[2]) << authority.RootPem();
            options.tls = authority.Equip();
        }
        const StandIn::StandInServers servers(options);
        std::printf("login server on port %d, agent server on port %d\n", servers.login.Port(), servers.agent.Port());
        std::fflush(stdout);
        int signal = 0;
        sigwait(&ends, &signal);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
