#pragma once

#include "engine/animation/AnimationCurve.hpp"
#include "engine/core/Callback.hpp"
#include "shell/widgets/TextExpansion.hpp"

#include <cstdint>

/// A number that runs to its new value.
class TextCountUp : public Component {
public:
    Ref<TextExpansion> text;
    std::int64_t num = 0;
    std::string format = "{0}";
    float countTime = 1; // seconds
    AnimationCurve curve = AnimationCurve::Linear(1, 0, 1);
    FIELDS(text, num, format, countTime, curve)

    void Setting();
    void Setting(std::int64_t number);
    void Setting(std::int64_t number, const std::string& newFormat);
    void SetFormat(const std::string& value) { format = value; }

    /// The time is countTime when it is -1.
    void Play(std::int64_t min, std::int64_t max, Callback onFinish = {}, float animationTime = -1);
    /// Shows the end at once.
    void Stop();

private:
    Routine CountProcess(std::int64_t min, std::int64_t max, Callback onFinish, float duration);

    RoutineHandle running;
    std::int64_t endValue = 0;
};

/// A count with its caption.
class ExpCounter : public Component {
public:
    Ref<TextExpansion> subject;
    Ref<TextCountUp> countUp;
    FIELDS(subject, countUp)

    void Initialize(const std::string& caption) { subject->SetText(caption); }
    void SetValue(std::int32_t value) { countUp->Setting(value); }
};

/// Plays the count beside it, to try it out.
class TextCountUpPlayer : public Component {
public:
    int min = 0, max = 0;
    FIELDS(min, max)
    OPERATIONS(Setting, Play)

    void Setting() { Count().Setting(); }
    void Play() { Count().Play(min, max); }

private:
    TextCountUp& Count() const;
};
