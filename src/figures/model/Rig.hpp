#pragma once

#include "figures/model/MeshBuilder.hpp"

#include <string>
#include <string_view>
#include <vector>

class GameObject;
struct Look;

/// What tells one body from another besides its size. Most are in parts of what others have.
struct Build {
    std::string_view word;
    float shoulder = 0;        // farther out
    float bust = 0, belly = 0; // farther forwards
    float neck = 1, chest = 1, waist = 1;
    float arm = 1, hand = 1, shin = 1, foot = 1; // how thick, or large, they are
    float skirt = 1, flare = 1;                  // how long it is, and how far it stands off below; a robe is as it is

    static const Build& Of(const Look& look);
};

/// The nodes of a character's body, with their places at rest: it stands upright and looks forwards, its arms 34
/// degrees off the body, and no node is turned.
class Rig {
public:
    struct Node {
        std::string name;
        int parent; // -1 for the first
        Vector3 rest;
    };

    explicit Rig(const Look& look);

    /// Parents first.
    const std::vector<Node>& Nodes() const { return nodes; }
    Vector3 At(std::string_view name) const { return nodes[IndexOf(name)].rest; }
    std::string PathOf(std::string_view name) const;
    /// How high above the ground the skirt ends.
    float Hem() const { return hem; }

    /// The joint that follows one node, or two by the share of the second.
    Joint On(std::string_view name);
    Joint Between(std::string_view first, std::string_view second, float share);
    /// Those that joints have named so far.
    const std::vector<Bone>& Bones() const { return bones; }

    /// Below an object, as large as models are.
    void Build(GameObject& object) const;

private:
    std::size_t IndexOf(std::string_view name) const;
    void Add(const std::string& name, std::string_view parent, Vector3 rest);

    std::vector<Node> nodes;
    std::vector<Bone> bones;
    std::vector<std::string> boneNames;
    float hem;
};

/// From the measures in which models are made to those in which they stand on a stage.
constexpr float MODEL_SCALE = 1.33f;
