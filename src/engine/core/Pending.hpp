#pragma once

#include <chrono>

/// Held by whatever waits for a thread, a file or a socket. The test bench lets no game time pass while one is out, so
/// that a slow machine does not run into a time-out. Each copy counts for itself.
class Pending {
public:
    Pending();
    Pending(const Pending&) : Pending() {}
    Pending& operator=(const Pending&) = default;
    ~Pending();

    /// False when one was still out at the end of the time.
    static bool WaitForAll(std::chrono::milliseconds longest);
};
