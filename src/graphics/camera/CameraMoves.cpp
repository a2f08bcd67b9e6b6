#include "graphics/camera/CameraMoves.hpp"

#include "engine/records/FileRecords.hpp"
#include "graphics/camera/OrvelCamera.hpp"

namespace {

struct Moment {
    float time = 0;
    Vector3 from, to;
    float fieldOfView = 46;
    float near = 0.1f; // from far away it sees the fighters alone, and not what stands behind them
    FIELDS(time, from, to, fieldOfView, near)
};

/// Passes smoothly through all moments.
AnimationCurve MakeCurve(const std::vector<Moment>& moments, const auto& valueOf) {
    std::vector<CurveKey> keys;
    for (std::size_t i = 0; i < moments.size(); i++) {
        float slope = 0;
        if (i > 0 && i + 1 < moments.size())
            slope = (valueOf(moments[i + 1]) - valueOf(moments[i - 1])) / (moments[i + 1].time - moments[i - 1].time);
        keys.push_back({moments[i].time, valueOf(moments[i]), slope, slope});
    }
    return AnimationCurve(std::move(keys));
}

}

AnimatorController MakeCameraMoves(const Content& content, const std::string& name) {
    constexpr float FAR = 400;
    const std::string path = "cameras/" + name + ".json";
    const LogPlace place(path);
    AnimatorController controller{.parameters = {{.name = OrvelCamera::PACE, .value = 1}}, .layers = {}, .clips = {}};
    AnimatorLayer layer{.name = "camera", .states = {{.name = "rest"}}};
    for (const auto& [clipName, moments] : FromFile<Readable<std::vector<Moment>>>(content, path)) {
        if (moments.empty()) {
            Log(clipName, "it has no moments");
            continue;
        }
        AnimationClip clip{.name = clipName, .length = moments.back().time};
        const auto add = [&](const char* field, const auto& valueOf) {
            clip.curves.push_back({"", "Transform", field, MakeCurve(moments, valueOf)});
        };
        add("anchoredPosition.x", [](const Moment& moment) { return moment.from.x; });
        add("anchoredPosition.y", [](const Moment& moment) { return moment.from.y; });
        add("anchoredPosition.z", [](const Moment& moment) { return moment.from.z; });
        std::vector<CurveKey> nears; // level at each moment, so that none is ever behind the camera
        for (const Moment& moment : moments)
            nears.push_back({moment.time, moment.near});
        clip.curves.push_back({"", "Transform", "localScale.x", AnimationCurve(std::move(nears))});
        add("localScale.y", [](const Moment&) { return FAR; });
        add("localScale.z", [](const Moment& moment) { return moment.fieldOfView; });
        std::vector<RotationCurve::Pose> turns;
        for (const Moment& moment : moments)
            turns.push_back({moment.time, Quaternion::Look(moment.to - moment.from)});
        clip.rotations.push_back({"", RotationCurve(std::move(turns))});
        controller.clips.push_back(std::move(clip));
        layer.states.push_back({.name = clipName, .clip = clipName, .speedParameter = OrvelCamera::PACE});
    }
    controller.layers.push_back(std::move(layer));
    return controller;
}
