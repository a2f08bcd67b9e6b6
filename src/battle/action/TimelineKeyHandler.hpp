#pragma once

#include "orvel/DocumentRoot.hpp"

#include <limits>

namespace Orvel {

/// What a key needs of the engine that plays it.
class KeyListener {
public:
    /// The flags are those of KeyHandlingFlag. The number is the key's own, from one call to the next.
    virtual void HandleKey(const TimelineKey& key, float frame, std::uint32_t handlingFlag,
                           std::int32_t& temporaryValue) = 0;
    /// The key's conditions hold.
    virtual bool HandleEvaluation(const TimelineKey& key) const = 0;

protected:
    ~KeyListener() = default;
};

/// A key of the action that plays. It begins at most once and ends at most once, until it is armed again.
class TimelineKeyHandler {
public:
    TimelineKeyHandler(const TimelineKey& key, KeyListener& engine) : key(&key), engine(&engine) {}

    /// The action steps from one frame to the next.
    void Update(float currentFrame, float handlingFrame);
    /// Ends the key when that step leaves it. Comes before Update.
    void TerminateOnTail(float currentFrame, float handlingFrame);
    /// The action jumps to a frame, or another begins.
    void Terminate(bool actionChanged, bool isBackwards, float frame);
    /// Arms it again.
    void Reset();

    const TimelineKey& Key() const { return *key; }

private:
    void Call(float frame, std::uint32_t flags) { engine->HandleKey(*key, frame, flags, temporaryValue); }
    bool LastsUntilChange() const { return key->terminationTrigger == TimelineKey::TerminationTrigger::ChangeAction; }

    const TimelineKey* key;
    KeyListener* engine;
    bool handled = false;
    bool terminated = false;
    bool owesTermination = false; // it was armed again while it still ran
    std::int32_t temporaryValue = std::numeric_limits<std::int32_t>::max();
};

}
