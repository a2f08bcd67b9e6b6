#pragma once

#include "data/master/MasterGroup.hpp"
#include "engine/math/Fields.hpp"

struct ShopGroup;

/// An article of the medal shop.
struct medal_shop_master : MasterRow<ShopGroup, medal_shop_master> {
    std::int32_t medal_shop_item_id = 0, medal_item_id = 0;
    std::int16_t display_order = 0;
    FIELDS(medal_shop_item_id, medal_item_id, display_order)
};

/// An exchange shop.
struct trading_group : MasterRow<ShopGroup, trading_group> {
    std::int32_t trading_group_id = 0, group_category = 0, requisite_item_type = 0, display_count = 0;
    std::int32_t reshuffle_price = 0, reshuffle_price2 = 0;
    std::string banner_name, start_date, end_date;
    FIELDS(trading_group_id, group_category, requisite_item_type, display_count, reshuffle_price, reshuffle_price2,
           banner_name, start_date, end_date)
};

/// An article of an exchange shop.
struct trading_item : MasterRow<ShopGroup, trading_item> {
    std::int32_t trading_item_id = 0, trading_group_id = 0, sale_type = 0, tradable_count = 0;
    std::int32_t requisite_item_id = 0; // with which it is paid
    std::int32_t price = 0, discount_price = 0, item_type = 0, item_id = 0, item_num = 0, display_order = 0;
    FIELDS(trading_item_id, trading_group_id, sale_type, tradable_count, requisite_item_id, price, discount_price,
           item_type, item_id, item_num, display_order)
};

/// What comes on top of a package.
struct shop_package_bonus : MasterRow<ShopGroup, shop_package_bonus> {
    std::int32_t shop_package_bonus_id = 0, shop_package_id = 0, item_type = 0, item_id = 0, item_num = 0;
    FIELDS(shop_package_bonus_id, shop_package_id, item_type, item_id, item_num)
};

/// A package of the shop.
struct shop_package : MasterRow<ShopGroup, shop_package> {
    std::int32_t shop_package_id = 0, sale_type = 0;
    std::string icon;
    std::int32_t purchasable_count = 0, reset_mode = 0, price = 0, discount_price = 0;
    std::string start_date, end_date;
    std::int32_t purchasable_user_level_min = 0, purchasable_user_level_max = 0;
    FIELDS(shop_package_id, sale_type, icon, purchasable_count, reset_mode, price, discount_price, start_date, end_date,
           purchasable_user_level_min, purchasable_user_level_max)
};

/// What is in a package.
struct shop_package_item : MasterRow<ShopGroup, shop_package_item> {
    std::int32_t shop_package_item_id = 0, shop_package_id = 0, item_type = 0, item_id = 0, item_num = 0;
    FIELDS(shop_package_item_id, shop_package_id, item_type, item_id, item_num)
};

/// How an article of the medal shop is shown.
struct medal_group_master : MasterRow<ShopGroup, medal_group_master> {
    std::int32_t medal_shop_item_id = 0;
    std::int16_t forcevisible_flag = 0, event_flag = 0;
    std::int32_t creative_id = 0, info_id = 0, display_order = 0;
    std::string start_date, end_date;
    FIELDS(medal_shop_item_id, forcevisible_flag, event_flag, creative_id, info_id, display_order, start_date, end_date)
};

/// The shops. Prices and what is on sale come from the server.
struct ShopGroup : MasterGroup<12, medal_shop_master, trading_group, trading_item, shop_package_bonus, shop_package,
                               shop_package_item, medal_group_master> {};
