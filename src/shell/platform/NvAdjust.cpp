#include "shell/platform/NvAdjust.hpp"

#include "engine/Application.hpp"
#include "engine/device/Device.hpp"

namespace {

AttributionService& Service() {
    return Application::Current().GetDevice().attribution;
}

}

void NvAdjust::Init() {
    Service().isStarted = true;
}

void NvAdjust::TrackEvent(const std::string& event) {
    if (Service().isStarted && !event.empty())
        Service().events.push_back(event);
}

void NvAdjust::AddSessionCallbackParameter(const std::string& key, const std::string& value) {
    if (Service().isStarted)
        Service().parameters[key] = value;
}
