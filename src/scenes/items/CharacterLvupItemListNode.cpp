#include "scenes/items/CharacterLvupItemListNode.hpp"

#include "data/ItemParameter.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "shell/util/Utility.hpp"

void CharacterLvupItemListNode::Setting(const CostParam& cost, std::int64_t owned, Step step, const Callback& find) {
    stepEvent = std::move(step);
    Icon->Setup(master::ItemCategory::EXP, cost.id);
    Name->SetText(ItemParameter::GetItemName(master::ItemCategory::EXP, cost.id));
    ExpNum->SetText("+" + Utility::NumberText(cost.exp));
    NowItemCount->SetText("/" + Utility::NumberText(owned));
    UpIcon->SetEnabled(cost.fit);
    const bool isMissing = owned == 0 && find;
    Choice->SetActive(!isMissing);
    FindButton->GetGameObject().SetActive(isMissing);
    FindButton->AddOnClickEvent(find);
    owned > 0 ? AddButton->Active() : AddButton->Disable();
    Show(cost);
}

void CharacterLvupItemListNode::Show(const CostParam& cost) {
    costItem = cost;
    UserItemCount->SetText(Utility::NumberText(cost.count));
    cost.count > 0 ? SubButton->Active() : SubButton->Disable();
}
