#pragma once

#include "protocol/actors/Logger.hpp"

#include <mutex>
#include <utility>

/// Takes the console's place and keeps the messages.
class LogLines : public Quillet::Runtime::LogAppender {
public:
    static std::shared_ptr<LogLines> Listen() {
        auto lines = std::make_shared<LogLines>();
        Quillet::Runtime::Logger::AddAppender(lines);
        return lines;
    }

    std::string Signature() const override { return "Console"; }
    void DispatchEvent(const Quillet::Runtime::LogEvent& event) override {
        const std::lock_guard lock(mutex);
        all.push_back(event.Message);
    }
    std::vector<std::string> Take() {
        const std::lock_guard lock(mutex);
        return std::exchange(all, {});
    }

private:
    std::mutex mutex;
    std::vector<std::string> all;
};
