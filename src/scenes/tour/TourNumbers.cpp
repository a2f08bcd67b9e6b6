#include "scenes/tour/TourNumbers.hpp"

namespace {

constexpr std::int32_t BEFORE = 987'654, AFTER = 1'234'567;

}

void TourNumbers::SetUpScene() {
    TourPage::SetUpScene();
    strength->Setup(BEFORE, AFTER);
    toggle->Setup(true);
}

void TourNumbers::OnGrow() {
    StopCoroutine(count);
    strength->Setup(BEFORE, AFTER);
    count = StartCoroutine(strength->CountupCombatProc());
}
