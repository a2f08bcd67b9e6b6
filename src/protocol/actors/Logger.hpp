#pragma once

#include "engine/format/Format.hpp"

#include <chrono>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Quillet::Runtime {

enum class LogLevel { Debug, Info, Warning, Error };

struct LogEvent {
    std::chrono::system_clock::time_point Time;
    LogLevel Level;
    std::string Message;

    /// "[Info] 12/24/2026 18:15:33 ..."
    std::string Line() const;
};

/// Takes the events of the log, on whichever thread they happen.
class LogAppender {
public:
    virtual ~LogAppender() = default;
    /// There is one appender of each signature.
    virtual std::string Signature() const = 0;
    virtual void DispatchEvent(const LogEvent& event) = 0;
};

class ConsoleLogAppender : public LogAppender {
public:
    std::string Signature() const override { return "Console"; }
    void DispatchEvent(const LogEvent& event) override;
};

/// What happens on the threads of the connections. Logging never fails. Until somebody adds an appender, events go to
/// the console.
class Logger {
public:
    using Arguments = std::vector<FormatValue>;

    /// Takes the place of the one with the same signature.
    static void AddAppender(std::shared_ptr<LogAppender> appender);

    static void Debug(std::string_view format, const Arguments& arguments = {}) {
        Write(LogLevel::Debug, format, arguments);
    }
    static void Info(std::string_view format, const Arguments& arguments = {}) {
        Write(LogLevel::Info, format, arguments);
    }
    static void Warn(std::string_view format, const Arguments& arguments = {}) {
        Write(LogLevel::Warning, format, arguments);
    }
    static void Error(std::string_view format, const Arguments& arguments = {}) {
        Write(LogLevel::Error, format, arguments);
    }

    /// The exception that is being handled, with its type and text.
    static void Exception();

private:
    static constexpr LogLevel THRESHOLD = LogLevel::Info;

    static void Write(LogLevel level, std::string_view format, const Arguments& arguments);
};

}
