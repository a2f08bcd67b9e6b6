#include "engine/sound/Echo.hpp"

#include <algorithm>
#include <cmath>

Echo::Echo(const Settings& settings)
    : line(static_cast<std::size_t>(std::clamp(settings.delay, 0.001f, 2.0f) * MIX_RATE)), quietFor(line.size()),
      feedback(std::clamp(settings.feedback, 0.0f, 0.95f)) {}

void Echo::Add(std::span<const StereoSample> in, std::span<StereoSample> out) {
    constexpr float INAUDIBLE = 1e-6f; // numbers close to zero are slow to compute with
    const auto weaken = [this](float value) { return std::abs(value) < INAUDIBLE ? 0 : value * feedback; };
    for (std::size_t i = 0; i < in.size(); i++) {
        StereoSample& returned = line[place];
        out[i].left += returned.left;
        out[i].right += returned.right;
        returned = {in[i].left + weaken(returned.left), in[i].right + weaken(returned.right)};
        quietFor = returned.left == 0 && returned.right == 0 ? quietFor + 1 : 0;
        place = (place + 1) % line.size();
    }
}
