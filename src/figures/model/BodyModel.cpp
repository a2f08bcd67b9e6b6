#include "figures/Numbers.hpp"
#include "figures/Weapon.hpp"
#include "figures/figure/FigureSketch.hpp"
#include "figures/model/ModelMaker.hpp"

#include <algorithm>
#include <cmath>
#include <functional>
#include <numbers>

namespace {

struct Crest {
    std::string_view word;
    int points;
    float notch; // how far out it lies, in parts of the points
};
constexpr Crest CRESTS[] = {
    {"star", 5, 0.45f}, {"sun", 12, 0.72f}, {"compass", 4, 0.3f}, {"diamond", 4, 0.6f}, {"flake", 6, 0.35f}};

/// Flat on a back. `at` says where a place lies there that is so far to the right of its middle, above it and outwards.
void AddCrest(MeshBuilder& mesh, const std::string& word, float size, Color color, Joint joint,
              const std::function<Vector3(Vector3)>& at) {
    const auto* const crest = std::ranges::find(CRESTS, word, &Crest::word);
    if (crest == std::end(CRESTS))
        return;
    constexpr float LINE = 0.007f;
    mesh.outline = 0; // it has a line of its own
    for (const auto& [reach, out, shade] : {std::tuple(size + LINE, 0.003f, INK), {size, 0.005f, color}}) {
        const std::size_t middle = mesh.AddCorner(at({0, 0, out}), shade, joint, {0, 0, -1});
        const int corners = 2 * crest->points;
        for (int i = 0; i < corners; i++) {
            const float angle = 2 * PI * static_cast<float>(i) / static_cast<float>(corners);
            const float far = i % 2 ? size * crest->notch + (reach - size) : reach;
            mesh.AddCorner(at({std::sin(angle) * far, std::cos(angle) * far, out}), shade, joint, {0, 0, -1});
        }
        for (int i = 0; i < corners; i++)
            mesh.Triangle(middle, middle + 1 + std::size_t(i), middle + 1 + std::size_t((i + 1) % corners));
    }
    mesh.outline = 1;
}

/// Dark, as it is drawn, and wider from one part of the way down to the other. `at` says where a place lies on the
/// cloth that is so far down, and from -1 to 1 beside the middle of the fold.
void AddFold(MeshBuilder& mesh, Color cloth, float from, float to,
             const std::function<Vector3(float down, float aside)>& at) {
    const std::size_t first = mesh.Vertices().size();
    mesh.outline = 0;
    for (const float width : {0.0f, 0.5f, 1.0f})
        for (const float side : {-1.0f, 1.0f}) {
            const Vector3 place = at(Mix(from, to, width), side * width);
            mesh.AddCorner(place, Mix(Tone(cloth).shade, INK, 0.15f), {}, Vector3{place.x, 0, place.z}.Normalized());
        }
    mesh.Quad(first, first + 2, first + 3, first + 1);
    mesh.Quad(first + 2, first + 4, first + 5, first + 3);
    mesh.outline = 1;
}

}

void ModelMaker::AddTrunk(MeshBuilder& mesh) {
    const bool isArmour = look.outfit == "armour", isCoat = look.outfit == "coat";
    const float wide = look.wide * build.chest, waist = rig.At("Waist").y, stomach = rig.At("Stomach").y,
                chest = rig.At("Chest").y, neck = rig.At("Neck").y;
    const Color cloth = isArmour ? Color(look.dark) : Color(look.cloth), plate = isArmour ? Color(look.metal) : cloth;
    const Color collar = isArmour ? Color(look.metal) : isCoat ? Color(look.second) : Color(look.metal);
    const float girth = look.Girth() * build.waist, bust = build.bust / 2, belly = build.belly / 2, lap = Lap();
    enum : std::size_t { Waist = 2, Ribs = 4, Blades = 5, Shoulders = 6, Collar = 7 };
    const std::vector<Ring> trunk{
        {{0, waist - 0.07f, 0}, 0.07f, 0.065f, look.dark, rig.On("Waist")},
        {{0, waist - 0.03f, 0}, 0.112f * girth, 0.092f, look.dark, rig.On("Waist")},
        {{0, waist + 0.03f, lap / 2}, 0.112f * girth, 0.092f + lap / 2, cloth, rig.On("Waist")},
        {{0, stomach, belly}, 0.100f * girth, 0.083f + belly, cloth, rig.Between("Waist", "Stomach", 0.8f)},
        {{0, chest - 0.07f, (bust + belly) / 2},
         0.110f * wide,
         0.088f + (bust + belly) / 2,
         plate,
         rig.Between("Stomach", "Chest", 0.7f)},
        {{0, chest + 0.05f, 0.004f + bust}, 0.132f * wide, 0.097f + bust, plate, rig.On("Chest")},
        {{0, chest + 0.11f, bust / 2}, 0.122f * wide, 0.085f + bust / 2, plate, rig.On("Chest")},
        {{0, neck - 0.016f, 0}, 0.072f, 0.062f, collar, rig.On("Chest")},
        {{0, neck - 0.002f, 0}, 0.052f, 0.050f, collar, rig.On("Chest")}};
    mesh.Loft(trunk, 18);
    const float hips = rig.At("LLeg1").y; // the seat of the breeches: nothing is open between the legs
    mesh.Loft({{{0, waist - 0.03f, 0}, 0.108f * girth, 0.088f, look.dark, rig.On("Waist")},
               {{0, hips, 0}, 0.122f, 0.086f, look.dark, rig.On("Waist")},
               {{0, hips - 0.06f, 0}, 0.112f, 0.074f, look.dark, rig.On("Waist")},
               {{0, hips - 0.09f, 0}, 0.06f, 0.04f, look.dark, rig.On("Waist")}},
              14);
    mesh.Loft({{{0, neck - 0.02f, 0}, 0.043f * build.neck, 0.042f * build.neck, look.skin, rig.On("Neck")},
               {{0, neck + 0.10f, 0.004f}, 0.040f * build.neck, 0.042f * build.neck, look.skin, rig.On("Head")}},
              10);
    // What lies on it bends as it does, from ring to ring. How far aside it lies is told in parts of the width.
    constexpr float BEHIND = -1;
    const auto strip = [&](std::size_t top, std::size_t low, float from, float to, float width, Color color,
                           float thickness, float face = 1) {
        constexpr int SIDES = 8;
        std::vector<Ring> rings;
        for (std::size_t i = top; i >= low; i--) {
            const float part = (trunk[top].center.y - trunk[i].center.y) / (trunk[top].center.y - trunk[low].center.y);
            rings.push_back({trunk[i].center + Vector3{Mix(from, to, part) * trunk[i].side, 0, 0},
                             width,
                             thickness,
                             color,
                             trunk[i].joint,
                             {0, -1, 0}});
        }
        const std::size_t first = mesh.Vertices().size();
        mesh.Loft(rings, SIDES, false);
        for (std::size_t i = first; i < mesh.Vertices().size(); i++) {
            const Ring& ring = trunk[top - (i - first) / SIDES];
            Vector3& place = mesh.Vertices()[i].position;
            place.z += face * ring.front * std::sqrt(std::max(0.0f, 1 - place.x * place.x / (ring.side * ring.side)));
        }
    };
    if (isCoat) {
        strip(Collar, Waist, 0, 0, 0.046f, look.second, 0.004f);
        for (const float side : {-1.0f, 1.0f})
            strip(Shoulders, Ribs, side * 0.50f, side * 0.36f, 0.022f, Mix(look.cloth, look.second, 0.25f), 0.007f);
    } else if (look.outfit == "tunic") {
        for (const float side : {-1.0f, 1.0f})
            strip(Shoulders, Waist, side * 0.57f, side * 0.49f, 0.005f, look.metal, 0.005f);
    } else if (look.outfit == "robe") {
        strip(Collar, Waist, -0.75f, 0.25f, 0.024f, look.second, 0.005f);
    } else {
        mesh.outline = 0; // it is a line itself
        strip(Collar, Ribs, 0, 0, 0.004f, INK, 0.003f);
        mesh.outline = 1;
    }
    if (look.back == "straps")
        for (const float side : {-1.0f, 1.0f})
            strip(Collar, Waist, side * 0.8f, side * -0.6f, 0.017f, isArmour ? Color(look.dark) : Color(look.second),
                  0.008f, BEHIND);
    if (look.back == "buttons") {
        mesh.outline = 0;
        strip(Collar, Waist, 0, 0, 0.003f, INK, 0.003f, BEHIND);
        mesh.outline = 1;
        for (const auto ring : {Ribs, Blades})
            for (const float side : {-0.034f, 0.034f})
                mesh.Ball(trunk[ring].center + Vector3{side, 0, -trunk[ring].front * 0.97f}, {0.011f, 0.011f, 0.007f},
                          look.metal, trunk[ring].joint, 8, 6);
    }
    if (look.extra != "cape")
        AddCrest(mesh, look.back, 0.052f, isArmour ? look.cloth : look.second, rig.On("Chest"), [&](Vector3 place) {
            const Ring& ring = trunk[Blades];
            const float round = std::sqrt(1 - place.x * place.x / (ring.side * ring.side));
            return ring.center + Vector3{place.x, place.y - 0.012f, -ring.front * round - place.z};
        });
    const Vector3 brooch = trunk[Shoulders].center + Vector3{0, 0, trunk[Shoulders].front};
    mesh.Ball(brooch, {0.022f, 0.025f, 0.012f}, look.metal, rig.On("Chest"), 10, 6);
    mesh.Ball(brooch + Vector3{0, 0, 0.008f}, {0.014f, 0.017f, 0.010f}, Glowing(look.eyes), rig.On("Chest"), 8, 6);
    // The belt with its buckle
    const float belt = 0.004f + 0.116f * girth;
    mesh.Loft({{{0, waist + 0.034f, lap / 2}, belt, 0.098f + lap / 2, look.dark, rig.On("Waist")},
               {{0, waist + 0.046f, lap / 2}, belt + 0.006f, 0.103f + lap / 2, look.dark, rig.On("Waist")},
               {{0, waist + 0.070f, lap / 2}, belt + 0.005f, 0.102f + lap / 2, look.dark, rig.On("Waist")},
               {{0, waist + 0.080f, lap / 2}, belt - 0.004f, 0.096f + lap / 2, look.dark, rig.On("Waist")}},
              18, false);
    struct Plate {
        float low, high, side, front;
        Color color;
    };
    const Color metal = Darker(look.metal, 0.84f); // it faces the light, and whoever looks
    for (const auto& [low, high, side, front, color] : {Plate{0.030f, 0.086f, 0.032f, 0.010f, metal},
                                                        {0.041f, 0.075f, 0.020f, 0.012f, look.dark},
                                                        {0.054f, 0.062f, 0.024f, 0.014f, metal}})
        mesh.Loft({{{0, waist + low, 0.100f + lap}, side, front, color, rig.On("Waist"), {0, 1, 0}, 1},
                   {{0, waist + high, 0.100f + lap}, side, front, color, rig.On("Waist"), {0, 1, 0}, 1}},
                  8);
    if (isCoat) // stands up around the neck
        mesh.Add({.columns = 18,
                  .rows = 2,
                  .isRound = true,
                  .thickness = 0.004f,
                  .color = look.second,
                  .inside = Tone(look.second).shade,
                  .joint = rig.On("Chest"),
                  .at =
                      [&](int column, float down) {
                          const float angle = 2 * PI * static_cast<float>(column) / 18;
                          const float open = std::cos(angle) > 0.8f ? 0.04f : 0;
                          return Vector3{std::sin(angle) * (0.088f - 0.018f * down), neck + 0.04f - open - 0.05f * down,
                                         std::cos(angle) * (0.078f - 0.014f * down) - 0.008f};
                      },
                  .sway = {}});
}

/// Six hinges carry it, each what hangs below, and two more the lower half of a robe's front.
Joint ModelMaker::SkirtJoint(Vector3 place) {
    constexpr float BETWEEN_LEGS = 0.04f; // where only its lining is
    if (std::hypot(place.x, place.z) < BETWEEN_LEGS)
        return rig.On("Waist");
    const std::string side = place.x < 0 ? "L" : "R", other = place.x < 0 ? "R" : "L";
    const float angle = std::abs(std::atan2(place.x, place.z)) / PI; // from the front, 0, to the back
    const float middle = std::min(angle, 1 - angle);
    const bool isLow = look.outfit == "robe" && place.y < rig.At("LSkirtFrontEnd").y;
    const std::string end = angle >= 0.5f ? "SkirtBack" : isLow ? "SkirtFrontEnd" : "SkirtFront";
    if (middle > 0.2f)
        return rig.Between(side + end, side + "SkirtSide", (middle - 0.2f) / 0.3f);
    return rig.Between(side + end, other + end, std::max(0.5f - middle / 0.3f, 0.0f));
}

/// It goes round the legs.
void ModelMaker::AddSkirt(MeshBuilder& mesh) {
    constexpr int COLUMNS = 24;
    const bool isRobe = look.outfit == "robe", isCoat = look.outfit == "coat", isArmour = look.outfit == "armour";
    const float top = rig.At("Waist").y + 0.045f, low = rig.Hem();
    const float flare = isRobe ? 0.235f : (isCoat ? 0.22f : 0.20f) * build.flare;
    const float aside = flare * (0.6f + 0.4f * build.waist);
    const float gap = isCoat ? 0.16f : 0;
    const std::size_t first = mesh.Vertices().size();
    const auto at = [&](int column, float part, float over) {
        const float angle = gap + (2 * PI - 2 * gap) * static_cast<float>(column) / COLUMNS;
        const float reach = std::sqrt(part) * (1 + (column % 3 == 0 ? -0.05f : 0.015f) * part);
        return Vector3{std::sin(angle) * (0.114f * look.Girth() * build.waist + (aside - 0.114f) * reach + over),
                       top + (low - top) * part,
                       std::cos(angle) * (0.094f + (flare * 0.88f - 0.094f) * reach + over) +
                           std::max(std::cos(angle), 0.0f) * Lap() * (1 - part)};
    };
    const auto addBand = [&](float from, float to, Color color, float over) {
        mesh.Add({.columns = isCoat ? COLUMNS + 1 : COLUMNS,
                  .rows = to - from > 0.3f ? 5 : 1,
                  .isRound = !isCoat,
                  .thickness = 0.005f,
                  .color = color,
                  .inside = Mix(Tone(look.cloth).shade, look.dark, 0.8f),
                  .joint = rig.On("Waist"),
                  .at = [&](int column, float down) { return at(column, from + (to - from) * down, over); },
                  .sway = {}});
    };
    addBand(0, 1, look.cloth, 0);
    if (!isRobe)
        addBand(0.88f, 1.01f, look.Hem(), 0.003f);
    for (int column = isArmour ? 0 : 3; column < COLUMNS; column += 3)
        AddFold(mesh, look.cloth, 0.2f, isRobe ? 0.99f : 0.88f, [&](float part, float aside) {
            return Mix(at(column, part, 0.004f), at(column + (aside < 0 ? -1 : 1), part, 0.004f), std::abs(aside) / 2);
        });
    if (!isRobe) { // Lined from the hem to between the legs: from below, however it flies, one sees cloth.
        const float middle = rig.At("LLeg1").y - 0.1f;
        mesh.outline = 0;
        const Color lining = Unlit(Darker(look.dark, 0.8f));
        mesh.Add({.columns = COLUMNS,
                  .rows = 2,
                  .isRound = true,
                  .thickness = 0,
                  .color = lining,
                  .inside = lining,
                  .joint = rig.On("Waist"),
                  .at =
                      [&](int column, float down) {
                          return Mix(Vector3{0, middle, 0}, at(column, 0.86f, -0.008f), 0.04f + 0.96f * down);
                      },
                  .sway = {}});
        mesh.outline = 1;
    }
    for (std::size_t i = first; i < mesh.Vertices().size(); i++) {
        SpaceVertex& vertex = mesh.Vertices()[i];
        const float part = (top - vertex.position.y) / (top - low);
        vertex.sway = part * part * (top - low) * 0.35f;
        const Joint joint = SkirtJoint(vertex.position);
        vertex.skin = {joint.first, joint.second, static_cast<std::uint8_t>(joint.share * 255), vertex.skin[3]};
    }
    // Cloth that hangs down on it
    const auto hang = [&](float face, float aside, float length, float width, float wider) {
        std::vector<Ring> rings;
        for (int i = 0; i <= 5; i++) {
            const float part = static_cast<float>(i) / 5 * length, reach = std::sqrt(part) * 1.02f;
            const Vector3 center{aside * (0.3f + part), top + (low - top) * part,
                                 face * (0.099f + (flare * 0.88f - 0.094f) * reach) +
                                     std::max(face, 0.0f) * Lap() * (1 - part)};
            rings.push_back(
                {center, width + wider * part, 0.006f, look.second, SkirtJoint(center), {0, -1, face * 0.1f}});
        }
        mesh.Loft(rings, 8);
    };
    if (!isCoat && !isArmour)
        hang(1, 0, isRobe ? 1.03f : 0.97f, 0.040f, 0.022f); // not below the hem, where it is seen from behind
    if (look.back != "bow")
        return;
    const Vector3 knot{0, rig.At("Waist").y + 0.055f, -0.112f};
    for (const float side : {-1.0f, 1.0f}) {
        hang(-1, side * 0.05f, isRobe ? 0.5f : 0.72f, 0.016f, 0.014f);
        mesh.Add({.root = knot + Vector3{side * 0.098f, 0.022f, -0.006f},
                  .pull = knot + Vector3{side * 0.06f, 0.012f, -0.012f},
                  .tip = knot,
                  .width = 0.044f,
                  .endWidth = 0.02f,
                  .color = look.second,
                  .joint = rig.On("Waist"),
                  .flat = 0.4f});
    }
    mesh.Ball(knot, {0.017f, 0.021f, 0.018f}, look.second, rig.On("Waist"), 8, 6);
}

void ModelMaker::AddArm(MeshBuilder& mesh, float x) {
    const std::string side = x < 0 ? "L" : "R", upper = side + "Arm1", lower = side + "Arm2", wrist = side + "handRot";
    const bool isArmour = look.outfit == "armour", isRobe = look.outfit == "robe";
    const Vector3 shoulder = rig.At(upper), elbow = rig.At(lower), hand = rig.At(wrist),
                  fist = rig.At("g_" + side + "_Hand");
    const Vector3 along = (elbow - shoulder).Normalized();
    const Color sleeve = look.Sleeve(), cuff = look.Cuff();
    const float cuffWidth = isRobe ? 0.062f : 0.043f, strong = (0.6f + 0.4f * look.wide) * build.arm;
    const float cuffEnd = isRobe ? 0.76f : 0.92f; // a wide one would hide the hand from behind
    const float hidden = isArmour ? 0.8f : 1;     // below the plates, however the arm is turned
    const auto ring = [&](Vector3 at, float radius, Color color, Joint joint) {
        return Ring{at, radius * strong, radius * strong, color, joint, along};
    };
    mesh.Loft({ring(shoulder - along * 0.052f, 0.012f, sleeve, rig.Between("Chest", upper, 0.5f)),
               ring(shoulder - along * 0.042f, 0.034f, sleeve, rig.Between("Chest", upper, 0.5f)),
               ring(shoulder - along * 0.018f, 0.051f * hidden, sleeve, rig.Between("Chest", upper, 0.6f)),
               ring(shoulder + along * 0.02f, 0.055f * hidden, sleeve, rig.Between("Chest", upper, 0.85f)),
               ring(Mix(shoulder, elbow, 0.5f), 0.045f, sleeve, rig.On(upper)),
               ring(Mix(shoulder, elbow, 0.9f), 0.039f, sleeve, rig.Between(upper, lower, 0.35f)),
               ring(Mix(elbow, hand, 0.12f), 0.039f, sleeve, rig.Between(upper, lower, 0.7f)),
               ring(Mix(elbow, hand, cuffEnd - 0.42f), 0.041f, sleeve, rig.On(lower)),
               ring(Mix(elbow, hand, cuffEnd - 0.37f), cuffWidth, cuff, rig.On(lower)),
               ring(Mix(elbow, hand, cuffEnd - 0.10f), cuffWidth + 0.004f, cuff, rig.On(lower)),
               ring(Mix(elbow, hand, cuffEnd - 0.09f), cuffWidth + 0.008f, look.second, rig.On(lower)),
               ring(Mix(elbow, hand, cuffEnd), cuffWidth + 0.009f, look.second, rig.On(lower)),
               ring(Mix(elbow, hand, cuffEnd + 0.01f), 0.026f, look.skin, rig.On(lower)),
               ring(fist, 0.026f, look.skin, rig.On(wrist))},
              12);
    const Color glove = ::Weapon::Named(look.weapon).isWorn ? look.dark : look.skin;
    // A fist round what it holds: the hand, its four fingers, and the thumb over them
    const Vector3 grip = ::Weapon::Along();
    const float large = build.hand;
    mesh.Ball(fist - along * 0.006f, Vector3{0.034f, 0.038f, 0.037f} * large, glove, rig.On(wrist), 10, 8);
    for (int finger = 0; finger < 4; finger++)
        mesh.Ball(fist + (along * 0.022f + grip * (0.0165f * (static_cast<float>(finger) - 1.5f))) * large,
                  Vector3{0.016f, 0.019f, 0.0125f} * large, glove, rig.On(wrist), 6, 3);
    mesh.Ball(fist + Vector3{-x * 0.02f, 0.012f, 0.025f} * large, Vector3{0.013f, 0.02f, 0.016f} * large, glove,
              rig.On(wrist), 6, 4);
    if (isArmour) {
        const float plate = 0.32f + 0.68f * strong;
        mesh.Ball(shoulder + Vector3{x * 0.012f, 0.022f, 0}, Vector3{0.078f, 0.060f, 0.074f} * plate, look.metal,
                  rig.Between("Chest", upper, 0.5f), 14, 8);
        mesh.Ball(shoulder + Vector3{x * 0.032f, -0.018f, 0}, Vector3{0.068f, 0.048f, 0.067f} * plate, look.metal,
                  rig.On(upper), 14, 8);
    }
}

void ModelMaker::AddLeg(MeshBuilder& mesh, float x) {
    const std::string side = x < 0 ? "L" : "R", upper = side + "Leg1", lower = side + "Leg2", foot = side + "Foot";
    const Vector3 hip = rig.At(upper), knee = rig.At(lower), ankle = rig.At(foot), down{0, -1, 0}, ahead{0, 0, 1};
    const Color trousers = look.dark; // whatever is seen of them, in a run or a fall, is breeches
    const Color boot = look.outfit == "armour" ? look.metal : look.dark;
    // Skirts have room for no thicker thighs.
    const float shin = build.shin, atKnee = Mix(1, shin, 0.4f), thigh = std::min(shin, 1.04f), sole = build.foot;
    std::vector<Ring> rings{
        {hip + Vector3{0, 0.04f, 0}, 0.05f, 0.055f, trousers, rig.Between("Waist", upper, 0.5f), down},
        {Mix(hip, knee, 0.25f), 0.064f * thigh, 0.066f * thigh, trousers, rig.On(upper), down},
        {Mix(hip, knee, 0.85f), 0.05f * atKnee, 0.052f * atKnee, trousers, rig.Between(upper, lower, 0.3f), down},
        {Mix(knee, ankle, 0.08f), 0.048f * atKnee, 0.05f * atKnee, trousers, rig.Between(upper, lower, 0.7f), down},
        {Mix(knee, ankle, 0.2f), 0.062f * shin, 0.062f * shin, look.Hem(), rig.On(lower), down},
        {Mix(knee, ankle, 0.3f), 0.056f * shin, 0.057f * shin, boot, rig.On(lower), down},
        {Mix(knee, ankle, 0.95f), 0.046f * shin, 0.05f * shin, boot, rig.Between(lower, foot, 0.4f), down},
        {ankle - Vector3{0, 0.03f, 0}, 0.045f * shin, 0.05f * shin, boot, rig.On(foot), down}};
    if (look.outfit == "robe") // which hides the rest, also where a bent knee would come through
        rings.erase(rings.begin(), rings.end() - 2);
    mesh.Loft(rings, 12);
    mesh.Loft(
        {{ankle + Vector3{0, -0.015f, -0.045f * sole}, 0.03f * sole, 0.03f, boot, rig.On(foot), ahead},
         {ankle + Vector3{0, -0.022f, -0.02f * sole}, 0.048f * sole, 0.045f, boot, rig.On(foot), ahead},
         {ankle + Vector3{0, -0.032f, 0.05f * sole}, 0.052f * sole, 0.038f, boot, rig.On(foot), ahead},
         {ankle + Vector3{x * 0.004f, -0.038f, 0.11f * sole}, 0.048f * sole, 0.032f, boot, rig.On(side + "Toe"), ahead},
         {ankle + Vector3{x * 0.004f, -0.044f, 0.14f * sole}, 0.025f * sole, 0.02f, boot, rig.On(side + "Toe"), ahead}},
        12);
}

void ModelMaker::AddCloak(MeshBuilder& mesh) {
    const bool isCape = look.extra == "cape";
    if (!isCape && look.extra != "scarf")
        return;
    constexpr int COLUMNS = 13;
    const float neck = rig.At("Neck").y, length = isCape ? 0.86f * look.tall : 0.52f;
    const Color cloth = look.second * Color{0.92f, 0.88f, 0.94f, 1};
    mesh.Loft({{{0, neck - 0.035f, 0}, 0.085f, 0.078f, cloth, rig.On("Chest")},
               {{0, neck, 0.004f}, 0.094f, 0.090f, cloth, rig.On("Chest")},
               {{0, neck + 0.028f, 0}, 0.064f, 0.062f, cloth, rig.On("Chest")}},
              16, false);
    const float broad = 0.4f + 0.6f * look.wide * build.chest;
    constexpr float TURN = 2 * std::numbers::pi_v<float>;
    const float folds = isCape ? 3 : 1, depth = isCape ? 0.022f : 0.012f, slope = isCape ? 0.15f : 0.1f;
    // It lies round the back, but not so far that the plates on the shoulders come through.
    const float round = look.outfit == "armour" ? 0.03f : 0.045f;
    const auto surface = [=](float across, float down) { // across to the character's left, from -1 to 1
        const float width = isCape ? 0.105f + (0.275f * broad - 0.105f) * down : 0.045f + 0.03f * down;
        const float fold = depth * (1 - std::cos(folds * TURN * (across + 1) / 2)) / 2;
        return Vector3{-across * width - (isCape ? 0 : 0.07f), neck - 0.02f - down * length,
                       -0.085f - (slope + fold) * down + round * across * across * (1 - down)};
    };
    const std::size_t first = mesh.Vertices().size();
    mesh.Add({.columns = COLUMNS,
              .rows = 6,
              .isRound = false,
              .color = cloth,
              .inside = Tone(cloth).shade,
              .joint = rig.On("Chest"),
              .at = [=](int column, float down) { return surface(float(column) / (COLUMNS - 1) * 2 - 1, down); }});
    if (isCape) {
        for (const float across : {-1 / 3.0f, 1 / 3.0f}) // between the folds
            AddFold(mesh, cloth, 0.45f, 0.97f, [=](float down, float aside) {
                return surface(across + aside * 0.05f, down) - Vector3{0, 0, 0.005f};
            });
        AddCrest(mesh, look.back, 0.085f, look.cloth, rig.On("Chest"), [=](Vector3 place) {
            constexpr float DOWN = 0.32f;
            const float down = DOWN - place.y / length, edge = surface(-1, down).x;
            return surface(-place.x / edge, down) - Vector3{0, 0, 0.004f + 2 * place.z};
        });
    }
    for (std::size_t i = first; i < mesh.Vertices().size(); i++) {
        SpaceVertex& vertex = mesh.Vertices()[i];
        const float down = std::max(neck - 0.02f - vertex.position.y, 0.0f);
        vertex.sway = down * down / length * 0.5f;
        const float fromNeck = neck - vertex.position.y, toEnd = vertex.position.y - rig.At("CloakEnd").y;
        constexpr float BEND = 0.14f; // half as long as the bend between its halves
        const Joint joint = toEnd < BEND
                                ? rig.Between("Cloak", "CloakEnd", std::clamp(0.5f - toEnd / BEND / 2, 0.0f, 1.0f))
                                : rig.Between("Chest", "Cloak", std::clamp(fromNeck / 0.12f, 0.0f, 1.0f));
        vertex.skin = {joint.first, joint.second, static_cast<std::uint8_t>(joint.share * 255), vertex.skin[3]};
    }
}

std::shared_ptr<const SpaceMesh> ModelMaker::Body() {
    MeshBuilder mesh;
    AddTrunk(mesh);
    AddSkirt(mesh);
    for (const float side : {-1.0f, 1.0f}) {
        AddArm(mesh, side);
        AddLeg(mesh, side);
    }
    AddCloak(mesh);
    return mesh.Finish(MODEL_SCALE, rig.Bones());
}
