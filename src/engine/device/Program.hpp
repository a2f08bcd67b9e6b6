#pragma once

#include <optional>
#include <string>
#include <sys/types.h>
#include <vector>

/// Another program, which runs on when this object goes.
class Program {
public:
    /// Its name or path, then its arguments, which no shell gets to see.
    explicit Program(std::vector<std::string> words);

    bool IsRunning() { return !Result(); }
    /// Its exit code once it has ended; another one than 0 when it isn't there.
    std::optional<int> Result();
    /// With a signal. Returns once it has ended.
    void End(int signal);

private:
    pid_t process = 0;
    std::optional<int> result;
};
