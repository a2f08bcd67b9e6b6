/*
 * Builds flat triangles about the object's origin, either all round it or side by side, from a
 * sequence of numbers that starts at a seed. LateUpdate measures how far the camera's view reaches
 * and builds a new mesh only when the data, the colour or that length has changed. Seed forces a
 * new mesh by forgetting the data of the last one. MakeLines returns to the seed each time, so a
 * change of length alone keeps the same pattern.
 */
#include "graphics/effects/IntensiveLine.hpp"

#include "engine/core/FrameClock.hpp"
#include "engine/core/GameObject.hpp"
#include "engine/drawing/Camera.hpp"
#include "engine/drawing/MeshRenderer.hpp"
#include "engine/math/FreeRandom.hpp"
#include "graphics/effects/SparkMesh.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr float RADIANS = std::numbers::pi_v<float> / 180;

/// Upwards, turned to the right.
Vector3 Upwards(float degrees, float length) {
    return {std::sin(degrees * RADIANS) * length, std::cos(degrees * RADIANS) * length, 0};
}

}

void IntensiveLine::Start() {
    // LateUpdate calls this again whenever the rebuild time is over, so it must stay fit to run
    // more than once.
    Seed(std::uint64_t(FreeRandom::Next(0.0f, 1.0f) * 2147483648.0f));
}

void IntensiveLine::Seed(std::uint64_t seed) {
    _intSeed = seed;
    age = 0;
    _oldData.reset();
}

// Each call moves the sequence on, so adding, dropping or reordering calls changes the picture
// that a seed gives. The unsigned state may overflow, which merely wraps; its lowest 31 bits,
// divided by about 2 to the 31st, give the part of the extra.
float IntensiveLine::RandomRange(float min, float extra) {
    _seed = _seed * 1103515245 + 12345;
    return min + extra * (float(double(_seed & 0x7FFFFFFF)) * 4.656613e-10f);
}

std::vector<IntensiveLine::Line> IntensiveLine::MakeLines(float length) {
    _seed = _intSeed;
    return _data._isSpeedLine ? MakeSpeedLines(length) : MakeRadialLines(length);
}

std::vector<IntensiveLine::Line> IntensiveLine::MakeRadialLines(float length) {
    constexpr float NARROWEST = 0.1f; // in degrees: what doesn't go on would never end
    // 40 lines stand 9 degrees apart; 0 lines would divide by zero, and give a single one instead.
    const float step = _data._lineNum == 0 ? 360 : 360 / float(_data._lineNum);
    std::vector<Line> lines;
    for (float angle = 0; angle < 360;) {
        const Vector3 base = Upwards(angle, RandomRange(_data._radius, _data._radiusRand));
        // The left and the right edge draw their widths separately, so a line with a random part
        // is seldom even about its middle.
        const Vector3 left = Upwards(angle - RandomRange(_data._lineAngle, _data._lineAngleRand), length);
        const Vector3 right = Upwards(angle + RandomRange(_data._lineAngle, _data._lineAngleRand), length);
        lines.push_back({base, left, right});
        // The random part is added to the step, so a _spanRand above 0 leaves fewer lines than
        // _lineNum before the circle is full.
        angle += std::max(RandomRange(step, _data._spanRand), NARROWEST);
    }
    return lines;
}

std::vector<IntensiveLine::Line> IntensiveLine::MakeSpeedLines(float length) {
    std::vector<Line> lines;
    // Centres the row without its random gaps: 40 lines with a span of 1 begin at -20 and end at
    // 19. Random gaps above 0 push the later ones farther to the right.
    float x = -_data._span * float(_data._lineNum) / 2;
    for (int i = 0; i < _data._lineNum; i++) {
        const Quaternion turned = Quaternion::Euler({0, 0, -_data._rot});
        // Lines start half their length below the middle, so that they cross the view instead of
        // beginning at its centre. The turn comes last and takes the whole row about the origin.
        const Vector3 from{x, -length / 2, 0};
        const float gap = RandomRange(0, _data._spanRand);
        const Vector3 base = Upwards(0, RandomRange(_data._radius, _data._radiusRand));
        const Vector3 left = Upwards(-RandomRange(_data._lineAngle, _data._lineAngleRand), length);
        const Vector3 right = Upwards(RandomRange(_data._lineAngle, _data._lineAngleRand), length);
        lines.push_back({turned.Rotate(from + base), turned.Rotate(from + left), turned.Rotate(from + right)});
        x += _data._span + gap;
    }
    return lines;
}

float IntensiveLine::FarthestCorner(const Camera& camera) const {
    const Vector3 place = GetTransform().Position();
    const float distance = (place - camera.GetTransform().Position()).Length();
    float farthest = 0;
    // The corners of the view are taken at the object's own distance from the camera. The farthest
    // one counts, so that lines still reach it when the object is off the centre.
    for (const Vector2 corner : {Vector2{0, 0}, {1, 0}, {0, 1}, {1, 1}})
        farthest = std::max(farthest, (camera.ViewportToWorld({corner.x, corner.y, distance}) - place).Length());
    return farthest;
}

void IntensiveLine::LateUpdate() {
    const auto* const camera = GetGameObject().GetInParent<Camera>();
    if (!camera)
        return;
    age += Clock().DeltaTime();
    // Start also forgets the old data and sets the age to 0, so the new lines are built in this
    // same update.
    if (_data._rebuildTime > 0 && age >= _data._rebuildTime)
        Start();
    const float length = FarthestCorner(*camera);
    // The length is compared exactly, so a camera that moves against the object or changes its
    // view may cause a new mesh on every frame.
    if (_oldData != _data || oldColor != _color || oldLength != length)
        CreateMesh(length);
}

void IntensiveLine::CreateMesh(float length) {
    _oldData = _data;
    oldColor = _color;
    oldLength = length;
    SparkMesh mesh;
    for (const Line& line : MakeLines(length))
        mesh.AddTriangle(line.base, line.left, line.right, _color);
    if (auto* const renderer = GetGameObject().Get<MeshRenderer>())
        renderer->SetMesh(mesh.Finish());
}
