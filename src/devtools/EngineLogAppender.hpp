#pragma once

#include "engine/device/MediaIndex.hpp"
#include "protocol/actors/Logger.hpp"

#include <filesystem>
#include <memory>
#include <mutex>

/// Keeps what happens on the threads of the connections out of the console, once it is the only appender. It takes the
/// place of the one with a file, and that one its place.
class EngineLogAppender : public Quillet::Runtime::LogAppender {
public:
    std::string Signature() const override { return "Engine"; }
    void DispatchEvent(const Quillet::Runtime::LogEvent&) override {}
};

/// Writes it into a file, line by line, so that nothing is lost when the game crashes. An empty line stands between two
/// runs. A device without room only loses lines.
class EngineLogAppenderWithFile : public EngineLogAppender {
public:
    /// Without a path nothing is written. The index learns of a file that is new.
    explicit EngineLogAppenderWithFile(std::filesystem::path logPath, std::shared_ptr<MediaIndex> index = nullptr);

    void DispatchEvent(const Quillet::Runtime::LogEvent& event) override { SerializeLogMsg(event.Line()); }

private:
    void SerializeLogMsg(const std::string& log);

    const std::filesystem::path logPath;
    const std::shared_ptr<MediaIndex> index;
    std::mutex mutex; // events come from many threads
};
