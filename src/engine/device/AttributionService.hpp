#pragma once

#include <map>
#include <string>
#include <vector>

/// The outside service that tells which advertisement brought a player. Here it only notes what it is told.
struct AttributionService {
    bool isStarted = false;
    std::vector<std::string> events;
    std::map<std::string, std::string> parameters; // of the session
};
