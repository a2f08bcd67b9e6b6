#pragma once

#include "shell/widgets/TextExpansion.hpp"

/// The small counter on a menu's button.
class Badge : public Component {
public:
    static constexpr int NumMax = 99;

    Ref<GameObject> badgeObjectRoot;
    Ref<TextExpansion> numberText;
    int number = 0;
    FIELDS(badgeObjectRoot, numberText, number)

    void Start() override { SetNumberForce(number); }
    void SetNumber(int num);
    void SetNumberForce(int num);
    int GetNumber() const { return number; }
};
