#pragma once

#include <string>

/// What stands in the address of a web page.
struct WebAddress {
    /// As a value in the query of another address.
    static std::string Escape(const std::string& text);
    /// From the query; empty when it isn't there.
    static std::string GetValue(const std::string& address, const std::string& name);
    /// Whether it lies on that server: scheme, host and port are the same. The server has no "/" at its end.
    static bool IsOn(const std::string& address, const std::string& server);
};
