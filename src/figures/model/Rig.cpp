#include "figures/model/Rig.hpp"

#include "engine/core/GameObject.hpp"
#include "figures/Look.hpp"

#include <algorithm>
#include <stdexcept>

const Build& Build::Of(const Look& look) {
    static constexpr Build BUILDS[] = {{.word = ""},
                                       {.word = "slight",
                                        .shoulder = -0.014f,
                                        .neck = 0.84f,
                                        .chest = 0.83f,
                                        .waist = 0.84f,
                                        .arm = 0.74f,
                                        .hand = 0.86f,
                                        .shin = 0.82f,
                                        .foot = 0.88f,
                                        .skirt = 0.86f,
                                        .flare = 0.82f},
                                       {.word = "mighty",
                                        .shoulder = 0.034f,
                                        .bust = 0.045f,
                                        .neck = 1.6f,
                                        .chest = 1.32f,
                                        .waist = 0.94f,
                                        .arm = 1.44f,
                                        .hand = 1.42f,
                                        .shin = 1.32f,
                                        .foot = 1.25f,
                                        .skirt = 0.78f,
                                        .flare = 0.76f},
                                       {.word = "stout",
                                        .shoulder = 0.008f,
                                        .bust = 0.020f,
                                        .belly = 0.095f,
                                        .neck = 1.25f,
                                        .chest = 1.12f,
                                        .waist = 1.2f,
                                        .arm = 1.28f,
                                        .hand = 1.16f,
                                        .shin = 1.28f,
                                        .foot = 1.12f,
                                        .skirt = 0.9f,
                                        .flare = 0.9f}};
    const auto* const found = std::ranges::find(BUILDS, look.build, &Build::word);
    return found == std::end(BUILDS) ? BUILDS[0] : *found;
}

Rig::Rig(const Look& look) {
    const auto middle = [&](const char* name, const char* parent, float height) {
        Add(name, parent, {0, height * look.tall, 0});
    };
    middle("Base", "", 0);
    middle("Waist", "Base", 0.66f);
    middle("g_C_Pelvis", "Waist", 0.66f);
    middle("Stomach", "Waist", 0.75f);
    middle("Chest", "Stomach", 0.86f);
    middle("Neck", "Chest", 1.02f);
    middle("Head", "Neck", 1.07f);
    middle("g_C_Head", "Head", 1.07f);
    Add("Cloak", "Chest", {0, 1.0f * look.tall, -0.085f});
    Add("CloakEnd", "Cloak", {0, 0.57f * look.tall, -0.16f});
    for (const float x : {-1.0f, 1.0f}) {
        const std::string side = x < 0 ? "L" : "R";
        const Vector3 shoulder{x * (0.145f * look.wide + Build::Of(look).shoulder), 0.985f * look.tall, 0},
            down{x * 0.56f, -0.83f, 0.02f};
        const auto arm = [&](const std::string& name, const std::string& parent, float way) {
            Add(name, parent, shoulder + down * way);
        };
        Add(side + "Shoulder", "Chest", {x * 0.05f, shoulder.y, 0});
        Add(side + "Clavicle", side + "Shoulder", {x * 0.09f, shoulder.y, 0});
        arm(side + "Arm1", side + "Clavicle", 0);
        arm(side + "Arm2", side + "Arm1", 0.20f);
        arm(side + "handXR", side + "Arm2", 0.38f);
        arm("g_" + side + "_Hand", side + "handXR", 0.42f);
        arm(side + "handRot", side + "handXR", 0.38f);
        arm(side + "Weapon", side + "handRot", 0.43f);
        for (const auto& [hand, finger] : {std::pair("RH", "Index"), {"CH", "Middle"}}) {
            std::string above = side + hand;
            arm(above, side + "handRot", 0.42f);
            for (int i = 1; i <= 3; i++) {
                const std::string next = side + finger + std::to_string(i);
                arm(next, std::exchange(above, next), 0.42f + 0.015f * static_cast<float>(i));
            }
        }
        const auto leg = [&](const std::string& name, const std::string& parent, Vector3 rest) {
            Add(name, parent, {x * rest.x, rest.y, rest.z});
        };
        leg(side + "Leg1", "Waist", {0.075f, 0.62f * look.tall, 0});
        leg(side + "Leg2", side + "Leg1", {0.085f, 0.35f * look.tall, 0.012f});
        leg(side + "Foot", side + "Leg2", {0.09f, 0.07f, -0.01f});
        leg("g_" + side + "_Foot", side + "Foot", {0.09f, 0, 0});
        leg(side + "Toe", side + "Foot", {0.09f, 0.02f, 0.09f});
        // The hinges of what hangs around them
        const float waist = 0.705f * look.tall;
        leg(side + "SkirtFront", "Waist", {0.06f, waist, 0.09f});
        leg(side + "SkirtSide", "Waist", {0.11f, waist, 0});
        leg(side + "SkirtBack", "Waist", {0.06f, waist, -0.09f});
        if (look.outfit == "robe") // which bends over the knee
            leg(side + "SkirtFrontEnd", side + "SkirtFront", {0.06f, 0.38f * look.tall, 0.17f});
    }
    const float waist = At("Waist").y;
    hem = look.outfit == "robe"   ? 0.07f
          : look.outfit == "coat" ? 0.24f
                                  : waist - (look.outfit == "armour" ? 0.22f : 0.27f) * Build::Of(look).skirt;
}

void Rig::Add(const std::string& name, std::string_view parent, Vector3 rest) {
    nodes.push_back({name, parent.empty() ? -1 : static_cast<int>(IndexOf(parent)), rest});
}

std::size_t Rig::IndexOf(std::string_view name) const {
    const auto found = std::ranges::find(nodes, name, &Node::name);
    if (found == nodes.end())
        throw std::runtime_error("a rig has no node " + std::string(name));
    return static_cast<std::size_t>(found - nodes.begin());
}

std::string Rig::PathOf(std::string_view name) const {
    const Node& node = nodes[IndexOf(name)];
    return node.parent < 0 ? node.name : PathOf(nodes[static_cast<std::size_t>(node.parent)].name) + "/" + node.name;
}

Joint Rig::On(std::string_view name) {
    const auto known = std::ranges::find(boneNames, name);
    const auto index = static_cast<std::uint8_t>(known - boneNames.begin());
    if (known == boneNames.end()) {
        boneNames.emplace_back(name);
        bones.push_back({PathOf(name), At(name)});
    }
    return {index, index, 0};
}

Joint Rig::Between(std::string_view first, std::string_view second, float share) {
    const Joint from = On(first), to = On(second);
    return {from.first, to.first, share};
}

void Rig::Build(GameObject& object) const {
    std::vector<GameObject*> made;
    for (const Node& node : nodes) {
        const auto parent = static_cast<std::size_t>(node.parent);
        const Vector3 from = node.parent < 0 ? Vector3() : nodes[parent].rest;
        made.push_back(&(node.parent < 0 ? object : *made[parent]).AddChild(node.name));
        made.back()->GetTransform().anchoredPosition = (node.rest - from) * MODEL_SCALE;
    }
}
