#include "engine/animation/Animator.hpp"

void Animator::Play(const std::string& name) {
    state = name;
    time = 0;
}

float Animator::NormalizedTime() const {
    const auto playing = states.find(state);
    return playing == states.end() ? 1 : time / playing->second;
}
