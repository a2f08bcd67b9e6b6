#pragma once

#include "engine/core/Pending.hpp"

#include <atomic>
#include <map>
#include <optional>
#include <string>

/// A file on its way. Its holder asks once a frame; it is given up when nobody holds it any more.
class HttpDownload {
public:
    bool IsDone() const { return isDone; }

    /// From 0 to 1. Without a known size it moves too, but is never 1 before the end.
    float Progress() const { return progress; }

    // What follows stands once it is done.

    /// Empty when all went well.
    const std::string& Error() const { return error; }
    /// The same for whoever looks after the server: such as that its certificate has expired.
    const std::string& Reason() const { return reason; }
    /// It was given up because nothing came.
    bool HasTimedOut() const { return hasTimedOut; }
    /// It was given up because it is larger than it may be.
    bool IsTooLarge() const { return isTooLarge; }
    const std::string& Body() const { return body; }
    /// By their names in capitals. "STATUS" holds the first line of the answer.
    const std::map<std::string, std::string>& Headers() const { return headers; }

private:
    friend class HttpClient;

    std::atomic<bool> isDone = false;
    std::atomic<float> progress = 0;
    std::string error, reason, body;
    bool hasTimedOut = false, isTooLarge = false;
    std::map<std::string, std::string> headers;
    std::optional<Pending> pending{std::in_place};
};
