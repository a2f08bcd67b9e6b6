#pragma once

#include "engine/ui/Image.hpp"
#include "figures/figure/FigurePose.hpp"
#include "graphics/character/Spring.hpp"
#include "graphics/illustration/Making.hpp"

struct FigureSheet;

/// A character who lives: clips move the values of its pose, hair and cloth follow by springs. The sprite names the
/// character as its portrait does: "characters/chr_0001_aki". It is painted on a worker, and seen from then on.
class Figure : public Image {
public:
    Figure() { raycastTarget = false; }

    // For clips of the lowest layer
    float breath = 0, sway = 0, turn = 0, nod = 0, tilt = 0, lids = 0, gazeX = 0, gazeY = 0, mouth = 0, arm = 0,
          brows = 0, frown = 0, slant = 0, wince = 0;
    // For those that follow the player
    float lookX = 0, lookY = 0, joy = 0;
    float wind = 0; // runs on with time; the faster it runs, the harder it blows
    float zoom = 1.24f;
    std::string voice; // the cue sheet that the mouth follows
    bool isArmed = true;
    Maybe<Figure> twin; // in whose paint it is seen, so that nothing has to be painted for it
    FIELDS_OF(Image, breath, sway, turn, nod, tilt, lids, gazeX, gazeY, mouth, arm, brows, frown, slant, wince, lookX,
              lookY, joy, wind, zoom, voice, isArmed, twin)

    void Update() override;
    void LateUpdate() override;
    bool IsUnpacking() const override { return false; } // it is painted
    bool IsPainted() const { return sheet != nullptr; }
    /// As it is seen, with all that follows by itself.
    const FigurePose& Pose() const { return pose; }

protected:
    void FillMesh(Mesh& mesh) const override;
    std::optional<Rect> OwnReach() const override { return {}; } // hair flies

private:
    void Blow(float seconds);
    float Speech() const;

    std::string paintedName;
    Making<FigureSheet> making;
    std::shared_ptr<const FigureSheet> sheet;
    FigurePose pose; // as it is seen
    Spring<Vector2> hair, tail, skirt;
    float lastWind = 0, spoken = 0;
    bool isSettled = false;
};
