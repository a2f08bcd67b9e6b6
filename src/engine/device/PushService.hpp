#pragma once

#include <map>
#include <string>

/// The outside service whose operators send messages to devices. Here it only notes what it is told.
struct PushService {
    bool isThere = true;
    std::string application, credential, sender; // it runs once it knows them
    std::map<std::string, std::string> tags;     // by which the operators choose devices

    bool IsRunning() const { return !application.empty(); }
};
