#include "scenes/shops/ShopItemNode.hpp"

#include "data/ItemParameter.hpp"
#include "data/texts/Inks.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/text/AddPart.hpp"
#include "shell/platform/GeneralFunction.hpp"
#include "shell/util/Utility.hpp"

namespace {

std::string FactsOf(const Ware& ware) {
    std::string facts;
    const auto add = [&](const std::string& fact) { AddPart(facts, " · ", fact); };
    if (ware.IsLimited())
        add(Localized("SHO_0006", {Utility::NumberText(ware.remaining)}));
    if (!ware.extras.empty())
        add(Localized("SHO_0007", {std::int64_t(ware.extras.size())}));
    if (const auto left = ware.TimeLeft(); left && GeneralFunction::GetIsViewTimeSpan(*left))
        add(GeneralFunction::MakeTimeSpanText(*left, GeneralFunction::TimeSpanTextOption::Limit));
    return facts;
}

}

void ShopItemNode::Setting(const Ware& shown, Callback buy) {
    const bool isToBeHad = shown.IsToBeHad();
    ware->Show(shown);
    SaleIcon->SetActive(shown.isOnSale);
    factsText->SetText(FactsOf(shown));
    costIcon->sprite = ItemParameter::GetItemSprite(shown.price.categoryId, shown.price.itemId, true);
    Price->SetText(Utility::NumberText(shown.price.itemCount));
    Price->color = shown.IsPayable() || !isToBeHad ? Inks::INK : Inks::RED;
    InvalidField->SetActive(!isToBeHad);
    isToBeHad ? BuyButton->Active() : BuyButton->Disable(true);
    BuyButton->AddOnClickEvent(std::move(buy));
}
