#include "scenes/items/CharacterLvupItemListNode.hpp"

#include "data/ItemCategory.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

void CharacterLvupItemListNode::Setting(std::function<CostParam(std::int32_t id, CountType type)> updateCount,
                                        CallbackOf<int, CharacterLvupItemListNode&> update) {
    updateCountEvent = std::move(updateCount);
    updateEvent = std::move(update);
    costItem = {};
    ShowChoice();
    NowItemCount->SetText("0");
    ExpNum->SetText("");
}

void CharacterLvupItemListNode::UpdateSetting(const CostParam& cost, std::int64_t owned) {
    costItem = cost;
    Icon->Setup(master::ItemCategory::EXP, cost.id);
    ExpNum->SetText("+" + Utility::NumberText(cost.exp));
    NowItemCount->SetText(Utility::NumberText(owned));
    ShowChoice();
}

void CharacterLvupItemListNode::ShowChoice() {
    SubButton->alpha = costItem.count > 0 ? 1 : 0;
    SubButton->blocksRaycasts = costItem.count > 0;
    UserItemCount->SetText("/" + Utility::NumberText(costItem.count));
    UpIcon->SetEnabled(costItem.fit);
}

void CharacterLvupItemListNode::Step(CountType type) {
    costItem = updateCountEvent(costItem.id, type);
    ShowChoice();
}

/// However short it is, a hold counts once.
Routine CharacterLvupItemListNode::LongButton(CountType type) {
    constexpr float FRAMES_A_SECOND = 60;
    isLongTouch = true;
    for (int steps = 0; isLongTouch || steps == 0; steps++) {
        const auto speed = std::ranges::find_if(CountUpThresholds, [steps](int from) { return steps < from; });
        const int frames = CountUpFrames.at(static_cast<std::size_t>(speed - CountUpThresholds.begin()));
        co_yield Seconds{static_cast<float>(frames) / FRAMES_A_SECOND};
        if (isLongTouch || steps == 0)
            Step(type);
    }
}
