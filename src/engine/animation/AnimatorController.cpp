#include "engine/animation/AnimatorController.hpp"

#include <algorithm>

const AnimationClip* AnimatorController::FindClip(const std::string& name) const {
    const auto clip = std::ranges::find(clips, name, &AnimationClip::name);
    return clip == clips.end() ? nullptr : &*clip;
}

AnimatorOverrideController::AnimatorOverrideController(std::shared_ptr<const AnimatorController> overridden)
    : controller(std::move(overridden)) {
    for (const AnimationClip& clip : controller->clips)
        pairs.push_back({clip.name, nullptr});
}

void AnimatorOverrideController::Override(const std::string& original,
                                          std::shared_ptr<const AnimationClip> replacement) {
    const auto pair = std::ranges::find(pairs, original, &Pair::original);
    if (pair != pairs.end())
        pair->replacement = std::move(replacement);
}

const AnimationClip* AnimatorOverrideController::FindClip(const std::string& name) const {
    const auto pair = std::ranges::find(pairs, name, &Pair::original);
    return pair != pairs.end() && pair->replacement ? pair->replacement.get() : controller->FindClip(name);
}
