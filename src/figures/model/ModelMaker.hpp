#pragma once

#include "figures/Look.hpp"
#include "figures/figure/FigurePose.hpp"
#include "figures/model/Rig.hpp"

class Content;

/// Makes the parts of one character from its look. The picture on the face is drawn by the hand that draws cards and
/// portraits, and hair follows the same outlines, so that all show the same person.
class ModelMaker {
public:
    explicit ModelMaker(const Look& look);

    /// Bent by the nodes of the rig.
    std::shared_ptr<const SpaceMesh> Body();
    // Seen from the node on which they hang: "Head", and "RWeapon" or "LWeapon"
    std::shared_ptr<const SpaceMesh> Face(const FigurePose& pose = {}) const;
    std::shared_ptr<const SpaceMesh> Hair() const;
    std::shared_ptr<const SpaceMesh> Weapon(float side) const;

private:
    /// From a place on the drawn figure, seen from the middle of its face, and the depth in the same measure.
    static Vector3 OnHead(float x, float y, float depth);
    std::shared_ptr<const Texture> PaintFace(FigurePose pose) const;

    /// How far a belly pushes the belt forwards.
    float Lap() const { return 0.85f * build.belly; }

    Vector3 OnHair(float angle, float y, float out, bool hangs = false) const;
    void AddStrand(MeshBuilder& mesh, Vector2 from, Vector2 pull, Vector2 to, float width, float out,
                   bool hangs = false) const;
    void AddCap(MeshBuilder& mesh) const;
    void AddBackHair(MeshBuilder& mesh) const;
    void AddUpperLocks(MeshBuilder& mesh) const;
    void AddBeard(MeshBuilder& mesh) const;
    void AddLocks(MeshBuilder& mesh) const;
    void AddHeadwear(MeshBuilder& mesh) const;
    void AddTrunk(MeshBuilder& mesh);
    void AddSkirt(MeshBuilder& mesh);
    Joint SkirtJoint(Vector3 place);
    void AddArm(MeshBuilder& mesh, float side);
    void AddLeg(MeshBuilder& mesh, float side);
    void AddCloak(MeshBuilder& mesh);

    const Look look;
    const Build& build;
    Rig rig;
};

/// By its name: "<asset name>/body", "/face", "/face happy" and the like, "/hair", "/weapon" or "/left-weapon";
/// "stages/<name>", "magic/<name>" and the like; "shadow" and "magic-circle". Nothing for others.
std::shared_ptr<const SpaceMesh> MakeModel(const Content& content, const std::string& name);
