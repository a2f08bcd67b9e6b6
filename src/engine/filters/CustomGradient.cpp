#include "engine/filters/CustomGradient.hpp"

namespace {

float Mix(float a, float b, float part) {
    return std::lerp(a, b, part);
}

auto EvaluateKeys(const auto& keys, const auto& valueOf, float time) {
    const auto timeOf = [](const auto& key) { return key.time; };
    const auto& before = CustomGradient::FindNearestOrLess(keys, timeOf, time);
    const auto& after = CustomGradient::FindNearestOrMore(keys, timeOf, time);
    if (time == before.time || before.time == after.time)
        return valueOf(before);
    return Mix(valueOf(before), valueOf(after),
               std::clamp((time - before.time) / (after.time - before.time), 0.0f, 1.0f));
}

/// Hue, saturation and brightness, each from 0 to 1.
Vector3 ToHsv(Color color) {
    const float most = std::max({color.r, color.g, color.b}), span = most - std::min({color.r, color.g, color.b});
    if (span <= 0)
        return {0, 0, most};
    const float sixths = most == color.r   ? (color.g - color.b) / span
                         : most == color.g ? (color.b - color.r) / span + 2
                                           : (color.r - color.g) / span + 4;
    return {sixths / 6 - std::floor(sixths / 6), span / most, most};
}

Color FromHsv(Vector3 hsv, float alpha) {
    const auto channel = [&](float from) {
        const float sixths = std::fmod(hsv.x * 6 + from, 6.0f);
        const float part = hsv.z * (1 - hsv.y * std::clamp(std::min(sixths, 4 - sixths), 0.0f, 1.0f));
        return std::clamp(part, 0.0f, 1.0f);
    };
    return {channel(5), channel(3), channel(1), std::clamp(alpha, 0.0f, 1.0f)};
}

}

Color CustomGradient::Evaluate(float time) const {
    constexpr float STEPS = 255;
    if (colorKeys.empty() || alphaKeys.empty())
        return {};
    const float at = std::floor(std::clamp(time, 0.0f, 1.0f) * STEPS) / STEPS;
    const Vector3 hsv = ToHsv(EvaluateKeys(colorKeys, [](const auto& key) { return key.color; }, at));
    const float alpha = EvaluateKeys(alphaKeys, [](const auto& key) { return key.alpha; }, at);
    const auto bend = [](const AnimationCurve& curve, float value) {
        return curve.IsEmpty() ? value : curve.Evaluate(value);
    };
    const float hue = bend(_hChannel, hsv.x);
    return FromHsv({hue - std::floor(hue), bend(_sChannel, hsv.y), bend(_vChannel, hsv.z)}, bend(_alphaChannel, alpha));
}
