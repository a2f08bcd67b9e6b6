#pragma once

#include <csignal>
#include <sys/resource.h>

/// No file of this process can grow past the size, as on a full disk.
class FullDisk {
public:
    explicit FullDisk(rlim_t size) {
        getrlimit(RLIMIT_FSIZE, &before);
        const rlimit limit{size, before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &limit);
    }
    ~FullDisk() {
        setrlimit(RLIMIT_FSIZE, &before);
        std::signal(SIGXFSZ, handlerBefore);
    }

private:
    rlimit before{};
    void (*handlerBefore)(int) = std::signal(SIGXFSZ, SIG_IGN);
};
