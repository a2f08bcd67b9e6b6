#include "scenes/startup/Tips.hpp"

#include "data/master/SettingGroup.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/math/FreeRandom.hpp"
#include "rules/story/StoryFunction.hpp"

#include <algorithm>

void Tips::Fill() {
    constexpr std::int16_t ALWAYS = 1, IN_PERIOD = 2, URGENT = 1;
    for (const tips_master& tip : tips_master::data())
        if (tip.type == std::int16_t(screen) &&
            (tip.show_flag == ALWAYS ||
             (tip.show_flag == IN_PERIOD && StoryFunction::IsInPeriod(tip.begin_date, tip.end_date))))
            tips.push_back(std::make_shared<const tips_master>(tip)); // whose id another type may have, too
    for (std::size_t i = 1; i < tips.size(); i++)
        std::swap(tips[i], tips[std::size_t(FreeRandom::Next(0, int(i) + 1))]);
    std::ranges::stable_partition(tips, [](const auto& tip) { return tip->priority != URGENT; });
}

void Tips::ShowNext(TextExpansion& title, TextExpansion& text) {
    if (tips.empty())
        Fill();
    if (tips.empty())
        return;
    const std::int32_t id = tips.back()->localize_id;
    tips.pop_back();
    title.SetText(Localized(Format("TPT_{0:D4}", {id})));
    text.SetText(Localized(Format("TIP_{0:D4}", {id})));
}
