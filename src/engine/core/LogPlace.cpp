#include "engine/core/LogPlace.hpp"

#include <utility>

namespace {

thread_local const LogPlace* current = nullptr;

}

LogPlace::LogPlace(std::string file) : file(std::move(file)), outer(std::exchange(current, this)) {}

LogPlace::~LogPlace() {
    current = outer;
}

std::string LogPlace::Current() {
    return current ? current->file + ": " : "";
}
