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

/// Plays the count beside it, to try it out.
class CountUpPlayer : public Component {
public:
    std::int32_t min = 0, max = 0;
    FIELDS(min, max)
    OPERATIONS(Play)

    void Play() { GetGameObject().Get<CountUp>()->Play(min, max); }
};
