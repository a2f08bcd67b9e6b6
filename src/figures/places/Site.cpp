#include "figures/places/Site.hpp"

#include <algorithm>
#include <cmath>

Vector3 Around(float angle, float radius, float height) {
    return MIDDLE + Vector3{std::cos(angle) * radius, height, std::sin(angle) * radius};
}

float Spots(Vector3 at) {
    const float large = Noise(at.x * 0.45f + 5, at.z * 0.45f), small = Noise(at.x * 1.3f, at.z * 1.3f);
    return Ramp(0.3f, 0.75f, large * 0.65f + small * 0.35f);
}

void Paint(SpaceVertex& corner, Color color) {
    const auto byte = [](float part) { return static_cast<std::uint8_t>(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); };
    corner.color = {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

void SetSway(SpaceVertex& corner, float metres) {
    constexpr float MOST = 0.5f;
    corner.uv[0] = static_cast<std::uint16_t>(std::clamp(metres / MOST, 0.0f, 1.0f) * 65535);
}

Site::Site(const StageLook& look, std::vector<Lamp> lamps)
    : look(look), light(look, std::move(lamps)), dice(look.seed) {
    mesh.outline = 0;
    ground = [this](Vector3 at) {
        return light.Framing(Mix(this->look.ground, this->look.second, Spots(at) * 0.5f), at);
    };
}

void Site::Put(const Spot& spot, const std::function<void()>& build) {
    const std::size_t firstCorner = mesh.Vertices().size(), firstIndex = mesh.Indices().size();
    build();
    const float x = std::cos(spot.turn), z = std::sin(spot.turn);
    const auto turned = [&](Vector3 way) { return Vector3{way.x * x - way.z * z, way.y, way.x * z + way.z * x}; };
    for (std::size_t i = firstCorner; i < mesh.Vertices().size(); i++) {
        SpaceVertex& corner = mesh.Vertices()[i];
        corner.position = turned(corner.position) * spot.size + spot.at;
        corner.normal = turned(corner.normal);
    }
    for (Wheel& wheel : wheels)
        if (wheel.first >= firstCorner) {
            wheel.hub = turned(wheel.hub) * spot.size + spot.at;
            wheel.turn = spot.turn;
        }
    if (spot.hasShadow)
        CastShadow(firstCorner, firstIndex);
}

void Site::CastShadow(std::size_t firstCorner, std::size_t firstIndex) {
    constexpr float HEIGHT = 0.014f; // below the fighters' own shadows
    constexpr float REACH = 17;      // farther away nobody sees it
    const std::size_t end = mesh.Indices().size();
    std::vector<std::size_t> thrown(mesh.Vertices().size() - firstCorner); // the shadows of its corners, or 0
    const auto shadowOf = [&](std::size_t corner) {
        std::size_t& found = thrown[corner - firstCorner];
        if (found == 0) {
            const Vector3 from = mesh.Vertices()[corner].position;
            const Vector3 on = from - SUNWARDS * (std::max(from.y, 0.0f) / SUNWARDS.y), at{on.x, HEIGHT, on.z};
            found = mesh.AddCorner(at, Unlit(ShadeAt(at, 0)), {}, UP);
        }
        return found;
    };
    for (std::size_t i = firstIndex; i < end; i += 3) {
        const std::array<std::size_t, 3> corners{mesh.Indices()[i], mesh.Indices()[i + 1], mesh.Indices()[i + 2]};
        const SpaceVertex &a = mesh.Vertices()[corners[0]], &b = mesh.Vertices()[corners[1]],
                          &c = mesh.Vertices()[corners[2]];
        const bool isSunny = Dot(Cross(b.position - a.position, c.position - a.position), SUNWARDS) > 1e-5f;
        const bool isSmall = a.uv[0] > 0; // leaves and blades sway at their first corner, and are too many
        if (isSunny && !isSmall && (a.position - MIDDLE).Length() < REACH)
            mesh.Triangle(shadowOf(corners[0]), shadowOf(corners[1]), shadowOf(corners[2]));
    }
}

Color Site::ShadeAt(Vector3 at, float sunny) const {
    return light.On(ground({at.x, 0, at.z}), UP, at, sunny);
}

bool Site::IsFree(Vector3 at, float room) {
    return (at - Vector3{0, 0, 0}).Length() >= room && (at - Vector3{0, 0, 8}).Length() >= room;
}

bool Site::IsInTheWay(Vector3 at) {
    constexpr float ROOM = 3;
    return std::hypot(at.x - CAMERA.x, at.z - CAMERA.z) < ROOM ||
           std::hypot(at.x - OTHER_CAMERA.x, at.z - OTHER_CAMERA.z) < ROOM;
}

void Site::Turn(std::size_t firstCorner, Vector3 hub, float speed) {
    wheels.push_back({.first = firstCorner, .end = mesh.Vertices().size(), .hub = hub, .speed = speed});
}

void Site::Complete() {
    constexpr std::uint8_t LIT = 200; // glowing and unlit corners have less
    constexpr float FASTEST = 4;
    for (SpaceVertex& corner : mesh.Vertices()) {
        if (corner.color[3] > LIT) {
            const Color own{static_cast<float>(corner.color[0]) / 255, static_cast<float>(corner.color[1]) / 255,
                            static_cast<float>(corner.color[2]) / 255, 1};
            Paint(corner, Unlit(light.On(own, corner.normal, corner.position)));
        }
        corner.normal = {}; // it has done its work: from now on it tells the shader what turns
    }
    for (const Wheel& wheel : wheels)
        for (std::size_t i = wheel.first; i < wheel.end; i++) {
            SpaceVertex& corner = mesh.Vertices()[i];
            const Vector3 arm = corner.position - wheel.hub;
            corner.normal = {arm.x * std::cos(wheel.turn) + arm.z * std::sin(wheel.turn), arm.y, wheel.turn};
            corner.uv[1] = static_cast<std::uint16_t>(wheel.speed / FASTEST * 65535);
        }
}
