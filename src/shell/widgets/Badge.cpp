#include "shell/widgets/Badge.hpp"

#include "engine/core/GameObject.hpp"

void Badge::SetNumber(int num) {
    if (num != number)
        SetNumberForce(num);
}

void Badge::SetNumberForce(int num) {
    number = num;
    badgeObjectRoot->SetActive(num >= 1);
    numberText->SetText(num < 1 ? "0" : num > NumMax ? std::to_string(NumMax) + "+" : std::to_string(num));
}
