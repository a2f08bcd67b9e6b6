#include "battle/hud/HitDamageViewManager.hpp"

#include "assets/LanguageMasterData.hpp"

namespace {

std::string CaptionOf(ConditionFlag flags) {
    return flags.Has(ConditionFlag::Critical)       ? "BTL_0901"
           : flags.Has(ConditionFlag::Advantage)    ? "BTL_0902"
           : flags.Has(ConditionFlag::Disadvantage) ? "BTL_0903"
                                                    : "";
}

}

void HitDamageViewManager::Show(bool isPlayer, std::int32_t healthDiff, ConditionFlag flags) const {
    HitDamageView& view = isPlayer ? *player : *opponent;
    const std::string caption = CaptionOf(flags);
    view.caption->SetText(caption.empty() ? "" : LanguageMasterData::GetLocalizeText(caption));
    view.number->SetColor(healthDiff > 0 ? colorOnHealed : colorOnDamaged);
    view.number->SetValue(healthDiff);
    view.Show(flags.Has(ConditionFlag::Critical) ? "B_Hud_Popup_In" : "B_Hud_Top_In");
}
