#include "shell/widgets/AnimatorWaiter.hpp"

#include <algorithm>

int AnimatorWaiter::WaitUntilEnter(Animator& animator, int layer, std::string_view stateName, Callback onStarted) {
    return WaitUntilEnter(animator, layer, Animator::HashOf(stateName), std::move(onStarted));
}

int AnimatorWaiter::WaitUntilEnter(Animator& animator, int layer, std::int32_t stateHash, Callback onStarted) {
    return Register(animator, layer, stateHash, WaitType::UntilEnter, std::move(onStarted));
}

int AnimatorWaiter::WaitUntilExit(Animator& animator, int layer, std::string_view stateName, Callback onEnded) {
    return WaitUntilExit(animator, layer, Animator::HashOf(stateName), std::move(onEnded));
}

int AnimatorWaiter::WaitUntilExit(Animator& animator, int layer, std::int32_t stateHash, Callback onEnded) {
    return Register(animator, layer, stateHash, WaitType::UntilExit, std::move(onEnded));
}

int AnimatorWaiter::Register(Animator& animator, int layer, std::int32_t stateHash, WaitType waitType,
                             Callback callback) {
    watchingList.push_back({&animator, layer, stateHash, usedKey, waitType, false, std::move(callback)});
    return usedKey++;
}

bool AnimatorWaiter::IsWaiting(int key) const {
    return std::ranges::count(watchingList, key, &WaitOrder::key) > 0;
}

void AnimatorWaiter::LateUpdate() {
    for (std::size_t i = watchingList.size(); i-- > 0;) { // a callback may add orders behind
        if (!IsDue(watchingList[i]))
            continue;
        const Callback callback = std::move(watchingList[i].callback);
        watchingList.erase(watchingList.begin() + static_cast<std::ptrdiff_t>(i));
        callback();
    }
}

bool AnimatorWaiter::IsDue(WaitOrder& order) {
    if (!order.targetAnimator)
        return true; // it has finished everything, and would be waited for without end
    const bool isInState = order.targetAnimator->CurrentStateInfo(order.targetLayer).shortNameHash == order.targetHash;
    order.isEnteredTargetState |= isInState;
    return order.isEnteredTargetState && isInState == (order.waitType == WaitType::UntilEnter);
}
