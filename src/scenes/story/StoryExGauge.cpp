#include "scenes/story/StoryExGauge.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "rules/events/RankEventFunction.hpp"

#include <cmath>

void StoryExGauge::MadeUp() {
    exGauge->GetGameObject().SetParent(*exGaugeObj);
    percentText->GetGameObject().SetParent(*exGaugeObj);
}

void StoryExGauge::Setup(StoryType type) {
    Show(Player().rankEventData.exPoint, type == StoryType::RankEvent ? RankEventFunction::GetExPointMax() : 0);
}

void StoryExGauge::Show(std::int32_t points, std::int32_t max) {
    GetGameObject().SetActive(max > 0);
    exGaugeObj->SetActive(points < max);
    exAppearObj->SetActive(points >= max);
    if (points >= max)
        return;
    constexpr std::int64_t FULL = 100;
    const float part = float(points) / float(max);
    const auto percent = [](std::int64_t value) { return Localized("CMN_0404", {value}); };
    exGauge->SetGageValue(part);
    percentText->SetText(percent(std::lround(part * FULL)) + " / " + percent(FULL));
}
