#include "figures/figure/FigurePose.hpp"

#include <algorithm>
#include <cmath>

namespace {

constexpr float MIDDLE = FigureBuild::MIDDLE, EYE = FigureBuild::EYE, NECK = FigureBuild::NECK;

Vector2 Turned(Vector2 point, float angle) {
    return {point.x * std::cos(angle) - point.y * std::sin(angle),
            point.x * std::sin(angle) + point.y * std::cos(angle)};
}

/// 1 at the middle, less and less away from it.
float Near(float value, float middle, float width) {
    const float away = (value - middle) / width;
    return std::exp(-away * away);
}

}

FigureBend::FigureBend(const FigureBuild& build, const FigurePose& pose) : build(build), pose(pose) {
    const float own = Turn() * 0.9f * (1 - std::min(1.0f, std::abs(pose.look.x)));
    yaw = Angle::Of(0.46f * std::tanh((own + pose.look.x * 1.15f) * 0.8f));
    pitch = Angle::Of((pose.nod + pose.look.y * 0.9f) * 0.24f);
    roll = Angle::Of((pose.tilt * build.facing + pose.look.x * 0.4f) * 0.10f - 0.045f * build.facing);
    neck = PlaceOnBody({MIDDLE, NECK});
}

float FigureBend::Shut() const {
    return std::clamp(std::max({pose.lids, pose.wince, Bliss()}), 0.0f, 1.0f);
}

float FigureBend::MouthOpen() const {
    return std::max(pose.mouth, Bliss() * 0.8f);
}

float FigureBend::FormAt(float y, float out) const {
    return EYE + (y - EYE) * build.eyeTall - out * 42 * build.eyeSlant;
}

float FigureBend::UpperLid(float out) const {
    return FormAt(EYE - 39 + 44 * out * out, out);
}

/// One at a time: they lie on each other.
FigurePart FigureBend::Mouth() const {
    return MouthOpen() > 0.02f ? FigurePart::MouthOpen : pose.wince > 0.45f ? FigurePart::Teeth : FigurePart::MouthLine;
}

/// Down when asleep or blinking, an arch when glad. Squeezed shut it rises from the nose outwards.
float FigureBend::ShutLid(float out) const {
    const float calm = Mix(EYE + 35 - 31 * out * out, EYE + 2 + 24 * out * out, Bliss());
    return FormAt(Mix(calm, EYE - 2 - 19 * out, pose.wince), out);
}

float FigureBend::Visible(FigurePart part) const {
    switch (part) {
    case FigurePart::Lid:
        return Shut() > 0.02f ? 1.0f : 0.0f;
    case FigurePart::LowerLash:
        return 1 - Bliss();
    case FigurePart::Blush:
        return std::clamp(pose.joy * 1.2f, 0.0f, 1.0f);
    case FigurePart::MouthOpen:
    case FigurePart::MouthLine:
    case FigurePart::Teeth:
        return part == Mouth() ? 1.0f : 0.0f;
    case FigurePart::BrowThrough:
        return 0.55f;
    default:
        return 1;
    }
}

Vector2 FigureBend::PlaceOnBody(Vector2 point) const {
    const float upper = Ramp(1900, 1000, point.y), shoulders = Ramp(1180, 880, point.y),
                hips = Near(point.y, 1240, 220);
    const float aside = point.x - MIDDLE, turn = Turn() + pose.look.x;
    Vector2 placed = point;
    placed.x += aside * 0.020f * pose.breath * Near(point.y, 960, 130) + 13 * hips - 5 * shoulders;
    placed.y += aside * (ShoulderTilt() * shoulders - 0.03f * hips) - pose.breath * 7.5f * Ramp(1260, 930, point.y);
    placed.x +=
        (pose.sway * 15 + turn * 9) * upper + turn * 12 * shoulders * (1 - std::min(1.0f, std::abs(aside) / 260));
    return Vector2{MIDDLE, NECK} + (placed - Vector2{MIDDLE, NECK}) * build.body;
}

Vector2 FigureBend::PlaceOnHead(Vector2 point, float round, float depth) const {
    // A parabola: a ball's steep edge would fold over in a turn
    const float across = (point.x - MIDDLE) / 182, down = (point.y - 580) / 225;
    const float bulge = std::max(0.0f, 1 - across * across - down * down);
    constexpr float PIVOT = 640, TO_NECK = 130;
    const Vector3 from{point.x - MIDDLE, point.y - PIVOT, bulge * 142 * round + depth};
    const float x = from.x * yaw.cosine + from.z * yaw.sine, z = from.z * yaw.cosine - from.x * yaw.sine;
    const float y = from.y * pitch.cosine - z * pitch.sine, nearness = z * pitch.cosine + from.y * pitch.sine;
    const float larger = 1 + nearness * 0.00022f;
    const Vector2 leant{x * larger, y * larger - TO_NECK};
    return neck + Vector2{0, PIVOT + TO_NECK - NECK} +
           Vector2{leant.x * roll.cosine - leant.y * roll.sine, leant.x * roll.sine + leant.y * roll.cosine};
}

Vector2 FigureBend::PlaceOnFace(FigurePart part, int side, Vector2 point) const {
    constexpr float LIP = 698;
    const auto aside = static_cast<float>(side);
    const float out = std::clamp(aside * (point.x - MIDDLE - aside * FigureBuild::EYE_ASIDE) / 42, -1.1f, 1.1f),
                shut = Shut();
    switch (part) {
    case FigurePart::Lid: {
        const float top = UpperLid(out) - 14,
                    low = Mix(UpperLid(out), ShutLid(out), shut) + (46 + 24 * pose.wince) * Ramp(0.75f, 1, shut);
        return PlaceOnHead({point.x, Mix(top, low, (point.y - (EYE - 50)) / 100)});
    }
    case FigurePart::Lash: {
        const float along = std::min(out, 0.9f); // further out its tips would be drawn thin, and break
        const float over = build.EyeForm(point).y - UpperLid(along);
        return PlaceOnHead({point.x, Mix(UpperLid(along), ShutLid(along), shut) + over * (1 - 0.35f * shut)}, 1, 3);
    }
    case FigurePart::LowerLash: {
        if (pose.wince <= 0)
            break;
        const float along = Mix(out, 1.2f * out - 0.35f, pose.wince); // it meets the upper one beside the nose
        const float steep = 2.57f * out * out; // as the line is when open, where it would be drawn thick
        const float over = (point.y - (EYE + 39 - 36 * std::pow(std::abs(out), 3.0f))) / std::hypot(1.0f, steep);
        const Vector2 squeezed{MIDDLE + aside * (FigureBuild::EYE_ASIDE + 42 * along),
                               FormAt(EYE + 26 + 9 * along, along) + over};
        return PlaceOnHead(Mix(build.EyeForm(point), squeezed, pose.wince));
    }
    default:
        break;
    }
    point = build.EyeForm(point);
    switch (part) {
    case FigurePart::Iris: {
        const float x = std::clamp(pose.gazeX * build.facing + pose.look.x * 1.1f, -1.2f, 1.2f);
        const float y = std::clamp(pose.gazeY + pose.look.y * 1.1f, -1.2f, 1.2f);
        return PlaceOnHead(point + Vector2{x * 12, -y * 8}, 1, -4);
    }
    case FigurePart::Brow:
    case FigurePart::BrowThrough:
        return PlaceOnHead(point + Vector2{-aside * pose.wince * 7, -pose.brows * 9 - pose.joy * 7 + shut * 2 -
                                                                        pose.look.y * 3 + pose.slant * out * 11},
                           1, 3);
    case FigurePart::MouthOpen: {
        const float open = MouthOpen();
        return PlaceOnHead({Mix(MIDDLE, point.x, (0.82f + 0.25f * open) * (1 - 0.2f * pose.frown)),
                            Mix(LIP, Mix(point.y, 2 * LIP + 26 - point.y, pose.frown), 0.2f + 0.85f * open)});
    }
    case FigurePart::MouthLine:
        return PlaceOnHead(
            {Mix(MIDDLE, point.x, (1 + 0.3f * pose.joy) * (1 - 0.25f * pose.frown)),
             Mix(point.y, 2 * LIP + 6 - point.y, pose.frown) - pose.joy * 0.15f * std::abs(point.x - MIDDLE)});
    case FigurePart::Beard: // drawn up in its middle, so that no smile is seen below it
        return PlaceOnHead(point + Vector2{0, pose.wince * (0.25f * std::abs(point.x - MIDDLE) - 14)});
    case FigurePart::Face:
        return PlaceOnHead(point + Vector2{0, pose.mouth * 5 * Ramp(690, 745, point.y)});
    default:
        return PlaceOnHead(point);
    }
}

Vector2 FigureBend::Place(FigurePart part, int side, Vector2 point) const {
    const float breeze = (std::sin(pose.waves * 1.55f + point.y * 0.0052f + point.x * 0.004f) +
                          0.5f * std::sin(pose.waves * 2.7f + point.y * 0.009f)) *
                             (1 + pose.gust * 1.2f) -
                         pose.gust * 9;
    switch (part) {
    case FigurePart::BackHair: {
        const float hangs = Ramp(430, 1250, point.y) * 1.25f, loose = Ramp(780, 1150, point.y) * 0.8f;
        const Vector2 behind = PlaceOnBody(point) + (PlaceOnHead({MIDDLE, 700}, 0, -60) - Vector2{MIDDLE, 700}) * 0.6f;
        return Mix(PlaceOnHead(point, -0.7f, -30), behind, loose) +
               Vector2{pose.tailLag.x * hangs * 2.2f + breeze * 11 * Ramp(520, 1350, point.y),
                       pose.tailLag.y * hangs * 0.7f};
    }
    case FigurePart::Cape: {
        const float hangs = Ramp(900, 1800, point.y);
        return PlaceOnBody(point) + Vector2{pose.skirtLag.x * hangs * 3 + breeze * 20 * hangs, 0};
    }
    case FigurePart::Legs:
    case FigurePart::FarArm:
        return PlaceOnBody(point);
    case FigurePart::Body:
    case FigurePart::Collar: {
        const float hangs = part == FigurePart::Body ? Ramp(1200, 1850, point.y) : 0,
                    width = Mix(168.0f, 270.0f, Ramp(1180, 1600, point.y));
        // The trunk turns a little with the head.
        const float front = Ramp(1.15f, 0.1f, std::abs(point.x - MIDDLE) / width);
        return PlaceOnBody(point) + Vector2{pose.skirtLag.x * hangs * 2.2f + breeze * 7 * hangs +
                                                front * 24 * (Turn() * 0.8f + pose.look.x * 0.6f),
                                            0};
    }
    case FigurePart::NearArm: {
        const Vector2 shoulder{MIDDLE - 146, 872};
        if (build.usesBothHands) // which rise a little together
            return PlaceOnBody(shoulder) +
                   (Turned(point - shoulder, ShoulderTilt()) - Vector2{0, pose.arm * 9}) * build.body;
        const float swing = build.isOnShoulder ? 0.07f : 0.16f;
        const float raised = pose.arm * swing + 0.012f * std::sin(pose.time * 1.1f) + pose.breath * 0.014f;
        return PlaceOnBody(shoulder) + Turned(point - shoulder, raised) * build.body;
    }
    case FigurePart::SideHair: {
        const float hangs = Ramp(470, 950, point.y);
        return PlaceOnHead(point, 0.4f, 45) +
               Vector2{pose.hairLag.x * hangs * 2.6f + breeze * 9 * hangs, pose.hairLag.y * hangs * 0.5f};
    }
    case FigurePart::Fringe: {
        const float hangs = Ramp(440, 640, point.y);
        return PlaceOnHead(point, 1, 16) +
               Vector2{pose.hairLag.x * hangs * 0.9f + breeze * 2.2f * hangs, pose.hairLag.y * hangs * 0.3f};
    }
    case FigurePart::Extra:
        return PlaceOnHead(point, 1, 20);
    case FigurePart::Ear:
        return PlaceOnHead(point, 0);
    default:
        return PlaceOnFace(part, side, point);
    }
}
