#include "figures/Numbers.hpp"

#include <algorithm>
#include <cmath>

float Ramp(float from, float to, float value) {
    const float part = std::clamp((value - from) / (to - from), 0.0f, 1.0f);
    return part * part * (3 - 2 * part);
}

float Hash(int x, int y) {
    unsigned mixed = static_cast<unsigned>(x) * 374761393u + static_cast<unsigned>(y) * 668265263u;
    mixed = (mixed ^ mixed >> 13) * 1274126177u;
    return static_cast<float>((mixed ^ mixed >> 16) & 65535) / 65535;
}

float Noise(float x, float y) {
    const int i = static_cast<int>(std::floor(x)), j = static_cast<int>(std::floor(y));
    const float u = Ramp(0, 1, x - static_cast<float>(i)), v = Ramp(0, 1, y - static_cast<float>(j));
    return std::lerp(std::lerp(Hash(i, j), Hash(i + 1, j), u), std::lerp(Hash(i, j + 1), Hash(i + 1, j + 1), u), v);
}
