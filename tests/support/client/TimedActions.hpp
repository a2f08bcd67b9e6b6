#pragma once

#include "battle/team/CharacterBase.hpp"

/// Stands in for the action engine where only its timing matters: actions take a while of their own, their last
/// hit strikes on the way or only after the end, poses never end.
class TimedActions : public ActionEngine {
public:
    FIELDS()

    void Update() override;
    void Play(const std::string& actionName, int startFrame) override;
    const std::string& GetActionName() const override { return name; }
    bool IsOverFrame() const override { return overFrames > 0; }
    void DropHits() override { hitTime.reset(); }

private:
    std::string name = IDLE;
    double time = 0, length = 0;
    int overFrames = 0;
    std::optional<double> hitTime; // until the last hit strikes
};
