#include "figures/places/Plants.hpp"

#include "figures/places/Forms.hpp"

#include <algorithm>
#include <cmath>

namespace {

void AddFlower(Site& site, Vector3 at, float height, Color color, float size) {
    AddBlade(site.mesh, at, at + UP * height, 0.012f, site.ground({at.x, 0, at.z}), site.look.leaf);
    const Vector3 head = at + UP * height;
    const std::size_t first = site.mesh.AddCorner(head + Vector3{0, 0.01f, -0.02f}, Rgb(0xffd84a), {}, UP);
    const bool hasPetals = size > 0.03f;
    const std::size_t count = hasPetals ? 12 : 5;
    for (std::size_t i = 0; i < count; i++) {
        const float angle = -2 * PI * static_cast<float>(i) / static_cast<float>(count);
        const float out = hasPetals && i % 2 ? size * 0.74f : size;
        const Vector3 way{std::cos(angle), std::sin(angle) * 0.5f, std::sin(angle) * 0.75f};
        site.mesh.AddCorner(head + way * out, color, {}, UP);
    }
    for (std::size_t i = 0; i < count; i++) {
        const std::size_t a = first + 1 + i, b = first + 1 + (i + 1) % count;
        site.mesh.Triangle(first, a, b);
        site.mesh.Triangle(first, b, a);
    }
}

}

void AddTuft(Site& site, Vector3 at, float height, Color color, int blades) {
    Dice& dice = site.dice;
    const Color low = site.ground({at.x, 0, at.z});
    for (int i = 0; i < blades; i++) {
        const Vector3 foot = at + Vector3{dice(-0.1f, 0.1f), 0, dice(-0.06f, 0.06f)} * (height * 4);
        const Vector3 tip = foot + Vector3{dice(-0.45f, 0.45f), dice(0.7f, 1.1f), dice(-0.25f, 0.25f)} * height;
        AddBlade(site.mesh, foot, tip, 0.13f * height + 0.012f, low, color);
    }
}

void AddGrass(Site& site, int count, float height, Color color, float reach) {
    Dice& dice = site.dice;
    for (int i = 0; i < count; i++) {
        const float radius = reach * std::sqrt(dice());
        const Vector3 at = Around(dice(0, 2 * PI), radius);
        const bool isSeldomSeen = std::abs(at.x) > 7 && i % 2;
        if (isSeldomSeen || !Site::IsFree(at) || Noise(at.x * 0.55f, at.z * 0.55f) < 0.44f || site.isBare(at))
            continue;
        const float own = height * dice(0.7f, 1.3f);
        AddTuft(site, at, own, Mix(color, site.look.sun, 0.18f * dice()), at.z < 2 ? 4 : 3);
    }
}

void AddFlowers(Site& site, int count, float reach, const std::vector<Color>& colors) {
    Dice& dice = site.dice;
    for (std::size_t i = 0; i < static_cast<std::size_t>(count); i++) {
        const float angle = dice(0, 2 * PI);
        const Vector3 at = Around(angle, 1.5f + reach * std::sqrt(dice()));
        if (!Site::IsFree(at, 1.4f) || site.isBare(at) || Noise(at.x * 0.5f + 9, at.z * 0.5f) <= 0.5f)
            continue;
        const float height = dice(0.16f, 0.3f);
        AddFlower(site, at, height, colors[i % colors.size()], dice(0.05f, 0.08f));
    }
}

void AddForeground(Site& site, int tufts, int flowers, const std::vector<Color>& colors) {
    Dice& dice = site.dice;
    for (int i = 0; i < tufts; i++) {
        const Vector3 at{dice(-2.6f, 0.9f), 0, dice(-4.2f, -1.4f)};
        if (site.isBare(at))
            continue;
        const float height = dice(0.1f, 0.24f);
        AddTuft(site, at, height, Mix(site.look.leaf, site.look.ground, 0.4f * dice()), 5);
    }
    for (std::size_t i = 0; i < static_cast<std::size_t>(flowers); i++) {
        const float angle = dice(0, 6.28f), out = 0.55f * dice();
        const Vector3 middle = i % 2 ? Vector3{-1.75f, 0, -2.3f} : Vector3{-0.6f, 0, -3.2f};
        const Vector3 at = middle + Vector3{std::cos(angle) * out, 0, std::sin(angle) * out};
        const float height = dice(0.1f, 0.2f);
        AddFlower(site, at, height, colors[i % colors.size()], dice(0.028f, 0.042f));
    }
}

void AddCrown(Site& site, const Crown& crown) {
    Dice& dice = site.dice;
    const auto& [center, radii, color, leaves, leaf] = crown;
    const float widest = std::max({radii.x, radii.y, radii.z});
    const std::size_t start = site.mesh.Vertices().size();
    site.mesh.Ball(center, radii * 0.9f, color, {}, 8, 5);
    for (std::size_t i = start; i < site.mesh.Vertices().size(); i++) {
        SpaceVertex& corner = site.mesh.Vertices()[i];
        const float up = (corner.position - center).Normalized().y;
        Paint(corner, Mix(Darker(color, 0.72f), color, Ramp(-0.7f, 0.7f, up)));
    }
    for (int i = 0; i < leaves; i++) {
        const float y = 1 - 1.85f * (static_cast<float>(i) + 0.5f) / static_cast<float>(leaves);
        const float flat = std::sqrt(1 - y * y), angle = 2.39996f * static_cast<float>(i) + dice(0, 0.5f);
        const Vector3 out{flat * std::cos(angle), y, flat * std::sin(angle)};
        const Vector3 root = center + out * radii * dice(0.74f, 0.8f); // within: none floats beside it
        const Vector3 along = Cross(out, Vector3{dice(-1, 1), dice(-1, 1), dice(-1, 1)}).Normalized();
        const float size = leaf * dice(0.75f, 1.25f);
        const Color shaded = Mix(Darker(color, 0.76f), color, Ramp(-0.7f, 0.6f, y));
        const Color own = Mix(shaded, site.look.sun, 0.16f * dice() * Ramp(0, 1, y + 0.3f));
        const Vector3 way = (along * 0.9f + out * radii * (0.8f / widest)) * size,
                      aside = Cross(along, out) * (size * 0.5f);
        const std::size_t first = site.mesh.Vertices().size();
        for (const Vector3 corner : {root, root + way * 0.6f + aside, root + way * 1.3f, root + way * 0.6f - aside}) {
            site.mesh.AddCorner(corner, own, {}, out);
            SetSway(site.mesh.Vertices().back(), 0.05f);
        }
        site.mesh.Quad(first, first + 1, first + 2, first + 3);
        site.mesh.Quad(first, first + 3, first + 2, first + 1);
    }
}

void AddTree(Site& site, const Tree& tree, Color leaf) {
    const auto& [x, z, high, wide, leaves] = tree;
    const Color bark = site.look.wood;
    site.mesh.Loft({{{0, 0, 0}, 0.3f, 0.3f, bark},
                    {{0.04f, 0.35f, 0}, 0.19f, 0.19f, bark},
                    {{-0.08f, high * 0.55f, 0}, 0.15f, 0.15f, bark},
                    {{0.1f, high, 0}, 0.07f, 0.07f, bark}},
                   7, false);
    const auto add = [&](Vector3 center, Vector3 radii, Color color, int count) {
        AddCrown(site, {center, radii, color, count});
    };
    add({0, high + wide * 0.25f, 0}, {wide, wide * 0.72f, wide}, leaf, leaves);
    add({-wide * 0.62f, high - wide * 0.12f, -0.2f}, {wide * 0.62f, wide * 0.46f, wide * 0.62f}, Darker(leaf, 0.95f),
        leaves / 2);
    add({wide * 0.6f, high + wide * 0.02f, 0.1f}, {wide * 0.66f, wide * 0.5f, wide * 0.66f}, leaf, leaves / 2);
    add({wide * 0.1f, high + wide * 0.85f, 0}, {wide * 0.62f, wide * 0.5f, wide * 0.62f},
        Mix(leaf, site.look.sun, 0.1f), leaves / 2);
}

void AddTrees(Site& site, const std::vector<Tree>& trees, float darkest, float lightest) {
    for (const Tree& tree : trees)
        site.Put({.at = {tree.x, 0, tree.z}, .turn = site.dice(0, 6)},
                 [&] { AddTree(site, tree, Darker(site.look.leaf, site.dice(darkest, lightest))); });
}

void AddBushes(Site& site, int count) {
    for (int i = 0; i < count; i++) {
        const float angle = site.dice(0.1f, PI - 0.1f);
        const Vector3 at = Around(angle, site.dice(12.5f, 19));
        if (Site::IsInTheWay(at))
            continue;
        site.Put({.at = at, .hasShadow = false}, [&] {
            AddCrown(site,
                     {{0, 0.25f, 0}, {site.dice(0.5f, 0.9f), 0.45f, 0.6f}, Darker(site.look.leaf, 0.9f), 22, 0.3f});
        });
    }
}
