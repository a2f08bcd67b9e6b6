#include "figures/places/Sky.hpp"

#include <algorithm>
#include <cmath>

namespace {

void AddRidge(Site& site, const Ridge& ridge) {
    constexpr std::size_t SIDES = 160;
    const StageLook& look = site.look;
    const std::size_t first = site.mesh.Vertices().size();
    for (std::size_t i = 0; i < SIDES; i++) {
        const float angle = 2 * PI * static_cast<float>(i) / SIDES;
        const float x = std::cos(angle) * ridge.waves + ridge.seed * 7,
                    y = std::sin(angle) * ridge.waves + ridge.seed * 3;
        const float part = Noise(x, y) * (1 - ridge.rough) + Noise(x * 9, y * 9) * ridge.rough;
        const float top = ridge.low + (ridge.high - ridge.low) * part;
        const float sunny = 0.5f - 0.5f * std::cos(angle - std::atan2(SUNWARDS.z, SUNWARDS.x));
        const Color own = Mix(Mix(ridge.color, ridge.color * look.shade, 0.35f * (1 - sunny)), look.haze, 0.1f);
        for (const auto& [height, haze] :
             {std::pair(ridge.foot, 0.72f), {std::lerp(ridge.foot, top, 0.45f), 0.35f}, {top, 0.0f}})
            site.mesh.AddCorner(Around(angle, ridge.radius, height), Unlit(Mix(own, look.haze, haze)), {}, UP);
    }
    for (std::size_t i = 0; i < SIDES; i++)
        for (std::size_t row = 0; row < 2; row++) {
            const std::size_t a = first + i * 3 + row, b = first + (i + 1) % SIDES * 3 + row;
            site.mesh.Quad(a, b, b + 1, a + 1);
        }
}

/// Round above, dissolving below.
struct Cloud {
    Vector3 at;
    float wide, high;
    float drift = 0.003f;
};

struct Puff {
    float x, y, radius;
};

/// How far the outline around all puffs is from (0, middle) on the way (x, y).
float OutlineOf(const std::vector<Puff>& puffs, float middle, float x, float y) {
    float out = 0;
    for (const Puff& puff : puffs) {
        const float dy = puff.y - middle, along = puff.x * x + dy * y;
        const float rest = puff.radius * puff.radius - (puff.x * puff.x + dy * dy - along * along);
        if (rest > 0)
            out = std::max(out, along + std::sqrt(rest));
    }
    return out;
}

void AddCloud(Site& site, const Cloud& cloud) {
    constexpr std::size_t SIDES = 26;
    // Rings from its middle to its edge, and their alpha
    constexpr std::array PARTS{std::pair(0.7f, 1.0f), std::pair(0.975f, 1.0f), std::pair(1.03f, 0.0f)};
    const StageLook& look = site.look;
    const auto& [at, wide, high, drift] = cloud;
    std::vector<Puff> puffs;
    const int count = 5 + static_cast<int>(site.dice() * 3);
    for (int i = 0; i < count; i++) {
        const float part = (static_cast<float>(i) + 0.5f) / static_cast<float>(count) * 2 - 1;
        const float radius = high * (0.34f + 0.42f * (1 - part * part)) * site.dice(0.85f, 1.15f);
        puffs.push_back({part * wide * 0.8f, radius * 0.42f, radius});
    }
    const Vector3 back = (at - MIDDLE).Normalized(), aside = Cross(UP, back).Normalized();
    const Color lit = look.cloud, dim = Mix(look.cloud * look.shade, look.skyLow, 0.5f);
    const float middle = high * 0.3f;
    // One outline around its puffs, mostly in shade, and a smaller one before it, fully lit
    const auto add = [&](float size, Vector3 shift, float bright) {
        const auto corner = [&](float x, float y, float alpha) {
            const float low = Ramp(-0.14f * high, 0.3f * high, y);
            const float part = Ramp(-0.1f * high, 0.85f * high * size, y + x / wide * 0.12f * high);
            const Color color = Mix(dim, lit, bright * part);
            const Color seen{color.r, color.g, color.b, alpha * low};
            return AddAirCorner(site, at + shift + aside * x + UP * y, seen, drift);
        };
        const std::size_t first = corner(0, middle, 1), rings = PARTS.size();
        for (std::size_t i = 0; i < SIDES; i++) {
            const float turn = 2 * PI * static_cast<float>(i) / SIDES, x = std::cos(turn), y = std::sin(turn);
            const float out = std::max(OutlineOf(puffs, middle, x, y), 0.1f * high) * size;
            for (const auto& [part, alpha] : PARTS)
                corner(x * out * part, middle + y * out * part, alpha);
        }
        for (std::size_t i = 0; i < SIDES; i++) {
            const std::size_t a = first + 1 + i * rings, b = first + 1 + (i + 1) % SIDES * rings;
            site.mesh.Triangle(first, a, b);
            for (std::size_t ring = 0; ring + 1 < rings; ring++)
                site.mesh.Quad(a + ring, a + ring + 1, b + ring + 1, b + ring);
        }
    };
    add(1, {}, 0.9f);
    add(0.66f, aside * (0.16f * wide) - UP * (0.03f * high) - back * 0.5f, 1);
}

}

void AddSky(Site& site) {
    constexpr std::size_t ROWS = 22, SIDES = 32;
    constexpr float RADIUS = 180;
    const std::size_t first = site.mesh.Vertices().size();
    for (std::size_t row = 0; row <= ROWS; row++) {
        const float rise = PI * 0.5f - static_cast<float>(row) / ROWS * PI * 0.62f;
        const float up = std::pow(Ramp(-0.02f, 0.72f, std::clamp(std::sin(rise), 0.0f, 1.0f)), 0.62f);
        for (std::size_t i = 0; i < SIDES; i++)
            site.mesh.AddCorner(Around(2 * PI * static_cast<float>(i) / SIDES, std::max(std::cos(rise), 0.01f) * RADIUS,
                                       std::sin(rise) * RADIUS),
                                Unlit(Mix(site.look.skyLow, site.look.skyHigh, up)));
    }
    for (std::size_t row = 0; row < ROWS; row++)
        for (std::size_t i = 0; i < SIDES; i++) {
            const std::size_t upper = first + row * SIDES, lower = upper + SIDES, next = (i + 1) % SIDES;
            site.mesh.Quad(upper + i, lower + i, lower + next, upper + next);
        }
}

void AddRidges(Site& site, const std::vector<Ridge>& ridges) {
    for (const Ridge& ridge : ridges)
        AddRidge(site, ridge);
}

void AddHills(Site& site) {
    const StageLook& look = site.look;
    AddRidges(site, {{46, 1, 3.8f, look.far, 1.7f, 1, 0.06f},
                     {70, 3, 9, Mix(look.far, look.haze, 0.35f), 2.2f, 2, 0.08f},
                     {110, 7, 20, Mix(look.far, look.haze, 0.65f), 2.6f, 3, 0.12f}});
}

void AddShore(Site& site) {
    AddRidges(site, {{130, -4, 14, Mix(site.look.far, site.look.haze, 0.45f), 1.5f, 3, 0.12f, -3}});
}

std::size_t AddAirCorner(Site& site, Vector3 at, Color color, float drift) {
    constexpr float FASTEST = 0.05f;
    const std::size_t index = site.mesh.AddCorner(at, color);
    SpaceVertex& corner = site.mesh.Vertices()[index];
    corner.uv[0] = static_cast<std::uint16_t>(drift / FASTEST * 65535);
    corner.skin = {0, 0, 255, 255};
    return index;
}

void AddClouds(Site& site) {
    AddClouds(site, 4, 14);
}

void AddClouds(Site& site, float lowest, float highest) {
    Dice& dice = site.dice;
    const int count = static_cast<int>(site.look.clouds), bank = 13;
    for (int i = 0; i < count; i++) {
        const float wide = dice(11, 24);
        const float angle = 2 * PI * (static_cast<float>(i) + dice(0.1f, 0.8f)) / static_cast<float>(count);
        const float far = dice(120, 140), height = dice(30, 78);
        AddCloud(site, {Around(angle, far, height), wide, wide * dice(0.42f, 0.6f)});
    }
    for (int i = 0; i < bank; i++) {
        const float wide = dice(20, 32);
        const float angle = 2 * PI * (static_cast<float>(i) + dice(0.1f, 0.9f)) / static_cast<float>(bank);
        const float far = dice(145, 165), height = dice(lowest, highest);
        AddCloud(site, {Around(angle, far, height), wide, wide * dice(0.5f, 0.75f)});
    }
}

void AddSteam(Site& site, const Steam& steam) {
    constexpr int PUFFS = 5;
    const Dice shape = site.dice;
    for (int i = 0; i < PUFFS; i++) {
        site.dice = shape; // all look alike
        const Vector3 at = steam.from + steam.rise * static_cast<float>(i);
        const float size = steam.size + steam.growth * static_cast<float>(i);
        const std::size_t first = site.mesh.Vertices().size();
        AddCloud(site, {at, size * 0.85f, size, 0});
        for (std::size_t k = first; k < site.mesh.Vertices().size(); k++) {
            SpaceVertex& corner = site.mesh.Vertices()[k];
            corner.normal = steam.rise + (corner.position - at) * (steam.growth / size);
            corner.skin[2] = i == 0 ? 0 : 255; // the first appears, and the last dissolves
            corner.skin[3] = i == PUFFS - 1 ? 0 : 255;
        }
    }
}

void AddSpark(Site& site, const Spark& spark) {
    constexpr std::uint16_t END = 65535;
    const std::size_t first = site.mesh.Vertices().size();
    for (const std::array<std::uint16_t, 2> uv : {std::array<std::uint16_t, 2>{0, 0}, {END, 0}, {END, END}, {0, END}}) {
        site.mesh.AddCorner(spark.at, spark.color, {}, spark.along);
        SpaceVertex& corner = site.mesh.Vertices().back();
        corner.uv = uv;
        corner.skin = {spark.shape, static_cast<std::uint8_t>(spark.fall * 16),
                       static_cast<std::uint8_t>(spark.stray * 255), 0};
        corner.sway = spark.radius;
    }
    site.mesh.Quad(first, first + 1, first + 2, first + 3);
}

void AddDrift(Site& site, const Drift& drift) {
    Dice& dice = site.dice;
    for (int i = 0; i < drift.count; i++) {
        const float angle = dice(0, 2 * PI), far = dice(0.5f, 11);
        const Vector3 at = Around(angle, far, dice(0.2f, drift.high));
        if ((at - CAMERA).Length() > 4.5f)
            AddSpark(site, {.at = at,
                            .radius = dice(drift.small, drift.large),
                            .color = drift.color,
                            .shape = drift.shape,
                            .fall = drift.fall,
                            .stray = drift.stray});
    }
}

void AddDust(Site& site) {
    AddDrift(site, {.count = 16, .small = 0.012f, .large = 0.024f, .color = {1, 0.95f, 0.7f, 0.7f}, .high = 1.6f});
}
