#include "engine/animation/AnimatorController.hpp"

#include <algorithm>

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

std::shared_ptr<const AnimationClip> AnimatorOverrideController::ReplacementOf(const std::string& original) const {
    const auto pair = std::ranges::find(pairs, original, &Pair::original);
    return pair == pairs.end() ? nullptr : pair->replacement;
}
