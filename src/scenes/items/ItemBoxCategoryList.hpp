#pragma once

#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/IconScrollList.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// The kinds of items that the player can look through.
class ItemBoxCategoryList : public SceneBase {
public:
    static constexpr const char* TAG = "ItemBoxCategoryList";

    Ref<IconScrollList> list;
    FIELDS_OF(SceneBase, list)

    void SetUpScene() override;
};

/// One of them, with the picture of an item of its kind.
class ItemBoxCategoryListItem : public IconBase {
public:
    Ref<ButtonExpansion> button;
    Ref<Image> icon;
    Ref<TextExpansion> text;
    FIELDS_OF(IconBase, button, icon, text)
    OPERATIONS(OnClick)

    void UpdateItem(int index) override;
    void OnClick();

private:
    int category = 0;
};
