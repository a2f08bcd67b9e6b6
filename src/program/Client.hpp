#pragma once

#include "engine/Application.hpp"
#include "engine/device/Machine.hpp"
#include "program/Arguments.hpp"
#include "program/LocalServers.hpp"
#include "requests/ServerSettings.hpp"

#include <memory>

/// Whom the game is played with.
struct Hosts {
    ServerSettings settings;
    std::shared_ptr<LocalServers> local; // none when they run elsewhere
    std::int64_t sample = 0;             // who plays in a folder without an account; 0: somebody new
};

/// A device with the app.
class Client {
public:
    Client(const Content& content, const Arguments& arguments);

    /// From the first screen on.
    void Begin(const Hosts& hosts, const Arguments& arguments);

    Application application;
    Machine machine{application.GetDevice()};

private:
    bool SignIn(const Hosts& hosts, bool isNew);
};
