#pragma once

#include "battle/BattleManager.hpp"

/// A phase that lasts until one of these events, and for one frame at least.
template <FlowRole ROLE, std::uint32_t EVENTS>
class FlowUntil : public FlowOf<ROLE>, public IEventListener {
public:
    using FlowOf<ROLE>::FlowOf;

    void OnStart(BattleManager& mgr) override {
        isBusy = true;
        mgr.RegisterEventListener(*this, EVENTS, EventPriority::Highest);
    }
    void OnReceiveEvent(const EventParam&) override { isBusy = false; }
    Routine OnUpdate(Ref<BattleManager>) override {
        do
            co_yield NextFrame;
        while (isBusy);
    }
    void OnEnd(BattleManager& mgr) override { mgr.UnregisterEventListener(*this); }

private:
    bool isBusy = false;
};
