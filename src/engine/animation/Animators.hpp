#pragma once

#include "engine/animation/AnimatorController.hpp"

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

class Animator;

/// The animators that are switched on. All others cost nothing.
class Animators {
public:
    void Add(Animator& animator) { running.push_back(&animator); }
    void Remove(Animator& animator);
    void Step(float seconds);

    /// Makes controllers that no file holds; none for a name that it doesn't know.
    std::function<std::optional<AnimatorController>(const std::string& name)> make;

    /// What is made by this name or lies in content/animators, once for all who use it. Without a name the states "in"
    /// and "out", which only take a little time. Throws when it is missing or malformed.
    std::shared_ptr<const AnimatorController> Load(const std::string& name);

private:
    std::vector<Animator*> running;
    std::map<std::string, std::weak_ptr<const AnimatorController>> loaded;
};
