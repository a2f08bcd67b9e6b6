#pragma once

#include "engine/animation/AnimationCurve.hpp"
#include "shell/widgets/NumberSprite.hpp"

/// A number of pictures that runs to its new value.
class CountUp : public Component {
public:
    Ref<NumberSprite> numberSprite;
    float countTime = 1;      // seconds, besides those in which digits move
    bool isAnimation = false; // of each digit that changes
    AnimationCurve curve = AnimationCurve::Linear(1, 0, 1);
    FIELDS(numberSprite, countTime, isAnimation, curve)

    /// In place of a count that still runs, whose callback then never comes.
    void Play(std::int32_t min, std::int32_t max, Callback onFinish = {});
    /// Shows the number at once.
    void Stop(std::int32_t value);

private:
    Routine Count(std::int32_t min, std::int32_t max, Callback onFinish);

    RoutineHandle nowCoroutine;
};
