#include "graphics/effects/Procession.hpp"

#include "graphics/effects/EffectTime.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>

void Procession::Start() {
    for (int i = 0; i < count; i++)
        things.push_back(&Instantiate(i + 1 == count && !last.name.empty() ? last : thing, GetGameObject()));
    for (std::size_t i = 0; i + 1 < way.size(); i++)
        length += (way[i + 1] - way[i]).Length();
}

Procession::Place Procession::At(float walked) const {
    for (std::size_t i = 0; i + 1 < way.size(); i++) {
        const Vector3 step = way[i + 1] - way[i];
        const float far = step.Length();
        if (walked <= far || i + 2 == way.size())
            return {way[i] + step * (std::min(walked, far) / far), step * (1 / far)};
        walked -= far;
    }
    return {};
}

void Procession::LateUpdate() {
    constexpr float HOPS = 2.6f, GOLDEN = 2.399963f; // a second; an angle that never comes again
    time += EffectSeconds();
    for (std::size_t i = 0; i < things.size(); i++) {
        const auto number = float(i);
        const float walked = start + time * speed - number * distance;
        const bool isThere = walked >= length;
        const Place place = At(walked);
        const Vector3 aside = Cross({0, 1, 0}, place.ahead) * (width * std::sin(number * GOLDEN));
        const Vector3 around =
            mayGather ? Vector3{std::cos(number * GOLDEN), 0, std::sin(number * GOLDEN)} * (0.24f * std::sqrt(number))
                      : Vector3();
        const float arrival = std::clamp((walked - length) * 0.8f + 1, 0.0f, 1.0f);
        const float phase = std::sin((time * HOPS + number * 0.37f) * std::numbers::pi_v<float>);
        const float height = std::abs(phase) * hop * (isThere ? 0.35f : 1);
        Transform& transform = things[i]->GetTransform();
        transform.SetLocalPosition(place.at + Mix(aside, around, arrival) + Vector3{0, height, 0});
        transform.localRotation = Quaternion::Look(place.ahead);
        const float squash = 1 - 0.14f * (1 - std::abs(phase));
        transform.localScale = {2 - squash, squash, 2 - squash};
    }
}
