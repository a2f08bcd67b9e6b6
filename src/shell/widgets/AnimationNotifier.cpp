#include "shell/widgets/AnimationNotifier.hpp"

#include "engine/animation/Animator.hpp"

void AnimationNotifier::OnStateEnter(Animator& animator, const AnimatorStateInfo& state, int layer) {
    Notify(&IReceiver::OnEnter, animator, state, layer);
}

void AnimationNotifier::OnStateExit(Animator& animator, const AnimatorStateInfo& state, int layer) {
    Notify(&IReceiver::OnExit, animator, state, layer);
}

void AnimationNotifier::Notify(Notification notification, Animator& animator, const AnimatorStateInfo& state,
                               int layer) {
    if (!std::exchange(isReceiversSearched, true))
        for (const auto& component : animator.GetGameObject().Components())
            if (dynamic_cast<IReceiver*>(component.get()))
                receivers.push_back(component.get());
    for (const Ref<Component>& receiver : receivers)
        if (auto* const present = dynamic_cast<IReceiver*>(receiver.Get()))
            Guard("animation receiver", [&] { (present->*notification)(animator, state, layer); });
}
