#pragma once

#include "engine/animation/Animator.hpp"
#include "engine/core/Callback.hpp"

#include <cstdint>
#include <string_view>
#include <vector>

/// Calls back when an animator enters or leaves a state. It looks once a frame, so it misses a state that is left in
/// the frame in which it was entered, and waits for the end only of a state that it has seen.
class AnimatorWaiter : public Component {
public:
    enum class WaitType { UntilEnter, UntilExit };

    struct WaitOrder {
        Ref<Animator> targetAnimator;
        int targetLayer;
        std::int32_t targetHash;
        int key;
        WaitType waitType;
        bool isEnteredTargetState;
        Callback callback;
    };

    void LateUpdate() override;

    // Each returns the key of its order. The state's name may be given as its hash.
    int WaitUntilEnter(Animator& animator, int layer, std::string_view stateName, Callback onStarted);
    int WaitUntilEnter(Animator& animator, int layer, std::int32_t stateHash, Callback onStarted);
    int WaitUntilExit(Animator& animator, int layer, std::string_view stateName, Callback onEnded);
    int WaitUntilExit(Animator& animator, int layer, std::int32_t stateHash, Callback onEnded);
    bool IsWaiting(int key) const;

private:
    int Register(Animator& animator, int layer, std::int32_t stateHash, WaitType waitType, Callback callback);
    static bool IsDue(WaitOrder& order);

    std::vector<WaitOrder> watchingList;
    int usedKey = 0;
};
