/*
 * Works out colours from sun, shade, lamps and haze. On already ends in InHaze, so its result must
 * not be hazed again; Framing leaves haze out.
 */
#include "figures/places/Light.hpp"

#include "figures/Numbers.hpp"
#include "figures/places/Site.hpp"

#include <algorithm>
#include <cmath>

Color Light::On(Color color, Vector3 normal, Vector3 at, float sunny) const {
    Color sum = Mix(look.shade, look.sun, Ramp(-0.2f, 0.55f, Dot(normal, SUNWARDS)) * sunny);
    for (const Lamp& lamp : lamps) {
        const Vector3 way = lamp.at - at;
        const float fade = std::max(0.0f, 1 - way.Length() / lamp.reach);
        const float facing = 0.35f + 0.65f * std::max(0.0f, Dot(normal, way.Normalized()));
        // Halfway to its reach, a lamp faced squarely gives 0.5 * 0.5 * 1.5 = 0.375 of its colour.
        const float power = fade * fade * facing * 1.5f;
        sum = {sum.r + lamp.color.r * power, sum.g + lamp.color.g * power, sum.b + lamp.color.b * power, 1};
    }
    // Near a lamp nothing turns plain white
    const auto limit = [](float x) { return x < 0.8f ? x : 0.8f + 0.2f * (1 - std::exp((0.8f - x) / 0.2f)); };
    return InHaze({limit(color.r * sum.r), limit(color.g * sum.g), limit(color.b * sum.b), 1}, at);
}

Color Light::InHaze(Color color, Vector3 at) const {
    const float far = (at - MIDDLE).Length();
    // hazeTo must differ from hazeFrom, or this divides by zero. Halfway between them the haze
    // already takes 0.69 of the colour, and never more than 0.92.
    const float part = std::clamp((far - look.hazeFrom) / (look.hazeTo - look.hazeFrom), 0.0f, 1.0f);
    const Color seen = Mix(color, look.haze, 0.92f * part * (2 - part));
    return {seen.r, seen.g, seen.b, color.a};
}

Color Light::Framing(Color color, Vector3 at) const {
    return color * Mix(WHITE, look.shade, 0.4f * Ramp(4.5f, 12, (at - MIDDLE).Length()));
}
