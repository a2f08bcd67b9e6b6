#pragma once

#include "engine/animation/StateBehaviour.hpp"
#include "engine/core/Component.hpp"

#include <vector>

/// Tells components of the animator's object when its state is entered and left.
class AnimationNotifier : public StateBehaviour {
public:
    /// What such a component implements.
    class IReceiver {
    public:
        virtual ~IReceiver() = default;
        virtual void OnEnter(Animator& animator, const AnimatorStateInfo& state, int layerIndex) = 0;
        virtual void OnExit(Animator& animator, const AnimatorStateInfo& state, int layerIndex) = 0;
    };

    void OnStateEnter(Animator& animator, const AnimatorStateInfo& state, int layer) override;
    void OnStateExit(Animator& animator, const AnimatorStateInfo& state, int layer) override;

private:
    using Notification = void (IReceiver::*)(Animator& animator, const AnimatorStateInfo& state, int layerIndex);

    void Notify(Notification notification, Animator& animator, const AnimatorStateInfo& state, int layer);

    bool isReceiversSearched = false;
    std::vector<Ref<Component>> receivers;
};
