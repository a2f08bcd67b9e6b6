#pragma once

#include <string>

/// While it lives, what this thread logs begins with a file, for it lies there: "data/action/common.json: …".
class LogPlace {
public:
    explicit LogPlace(std::string file);
    LogPlace(const LogPlace&) = delete;
    LogPlace& operator=(const LogPlace&) = delete;
    ~LogPlace();

    /// With ": "; empty where no file is read.
    static std::string Current();

private:
    const std::string file;
    const LogPlace* const outer;
};
