#pragma once

#include "engine/core/GameObject.hpp"
#include "engine/scenario/AdvRow.hpp"

#include <memory>

class AdvEngine;

/// What a row of a scenario does. It is made when the scenario is read, so that mistakes show before anything is told.
class AdvCommand : public std::enable_shared_from_this<AdvCommand> {
public:
    explicit AdvCommand(const AdvRow& row) : isWaitedFor(row.Get("WaitType") != "NoWait") {}
    virtual ~AdvCommand() = default;

    /// Runs on the engine, which goes on to the next command at its end, however it ends.
    virtual Routine Act(Ref<AdvEngine> engine) = 0;

    const bool isWaitedFor;
};
