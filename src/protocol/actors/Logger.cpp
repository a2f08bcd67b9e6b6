/*
 * Turns log calls from different threads into events and hands them to the registered appenders.
 * Write drops what is below the threshold, formats the rest and passes it to Dispatch, which works
 * through a copy of the shared list. An exception in formatting or in an appender becomes an error
 * event itself.
 */
#include "protocol/actors/Logger.hpp"

#include "engine/core/Log.hpp"

#include <array>
#include <cstdio>
#include <ctime>
#include <mutex>

namespace Quillet::Runtime {

namespace {

struct Appenders {
    std::mutex mutex;
    std::vector<std::shared_ptr<LogAppender>> list;
};

/// Never destroyed: threads may log until the process ends.
Appenders& TheAppenders() {
    static Appenders* const appenders = new Appenders;
    return *appenders;
}

// Returns a copy, so the lock is free while appenders run and one of them may log or add another
// without blocking itself.
std::vector<std::shared_ptr<LogAppender>> CurrentAppenders() {
    Appenders& appenders = TheAppenders();
    const std::lock_guard lock(appenders.mutex);
    // The console joins at the first event that finds the list empty, and stays beside appenders
    // added later.
    if (appenders.list.empty())
        appenders.list.push_back(std::make_shared<ConsoleLogAppender>());
    return appenders.list;
}

/// An appender that fails on the report of a failure is passed over.
void Dispatch(LogLevel level, const std::string& message, bool isReportOfFailure) {
    const LogEvent event{std::chrono::system_clock::now(), level, message};
    for (const std::shared_ptr<LogAppender>& appender : CurrentAppenders()) {
        try {
            appender->DispatchEvent(event);
        } catch (...) {
            // Stops the recursion at one level: a failure is reported to the appenders once, and
            // failures during that report end here.
            if (!isReportOfFailure)
                Dispatch(LogLevel::Error, ExceptionText(), true);
        }
    }
}

}

std::string LogEvent::Line() const {
    // Indexed by LogLevel, so the order must match the enum: Warning is 2 and gives the third
    // name.
    static constexpr std::array LEVELS{"Debug", "Info", "Warning", "Error"};
    const std::time_t seconds = std::chrono::system_clock::to_time_t(Time);
    std::tm local{};
    localtime_r(&seconds, &local);
    std::array<char, 32> time{};
    std::strftime(time.data(), time.size(), "%m/%d/%Y %H:%M:%S", &local);
    return std::string("[") + LEVELS[static_cast<std::size_t>(Level)] + "] " + time.data() + " " + Message;
}

void ConsoleLogAppender::DispatchEvent(const LogEvent& event) {
    std::fprintf(stderr, "%s\n", event.Line().c_str()); // at once, also into a file
}

void Logger::AddAppender(std::shared_ptr<LogAppender> appender) {
    Appenders& appenders = TheAppenders();
    const std::lock_guard lock(appenders.mutex);
    std::erase_if(appenders.list, [&](const auto& other) { return other->Signature() == appender->Signature(); });
    appenders.list.push_back(std::move(appender));
}

void Logger::Write(LogLevel level, std::string_view format, const Arguments& arguments) {
    if (level < THRESHOLD)
        return;
    try {
        // Without arguments the text is not parsed, so braces in it come out as they are.
        Dispatch(level, arguments.empty() ? std::string(format) : Format(format, arguments, Culture::Invariant()),
                 false);
    } catch (...) {
        Exception();
    }
}

void Logger::Exception() {
    Dispatch(LogLevel::Error, ExceptionText(), false);
}

}
