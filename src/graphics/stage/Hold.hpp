#pragma once

#include <string>

class Animator;

/// What others do to a body, over whatever pose it is in itself: it folds around their blows, or is carried off its
/// feet.
class Hold {
public:
    void Flinch(Animator& animator);
    /// Through a motion, until it is let go: then it falls from there.
    void Lift(Animator& animator, const std::string& motion);
    void LetGo() { isLifted = false; }

    /// In as many seconds of the character's own time. Who does something himself goes on with that.
    void Follow(Animator& animator, float seconds, bool isActing);
    /// It leaves the field.
    void End(Animator& animator);

    bool IsFlinching() const { return flinching > 0; }
    bool IsOn() const { return flinching > 0 || lifted > 0; }

private:
    float flinching = 0; // how much of it is left, from 1
    bool isLifted = false;
    float lifted = 0; // how far, up to 1
};
