#include "scenes/items/ItemBoxCategoryList.hpp"

#include "data/ItemParameter.hpp"
#include "scenes/items/ItemBox.hpp"
#include "shell/framework/OpenScenes.hpp"

void ItemBoxCategoryList::SetUpScene() {
    SceneBase::SetUpScene();
    list->IconSetting(ItemBox::CATEGORIES);
    list->Initialize();
}

void ItemBoxCategoryListItem::UpdateItem(int index) {
    category = index;
    text->UpdateLocalize(ItemBox::TitleOf(category));
    const std::vector<ItemBox::Item> items = ItemBox::ItemsOf(category);
    icon->sprite = items.empty() ? "" : ItemParameter::GetItemSprite(items.front().type, items.front().id, false);
    icon->SetEnabled(!icon->sprite.empty());
}

void ItemBoxCategoryListItem::OnClick() {
    TapTo<ItemBox>([chosen = category](ItemBox& box) { box.Setup(chosen); });
}
