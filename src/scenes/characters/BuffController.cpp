#include "scenes/characters/BuffController.hpp"

#include "rules/events/BuffFunction.hpp"

void BuffController::Setup(std::vector<std::int32_t> ids) {
    Dispose();
    buffObject->SetActive(!ids.empty());
    if (!ids.empty())
        turning = StartCoroutine(TurnProc(std::move(ids)));
}

Routine BuffController::TurnProc(std::vector<std::int32_t> ids) {
    constexpr float SECONDS = 2;
    for (std::size_t i = 0;; i = (i + 1) % ids.size()) {
        if (buffText)
            buffText->SetText(BuffFunction::GetBuffName(ids[i]));
        if (ids.size() < 2)
            co_return;
        co_yield Seconds{SECONDS};
    }
}
