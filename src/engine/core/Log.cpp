#include "engine/core/Log.hpp"

#include "engine/core/LogPlace.hpp"

#include <cxxabi.h>

#include <cstdio>
#include <cstdlib>
#include <exception>
#include <memory>
#include <mutex>
#include <typeinfo>
#include <utility>

namespace {

struct Channel {
    std::mutex mutex;
    LogSink sink = [](const std::string& line) { std::fprintf(stderr, "%s\n", line.c_str()); };
};

/// Never destroyed: threads may log until the process ends.
Channel& TheChannel() {
    static Channel* const channel = new Channel;
    return *channel;
}

}

void Log(std::string_view source, std::string_view text) {
    const std::string line = LogPlace::Current() + std::string(source) + ": " + std::string(text);
    Channel& channel = TheChannel();
    const std::lock_guard lock(channel.mutex);
    channel.sink(line);
}

LogSink SetLogSink(LogSink sink) {
    Channel& channel = TheChannel();
    const std::lock_guard lock(channel.mutex);
    return std::exchange(channel.sink, std::move(sink));
}

std::string TypeName(const std::type_info& type) {
    const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                           &std::free);
    return name ? name.get() : type.name();
}

std::string ExceptionText() {
    try {
        throw;
    } catch (const std::exception& error) {
        return TypeName(typeid(error)) + ": " + error.what();
    } catch (...) {
        return "an exception of unknown type";
    }
}

void LogException(std::string_view source) {
    Log(source, ExceptionText());
}
