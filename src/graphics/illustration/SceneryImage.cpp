#include "graphics/illustration/SceneryImage.hpp"

#include "engine/Application.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/drawing/Texture.hpp"
#include "engine/ui/Mesh.hpp"
#include "figures/figure/Scenery.hpp"
#include "graphics/character/Looks.hpp"

#include <cmath>
#include <numbers>
#include <stdexcept>

namespace {

constexpr Vector2 MIDDLE{540, 960};
constexpr Rect SEEN{{-80, -140}, {1240, 2200}}; // with room to move
constexpr float TURN = 2 * std::numbers::pi_v<float>;

Sketch Draw(const Scenery& scenery, const std::string& picture) {
    if (picture == "sky")
        return scenery.Sky();
    if (picture == "land")
        return scenery.Land();
    if (picture == "dial")
        return scenery.Dial();
    throw std::runtime_error("no scenery " + picture);
}

Vector2 Turned(Vector2 point, float angle) {
    return {point.x * std::cos(angle) - point.y * std::sin(angle),
            point.x * std::sin(angle) + point.y * std::cos(angle)};
}

Look LookOf(const std::string& character) {
    return Look::Read(*Looks(), character);
}

std::shared_ptr<const Texture> ToTexture(const Picture& picture) {
    std::vector<std::uint8_t> bytes(static_cast<std::size_t>(picture.Width() * picture.Height() * 4));
    picture.CopyTo(bytes, picture.Width(), 0, 0);
    return std::make_shared<const Texture>(picture.Width(), picture.Height(), std::move(bytes));
}

/// Between 0 and 1, always the same for a number.
float Chance(int number) {
    const float value = std::sin(static_cast<float>(number) * 12.9898f) * 43758.547f;
    return value - std::floor(value);
}

}

void SceneryImage::Update() {
    const std::string name = character + '/' + picture;
    if (name != paintedName) {
        paintedName = name;
        const float scale = Application::Current().GetRenderer().resolution.y / 1920;
        making.Begin(name, [look = LookOf(character), picture = picture, scale] {
            const Sketch sketch = Draw(Scenery(look), picture);
            const Rect bounds = sketch.Bounds();
            const Vector2 low{std::max(bounds.min.x, SEEN.min.x), std::max(bounds.min.y, SEEN.min.y)};
            const Vector2 high{std::min(bounds.Max().x, SEEN.Max().x), std::min(bounds.Max().y, SEEN.Max().y)};
            const Vector2 size = (high - low) * scale;
            Picture made(static_cast<int>(size.x), static_cast<int>(size.y));
            made.Paint(sketch, [&](Vector2 point) { return (point - low) * scale; });
            return std::make_shared<const Painted>(
                Painted{{{low.x - MIDDLE.x, MIDDLE.y - high.y}, high - low}, ToTexture(made)});
        });
    }
    painted = making.Get();
}

void SceneryImage::FillMesh(Mesh& mesh) const {
    if (!painted || color.a <= 0)
        return;
    mesh.texture = painted->texture;
    mesh.AddQuad(painted->place, {{0, 1}, {1, -1}}, color);
    if (spin != 0)
        for (Vertex& vertex : mesh.vertices)
            vertex.position = painted->place.Center() + Turned(vertex.position - painted->place.Center(), spin * TURN);
}

void Petals::Start() {
    const Look look = LookOf(character);
    Sketch bits;
    bits.Form(Through({{32, 6, true}, {52, 26}, {42, 54}, {32, 47, true}, {22, 54}, {12, 26}}),
              Mix(look.cloth, Color{1, 0.95f, 0.96f, 1}, 0.5f), 3, {7, 5});
    bits.Fill({{96, 2}, {102, 26}, {126, 32}, {102, 38}, {96, 62}, {90, 38}, {66, 32}, {90, 26}},
              Scenery(look).Light());
    Picture picture(128, 64);
    picture.Paint(bits, [](Vector2 point) { return point; });
    texture = ToTexture(picture);
}

void Petals::FillMesh(Mesh& mesh) const {
    mesh.texture = texture;
    for (int i = 0; i < count; i++) {
        const auto chance = [&](int number) { return Chance(i * 7 + number); };
        const bool isSpark = i % 3 == 0;
        const auto rounds = static_cast<float>(1 + static_cast<int>(chance(1) * 2.99f));
        const float way = phase * rounds + chance(2), part = way - std::floor(way);
        const float turn = (phase * rounds * 3 + chance(6)) * TURN,
                    swing = 60 * std::sin((phase * 2 + chance(3)) * TURN);
        const float rise = isSpark ? -1.0f : 1.0f;
        const Vector2 at{(chance(4) - 0.5f) * 1300 + (isSpark ? 0 : (0.5f - part) * 520) + swing,
                         rise * (0.5f - part) * 2200};
        const float size = isSpark ? 10 + 16 * chance(5) : 14 + 22 * chance(5);
        const float height = isSpark ? size : size * (0.3f + 0.7f * std::abs(std::cos(turn))); // petals tumble
        const float beside = (at - Vector2{-10, 230}).Length() / 300;                          // faces stay free
        const float alpha = Ramp(0, 0.08f, part) * Ramp(1, 0.92f, part) * Ramp(0.8f, 1.2f, beside) *
                            (isSpark ? 0.5f + 0.4f * std::sin(turn * 2) : 1);
        const std::size_t first = mesh.vertices.size();
        mesh.AddQuad({{-size, -height}, {size * 2, height * 2}}, {{isSpark ? 0.5f : 0.0f, 1}, {0.5f, -1}},
                     color * Color{1, 1, 1, alpha});
        for (std::size_t vertex = first; vertex < mesh.vertices.size(); vertex++)
            mesh.vertices[vertex].position = at + Turned(mesh.vertices[vertex].position, isSpark ? 0 : turn / 2);
    }
}
