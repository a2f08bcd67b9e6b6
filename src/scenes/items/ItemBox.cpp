#include "scenes/items/ItemBox.hpp"

#include "data/ItemParameter.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "scenes/items/ItemSaleDialog.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/icons/ItemDetailDialog.hpp"
#include "shell/util/Utility.hpp"

using master::ItemCategory;

namespace {

constexpr int BELLS = 4; // shown unless another category was chosen

using Items = std::vector<ItemBox::Item>;

template <class Row>
constexpr auto ALL = [](const Row&) { return true; };

template <class Row, class Test>
void Add(Items& items, std::int32_t type, Test isWanted) {
    for (const Row& row : Row::data())
        if (const bool isHeld = ItemParameter::GetItemNum(type, row.item_id) > 0; // also what nobody gets any more
            row.item_disable_flag == 0 && (row.release_flag == 1 || isHeld) && isWanted(row))
            items.push_back({type, row.item_id, row.exchange_zeny});
}

template <class Row>
Items All(std::int32_t type) {
    Items items;
    Add<Row>(items, type, ALL<Row>);
    return items;
}

Items Materials(ItemCategory::GenericSubType kind) {
    Items items;
    Add<item_generic_material>(items, ItemCategory::GENERIC_MATERIAL, [kind](const item_generic_material& row) {
        return row.sub_category == std::int16_t(kind);
    });
    return items;
}

Question ConfirmOverflow() {
    return Question::In<ItemConfirmationDialog>([](ItemConfirmationDialog& dialog) {
        const auto amount = [](std::int64_t zeny) { return Utility::NumberText(zeny); };
        dialog.Setup("", Localized("EQM_3200"),
                     {Localized("ITL_0101"), amount(ItemParameter::GetItemNum(ItemCategory::ZENY, -1))},
                     {Localized("ITL_0102"), amount(ItemParameter::GetItemCountLimit(ItemCategory::ZENY, -1))}, true);
    });
}

}

Items ItemBox::ItemsOf(int category) {
    using Kind = ItemCategory::GenericSubType;
    Items items;
    switch (category) {
    case 0:
        return Materials(Kind::EquipCreate);
    case 1:
        items = Materials(Kind::EquipEnhance);
        Add<item_equip_enhance_stone>(items, ItemCategory::EQUIP_STONE, ALL<item_equip_enhance_stone>);
        return items;
    case 2:
        items = Materials(Kind::SkillEnhance);
        Add<item_charaexp_material>(items, ItemCategory::EXP, ALL<item_charaexp_material>);
        return items;
    case 3:
        return Materials(Kind::BoardMaterial);
    case BELLS:
        return All<item_medal>(ItemCategory::EXCHANGE);
    case 5:
        return All<item_stamina_recover>(ItemCategory::STAMINA_RECOVER);
    case 6:
        return Materials(Kind::MoneyExchange);
    case 7:
        return All<item_skipticket>(ItemCategory::SKIP_TICKET);
    case 8:
        return All<item_gasha_ticket>(ItemCategory::GASHA_TICKET);
    case 9:
        return All<item_event_point>(ItemCategory::EVENT_POINT);
    case 10:
        items = All<item_event_special>(ItemCategory::EVENT_SPECIAL_ITEM);
        for (Item& item : items)
            item.price = -1;
        return items;
    default:
        return items;
    }
}

std::string ItemBox::TitleOf(int category) {
    return Format("ITL_{0:D4}", {category + 1});
}

void ItemBox::SetUpScene() {
    SceneBase::SetUpScene();
    Setup(BELLS);
}

void ItemBox::Setup(int newCategory) {
    category = newCategory;
    sceneNameLocalizeId = TitleOf(category);
    ShowItems(true);
}

void ItemBox::ShowItems(bool isPositionReset) {
    const auto show = [this](ItemBoxListItem& row, const Item& item) {
        row.Show(item, Bound(this, [this, item] { OnClickItem(item); }));
    };
    list->Show<ItemBoxListItem>(ItemsOf(category), show, isPositionReset);
}

void ItemBoxListItem::Show(const ItemBox::Item& item, Callback choose) {
    constexpr Color GREY{0.5f, 0.5f, 0.5f}, WHITE{1, 1, 1};
    const std::int64_t owned = ItemParameter::GetItemNum(item.type, item.id);
    itemIcon->Setup(item.type, item.id, owned, false, false);
    itemIcon->iconImage->SetColor(owned == 0 ? GREY : WHITE);
    itemIcon->SetOnClickEvent(choose);
    itemIcon->SetLongPressEvent(std::move(choose));
}

void ItemBox::OnClickItem(const Item& item) {
    if (item.price < 0)
        ItemDetailDialog::OpenDetail(item.type, item.id);
    else
        Act(SellProc(item));
}

/// The dialog comes again after each sale that would have brought more than the player can hold.
Routine ItemBox::SellProc(Item item) {
    for (bool isOpen = true; isOpen;) {
        AnswerOf<std::int32_t> tooMany;
        co_yield Question::In<ItemSaleDialog>([item, tell = tooMany.Hand()](ItemSaleDialog& dialog) {
            dialog.Setup(item.type, item.id, item.price, tell);
        });
        isOpen = bool(tooMany);
        if (isOpen) {
            const Question sure = ConfirmOverflow();
            co_yield sure;
            if (sure.IsYes())
                co_yield ItemSaleDialog::SellItemProc(item.type, item.id, *tooMany);
        }
        ShowItems(false);
    }
}
