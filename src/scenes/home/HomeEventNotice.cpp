#include "scenes/home/HomeEventNotice.hpp"

#include "data/texts/LanguageMasterData.hpp"

void HomeEventNotice::Setup(bool hasEvent, bool hasCampaign) {
    Dispose();
    if (!dispObject)
        return;
    std::vector<std::string> textIds;
    if (hasEvent)
        textIds.emplace_back("HOM_0400");
    if (hasCampaign)
        textIds.emplace_back("HOM_0401");
    dispObject->SetActive(!textIds.empty());
    if (dispText && !textIds.empty())
        StartCoroutine(SwitchDisp(textIds));
}

Routine HomeEventNotice::SwitchDisp(std::vector<std::string> textIds) {
    constexpr Seconds UNTIL_NEXT{2};
    for (std::size_t shown = 0;; shown = (shown + 1) % textIds.size()) {
        dispText->SetText(Localized(textIds[shown]));
        if (textIds.size() == 1)
            co_return;
        co_yield UNTIL_NEXT;
    }
}
