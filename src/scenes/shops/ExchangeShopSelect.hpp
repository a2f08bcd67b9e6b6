#pragma once

#include "engine/core/Rows.hpp"
#include "scenes/shops/ExchangeShopFunction.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/framework/WayBack.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// An exchange that is open: its banner, until when, and what the player could pay with.
class ExchangeShopSelectListItem : public Component {
public:
    Ref<ButtonExpansion> button;
    Ref<Image> banner_image, costIcon_image;
    Ref<TextExpansion> limit_text, cost_text;
    FIELDS(button, banner_image, limit_text, costIcon_image, cost_text)

    void Setup(const ExchangeShopFunction::Group& group, Callback open);
};

/// All exchanges that are open.
class ExchangeShopSelect : public SceneBase, public ComesAgain {
public:
    static constexpr const char* TAG = "ExchangeShopSelect";

    Ref<GameObject> scroll_content;
    Ref<ExchangeShopSelectListItem> base_item; // the others are copies
    FIELDS_OF(SceneBase, scroll_content, base_item)

    Routine Load() override;
    Callback Again() const override;

protected:
    void DoneStart() override;

private:
    ExchangeShopFunction::Groups tradingGroups;
    Rows<ExchangeShopSelectListItem> rows;
};
