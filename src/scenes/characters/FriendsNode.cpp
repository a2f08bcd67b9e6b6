#include "scenes/characters/FriendsNode.hpp"

void FriendsNode::Play(ANIM_TYPE type) {
    static constexpr std::array STATES{"off", "effect", "on"};
    StopCoroutine(effect);
    Anim->Play(STATES.at(std::size_t(type)), false, 1, type == ANIM_TYPE::on);
    if (type == ANIM_TYPE::effect)
        effect = StartCoroutine(EffectProc());
}

Routine FriendsNode::EffectProc() {
    do
        co_yield NextFrame;
    while (Anim->AnimatorIsPlaying());
    Anim->Play("on", false, 1, true);
}
