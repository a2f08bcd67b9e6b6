#pragma once

#include "engine/core/ToolkitComponent.hpp"
#include "engine/math/Vector.hpp"

#include <cstdint>
#include <optional>

class Camera;
class SparkMesh;

/// The lines of a comic that run towards a point, or past one side by side: speed, or a shock. One seed always gives
/// the same lines. They lie before the camera above the object, and reach past the edges of what it sees.
class IntensiveLine : public ToolkitComponent {
public:
    struct Data {
        std::int32_t _lineNum = 40;
        float _lineAngle = 2, _lineAngleRand = 0; // half the width of a line, in degrees; all "Rand" are added to it
        float _radius = 0.1f, _radiusRand = 0;    // from the point to where a line begins
        float _spanRand = 0;
        float _rebuildTime = 0; // seconds after which others take their place; 0: never
        bool _isSpeedLine = false;
        // Of lines that run side by side
        float _rot = 0, _span = 1;
        FIELDS(_lineNum, _lineAngle, _lineAngleRand, _radius, _radiusRand, _spanRand, _rebuildTime, _isSpeedLine, _rot,
               _span)

        friend bool operator==(const Data&, const Data&) = default;
    };

    Color _color{1, 1, 1, 1};
    Data _data;
    FIELDS(_color, _data)

    void Start() override;
    void LateUpdate() override;
    /// Its lines from now on.
    void Seed(std::uint64_t seed);

    struct Line {
        Vector3 base, left, right; // of the object's own space
    };
    /// Each as long as it is told.
    std::vector<Line> MakeLines(float length);

private:
    /// From the least value, with a part of the extra.
    float RandomRange(float min, float extra);
    std::vector<Line> MakeRadialLines(float length);
    std::vector<Line> MakeSpeedLines(float length);
    float FarthestCorner(const Camera& camera) const;
    void CreateMesh(float length);

    std::optional<Data> _oldData; // of the last mesh
    Color oldColor;
    float oldLength = 0;
    std::uint64_t _intSeed = 0, _seed = 0;
    float age = 0; // seconds since the last seed
};
