/*
 * Tells the engine when one key begins, goes on, is skipped and ends. In each step TerminateOnTail
 * comes first, so a running key whose end is crossed is normally terminated before Update looks at
 * it. Jumps go through Terminate, and Reset arms the key again. Three flags carry the state from
 * call to call.
 */
#include "battle/action/TimelineKeyHandler.hpp"

namespace Orvel {

void TimelineKeyHandler::Update(float currentFrame, float handlingFrame) {
    if (terminated || !engine->HandleEvaluation(*key))
        return;
    const auto start = float(key->frameRange.start), end = float(key->frameRange.end);
    if (!handled && start <= currentFrame && currentFrame < end && end <= handlingFrame)
        return; // what kept it from beginning has only ended with it
    std::uint32_t flags = 0;
    if (start <= handlingFrame && handlingFrame <= end)
        flags |= KeyHandlingFlag::OnBody | (handled ? 0 : KeyHandlingFlag::OnEnter);
    if (currentFrame < start && start <= handlingFrame && handlingFrame < end)
        flags |= KeyHandlingFlag::OnHead;
    // For a fresh key from 10 to 20, the step 9 to 10 gives OnBody, OnEnter and OnHead, while 5 to
    // 25 gives OnSkip alone.
    if (currentFrame < start && handlingFrame > end)
        flags = KeyHandlingFlag::OnSkip;
    if (flags == 0)
        return;
    if (std::exchange(owesTermination, false))
        Call(handlingFrame, KeyHandlingFlag::OnTerminate);
    Call(handlingFrame, flags);
    handled = true;
}

void TimelineKeyHandler::TerminateOnTail(float currentFrame, float handlingFrame) {
    const auto start = float(key->frameRange.start), end = float(key->frameRange.end);
    if (!handled || terminated || LastsUntilChange() || currentFrame == handlingFrame || currentFrame < start ||
        currentFrame >= end || handlingFrame < end)
        return;
    Call(handlingFrame, KeyHandlingFlag::OnTerminate);
    terminated = true;
}

void TimelineKeyHandler::Terminate(bool actionChanged, bool isBackwards, float frame) {
    const bool isInside = float(key->frameRange.start) < frame && frame < float(key->frameRange.end);
    // Forwards, even a key that lasts until the change ends unless the frame is strictly inside
    // it.
    const bool mustEnd = actionChanged || (isBackwards ? !LastsUntilChange() : !isInside);
    const bool isRunning = handled && !terminated;
    if (!mustEnd || (!isRunning && !(actionChanged && owesTermination)))
        return;
    owesTermination = false;
    Call(frame, KeyHandlingFlag::OnTerminate);
    terminated = true;
}

void TimelineKeyHandler::Reset() {
    if (key->onceOnly)
        return;
    // The OnTerminate still due goes out just before the key's next call, or when the action
    // changes.
    owesTermination = owesTermination || (handled && !terminated);
    handled = terminated = false;
}

}
