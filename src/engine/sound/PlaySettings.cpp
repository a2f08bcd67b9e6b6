#include "engine/sound/PlaySettings.hpp"

#include <algorithm>
#include <ranges>

void PlaySettings::SetControl(Control control) {
    std::erase_if(controls, [&control](const Control& other) {
        return other.name == control.name && other.number == control.number;
    });
    controls.push_back(std::move(control));
}

const float* PlaySettings::FindControl(const std::string& name, int number) const {
    for (const Control& control : std::views::reverse(controls))
        if (control.name.empty() ? control.number == number : control.name == name)
            return &control.value;
    return nullptr;
}
