#include "figures/model/Motions.hpp"

#include "engine/records/FileRecords.hpp"
#include "figures/Look.hpp"
#include "figures/model/Rig.hpp"

#include <algorithm>
#include <map>
#include <stdexcept>

namespace {

using Motion = WrittenMotion;
using Step = WrittenMotion::Step;

using Angles = std::map<std::string, Vector3>; // by node

struct Pose {
    std::string like; // another one that it differs from
    Angles angles;

    void FromJson(const Json& json) {
        const auto* const said = json.As<JsonObject>();
        if (!said)
            throw std::runtime_error("a pose is an object");
        for (std::size_t i = 0; i < said->Names().size(); i++)
            if (const std::string& node = said->Names()[i]; node == "like")
                JsonReader().Read(said->Values()[i], like);
            else
                JsonReader().Read(said->Values()[i], angles[node]);
    }
};

struct Written {
    Readable<Pose> poses;
    Readable<Motion> motions;
    FIELDS(poses, motions)

    /// With the common ones.
    static Written Read(const Content& content, const std::string& name) {
        const std::string path = "motions/" + name + ".json";
        const LogPlace place(path);
        auto written = FromFile<Written>(content, path);
        const Rig rig{Look()};
        for (auto& [pose, turned] : written.poses)
            std::erase_if(turned.angles,
                          [&](const auto& node) { return !Guard("pose " + pose, [&] { (void)rig.At(node.first); }); });
        if (name != COMMON_MOTIONS)
            written.GoOnFrom(Read(content, COMMON_MOTIONS));
        written.DropBroken();
        return written;
    }

    void DropBroken() {
        std::erase_if(motions, [this](const auto& motion) {
            return !Guard("motion " + motion.first, [&] { ExpectWhole(motion.second); });
        });
    }

    void ExpectWhole(const Motion& motion) const {
        if (motion.steps.empty())
            throw std::runtime_error("it has no steps");
        for (const Step& step : motion.steps)
            PosesBehind(step.pose);
    }

    /// The pose, and those that it is like.
    std::vector<const Pose*> PosesBehind(const std::string& name) const {
        std::vector<const Pose*> found;
        for (std::string next = name; !next.empty(); next = found.back()->like) {
            const auto pose = poses.find(next);
            if (pose == poses.end())
                throw std::runtime_error("there is no pose " + next);
            if (found.size() == poses.size())
                throw std::runtime_error("the pose " + name + " is like itself");
            found.push_back(&pose->second);
        }
        return found;
    }

    /// Takes up all that isn't said here, or is said of a pose that nobody knows.
    void GoOnFrom(Written common) {
        for (auto& [name, pose] : poses)
            if (const auto same = common.poses.find(name); pose.like == name && same != common.poses.end()) {
                pose.like = same->second.like;
                pose.angles.merge(same->second.angles);
            }
        std::erase_if(poses, [&](const auto& pose) {
            const std::string& like = pose.second.like;
            const bool isKnown = like.empty() || poses.contains(like) || common.poses.contains(like);
            if (!isKnown)
                Log("pose " + pose.first, "there is no pose " + like);
            return !isKnown;
        });
        poses.merge(common.poses);
        DropBroken();
        motions.merge(common.motions);
    }

    /// Opponents are seen from the other side. A pose that shows their backs there has a twin, and so has each motion
    /// that leads through it.
    void AddTwins() {
        constexpr std::string_view THEIRS = ", theirs";
        std::map<std::string, Motion> twins;
        for (const auto& [name, motion] : motions) {
            Motion twin = motion;
            for (Step& step : twin.steps)
                if (const std::string pose = step.pose + std::string(THEIRS); poses.contains(pose))
                    step.pose = pose;
            if (!std::ranges::equal(twin.steps, motion.steps, {}, &Step::pose, &Step::pose))
                twins.emplace(name + std::string(THEIRS), std::move(twin));
        }
        motions.merge(twins); // what is written stays
    }
};

class MotionMaker {
public:
    explicit MotionMaker(const Written& written) : written(written) {}

    AnimationClip MakeClip(const std::string& name, const Motion& motion) const {
        AnimationClip clip{.name = name, .length = motion.steps.back().time, .isLooping = motion.isLooping};
        std::vector<Angles> poses;
        std::map<std::string, bool> turned;
        std::array<std::vector<CurveKey>, 3> moves;
        for (const Step& step : motion.steps) {
            poses.push_back(PoseOf(step.pose));
            for (const auto& [node, angles] : poses.back())
                turned[node] = true;
            moves[0].push_back({step.time, step.move.x});
            moves[1].push_back({step.time, step.move.y - LowestPoint(poses.back())});
            moves[2].push_back({step.time, step.move.z});
        }
        for (const auto& [node, isTurned] : turned) {
            std::vector<RotationCurve::Pose> curve;
            for (std::size_t i = 0; i < poses.size(); i++)
                curve.push_back({motion.steps[i].time, Quaternion::Euler(poses[i][node])});
            clip.rotations.push_back({rig.PathOf(node), RotationCurve(std::move(curve))});
        }
        constexpr std::array AXES{"anchoredPosition.x", "anchoredPosition.y", "anchoredPosition.z"};
        for (std::size_t axis = 0; axis < AXES.size(); axis++)
            clip.curves.push_back({"Base", "Transform", AXES[axis], Smooth(std::move(moves[axis]))});
        return clip;
    }

private:
    Angles PoseOf(const std::string& name) const {
        Angles angles;
        for (const Pose* const pose : written.PosesBehind(name))
            angles.insert(pose->angles.begin(), pose->angles.end());
        return angles;
    }

    /// How far below the ground the pose would reach, upwards counted positive.
    float LowestPoint(const Angles& pose) const {
        struct Part {
            std::string_view node;
            float radius;
        };
        constexpr Part PARTS[] = {{"LToe", 0.02f},  {"RToe", 0.02f},  {"LFoot", 0.07f},   {"RFoot", 0.07f},
                                  {"LLeg2", 0.06f}, {"RLeg2", 0.06f}, {"Waist", 0.1f},    {"Chest", 0.1f},
                                  {"Head", 0.12f},  {"LArm2", 0.05f}, {"LhandXR", 0.04f}, {"RhandXR", 0.04f}};
        std::vector<Matrix> placed;
        float lowest = 1;
        for (const Rig::Node& node : rig.Nodes()) {
            const auto parent = static_cast<std::size_t>(node.parent);
            const auto turned = pose.find(node.name);
            const Matrix own =
                Matrix::Of(node.parent < 0 ? node.rest : node.rest - rig.Nodes()[parent].rest,
                           turned == pose.end() ? Quaternion() : Quaternion::Euler(turned->second), {1, 1, 1});
            placed.push_back(node.parent < 0 ? own : placed[parent] * own);
            const auto part = std::ranges::find(PARTS, node.name, &Part::node);
            if (part != std::end(PARTS))
                lowest = std::min(lowest, placed.back().origin.y - part->radius);
        }
        return lowest * MODEL_SCALE;
    }

    /// Where the values turn back the curve is level, so that nothing is overshot.
    static AnimationCurve Smooth(std::vector<CurveKey> keys) {
        for (std::size_t i = 1; i + 1 < keys.size(); i++) {
            const CurveKey &before = keys[i - 1], &after = keys[i + 1];
            if ((after.value - keys[i].value) * (keys[i].value - before.value) > 0)
                keys[i].inTangent = keys[i].outTangent = (after.value - before.value) / (after.time - before.time);
        }
        return AnimationCurve(std::move(keys));
    }

    const Written& written;
    const Rig rig{Look()};
};

}

std::string MotionsOf(const Content& content, const std::string& weapon) {
    return content.Has("motions/" + weapon + ".json") ? weapon : COMMON_MOTIONS;
}

AnimatorController MakeMotions(const Content& content, const std::string& name) {
    auto written = Written::Read(content, name);
    written.AddTwins();
    const MotionMaker maker(written);
    AnimatorController controller;
    AnimatorLayer layer{.name = "body"};
    for (const auto& [motionName, motion] : written.motions) {
        controller.clips.push_back(maker.MakeClip(motionName, motion));
        layer.states.push_back({.name = motionName, .clip = motionName});
    }
    // The first state is the one that is entered first.
    std::ranges::stable_partition(layer.states, [](const AnimatorState& state) { return state.name == "idle"; });
    const AnimatorLayer single{
        .name = "action", .weight = 0, .states = layer.states}; // where actions lead single clips
    controller.layers = {std::move(layer), single};
    return controller;
}
