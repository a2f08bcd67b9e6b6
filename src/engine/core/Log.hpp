#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <typeinfo>

/// The engine's own log channel. What the engine catches ends here; the game's debug switches don't reach it.
void Log(std::string_view source, std::string_view text);

/// Takes the lines of the channel in place of the standard error output, from any thread. Returns the one before.
using LogSink = std::function<void(const std::string& line)>;
LogSink SetLogSink(LogSink sink);

/// The name of a type as the source writes it.
std::string TypeName(const std::type_info& type);

/// Of the exception that is being handled: its type and text.
std::string ExceptionText();
/// Writes it.
void LogException(std::string_view source);

/// Runs foreign code. An exception is logged, and the caller goes on. False after an exception. The source is a text or
/// a HookName.
template <class Source, class Call>
bool Guard(const Source& source, Call&& call) {
    try {
        call();
        return true;
    } catch (...) {
        LogException(source);
        return false;
    }
}
