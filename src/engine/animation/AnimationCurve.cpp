#include "engine/animation/AnimationCurve.hpp"

#include "engine/records/Records.hpp"

#include <algorithm>
#include <cmath>

AnimationCurve AnimationCurve::Linear(float duration, float from, float to) {
    const float slope = (to - from) / duration;
    return AnimationCurve({{0, from, slope, slope}, {duration, to, slope, slope}});
}

namespace {

/// Between two values with their slopes. The part goes from 0 to 1, over this length.
float Hermite(float from, float fromSlope, float to, float toSlope, float part, float length) {
    const float part2 = part * part, part3 = part2 * part;
    return (2 * part3 - 3 * part2 + 1) * from + (part3 - 2 * part2 + part) * length * fromSlope +
           (3 * part2 - 2 * part3) * to + (part3 - part2) * length * toSlope;
}

/// In the middle of three values. None where they turn back, so that a pose isn't overshot.
float Slope(float before, float here, float after, float time) {
    return (after - here) * (here - before) > 0 ? (after - before) / time : 0;
}

/// The same rotation, told so that the numbers lead there the nearer way round.
Quaternion Towards(Quaternion from, Quaternion to) {
    return Dot(from, to) < 0 ? Quaternion{-to.x, -to.y, -to.z, -to.w} : to;
}

/// A pose as people write it.
struct WrittenPose {
    float time = 0;
    Vector3 angles;
    FIELDS(time, angles)
};

}

float AnimationCurve::Evaluate(float time) const {
    const auto next = std::ranges::upper_bound(keys, time, {}, &CurveKey::time);
    if (next == keys.begin())
        return keys.empty() ? 0 : next->value;
    const CurveKey& left = *(next - 1);
    if (next == keys.end())
        return left.value;
    const CurveKey& right = *next;
    if (!std::isfinite(left.outTangent) || !std::isfinite(right.inTangent))
        return left.value;

    const float length = right.time - left.time;
    return Hermite(left.value, left.outTangent, right.value, right.inTangent, (time - left.time) / length, length);
}

Json RotationCurve::ToJson() const {
    std::vector<WrittenPose> written;
    for (const Pose& pose : poses)
        written.push_back({pose.time, pose.rotation.Angles()});
    return JsonWriter().Write(written);
}

void RotationCurve::FromJson(const Json& json) {
    std::vector<WrittenPose> written;
    JsonReader().Read(json, written);
    poses.clear();
    for (const WrittenPose& pose : written)
        poses.push_back({pose.time, Quaternion::Euler(pose.angles)});
}

Quaternion RotationCurve::Evaluate(float time, float period) const {
    if (poses.empty())
        return {};
    auto count = std::ssize(poses);
    if (period > 0 && count > 1 && poses.back().time - poses.front().time >= period)
        count--; // a round ends in the pose that it begins with
    const auto poseAt = [&](std::ptrdiff_t index) {
        if (period <= 0)
            return poses[static_cast<std::size_t>(std::clamp<std::ptrdiff_t>(index, 0, count - 1))];
        const std::ptrdiff_t round = (index >= 0 ? index : index - count + 1) / count;
        Pose pose = poses[static_cast<std::size_t>(index - round * count)];
        pose.time += static_cast<float>(round) * period;
        return pose;
    };
    const auto next =
        std::ranges::upper_bound(poses.begin(), poses.begin() + count, time, {}, &Pose::time) - poses.begin();
    const Pose left = poseAt(next - 1), right = poseAt(next);
    const float length = right.time - left.time;
    if (length <= 0)
        return left.rotation;

    const Quaternion to = Towards(left.rotation, right.rotation);
    const Pose before = poseAt(next - 2), after = poseAt(next + 1);
    const Quaternion comingFrom = Towards(left.rotation, before.rotation), goingTo = Towards(to, after.rotation);
    const auto mix = [&](float Quaternion::* number) {
        const float start = left.rotation.*number, end = to.*number;
        return Hermite(start, Slope(comingFrom.*number, start, end, right.time - before.time), end,
                       Slope(start, end, goingTo.*number, after.time - left.time), (time - left.time) / length, length);
    };
    return Quaternion{mix(&Quaternion::x), mix(&Quaternion::y), mix(&Quaternion::z), mix(&Quaternion::w)}.Normalized();
}
