#pragma once

#include "engine/records/Json.hpp"

#include <map>
#include <string>
#include <string_view>

/// Where the servers of a deployment are: a file with fields of NetworkConfig, as JSON.
class ServerSettings {
public:
    /// Throws when no client could play with them, and names the field.
    explicit ServerSettings(std::string_view text);

    /// The host of the login server, which knows the accounts.
    const std::string& LoginServer() const { return loginServer; }

    /// What every client fetches there, by the field that leads to it.
    const std::map<std::string, std::string>& Files() const { return files; }

    /// The running game plays there.
    void Use() const;

private:
    const Json fields;
    std::string loginServer;
    std::map<std::string, std::string> files;
};
