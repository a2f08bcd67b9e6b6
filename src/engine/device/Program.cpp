#include "engine/device/Program.hpp"

#include <csignal>
#include <cstdlib>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

Program::Program(std::vector<std::string> words) {
    std::vector<char*> arguments;
    for (std::string& word : words)
        arguments.push_back(word.data());
    arguments.push_back(nullptr);
    posix_spawnattr_t attributes; // it takes all signals, whatever this program blocks
    sigset_t none;
    sigemptyset(&none);
    posix_spawnattr_init(&attributes);
    posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETSIGMASK);
    posix_spawnattr_setsigmask(&attributes, &none);
    if (posix_spawnp(&process, arguments[0], nullptr, &attributes, arguments.data(), environ) != 0)
        result = EXIT_FAILURE;
    posix_spawnattr_destroy(&attributes);
}

std::optional<int> Program::Result() {
    int status = 0;
    if (const pid_t ended = result ? 0 : waitpid(process, &status, WNOHANG); ended != 0)
        result = ended == process && WIFEXITED(status) ? WEXITSTATUS(status) : EXIT_FAILURE;
    return result;
}

void Program::End(int signal) {
    if (result)
        return;
    kill(process, signal);
    waitpid(process, nullptr, 0);
    result = EXIT_FAILURE;
}
