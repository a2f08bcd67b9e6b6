/*
 * Answers what an item is called, how many the player owns and how many are allowed, by looking up
 * its category in one constant table. A row joins a Place, which reads and writes the counts in
 * the player's data, with the rules for two texts and a limit. The public functions find the row
 * through CategoryOf and call the pointer they need, so a new category takes a new row and no
 * further branches. The functions for presents combine the counts and limits of these rows.
 */
#include "data/ItemParameter.hpp"

#include "data/CharacterParameterGenerator.hpp"
#include "data/MasterDataManager.hpp"
#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/ExpectRow.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/NumberedText.hpp"
#include "engine/text/ParseNumber.hpp"
#include "protocol/api/ItemCategory.hpp"

#include <algorithm>
#include <limits>

using master::ItemCategory;
using Zephyk::Api::PresentBox;

namespace {

/// What a text is about: the number in its id, and what its placeholders are filled with.
struct Subject {
    std::int32_t number = 0;
    std::vector<FormatValue> arguments{};
};

// Unless a rule names a subject, the item's own id is the number and the text has nothing to fill
// in. A null id stands for a category without such a text.
struct TextRule {
    const char* id = nullptr; // with the category as {0} and the number as {1}
    Subject (*subject)(std::int32_t id) = [](std::int32_t item) { return Subject{item}; };
};

constexpr const char* UNKNOWN_ITEM = "想定外のitem_id:{0}";

/// Counted from one, and with words that tell it from the others.
Subject Numbered(std::int32_t id, std::string words) {
    // Only the words count from one: id 4 is shown as 005, while the number for the text id stays
    // 4.
    return {id, {Format("{0:D3}", {std::int64_t(id) + 1}), std::move(words)}};
}

// Goes from the phrase to its character, from there to the model name and then to that model's
// text. The count is still the phrase's own id.
Subject Phrase(std::int32_t id) {
    const std::int32_t speaker = ExpectRow<item_assist_phrase>(id, UNKNOWN_ITEM)->character_id;
    const std::string asset = ExpectRow<character_property_master>(speaker, UNKNOWN_ITEM)->character_asset_name;
    return Numbered(id, Localized("MDL_" + CharacterParameterGenerator::GetModelName(asset)));
}

// The title's text fills a placeholder of the category's common name here; as the item's info the
// same text stands alone.
Subject Title(std::int32_t id) {
    return Numbered(id, NumberedText("HON_{0:D4}", id));
}

template <std::int32_t item_shard::* COLUMN>
Subject Shard(std::int32_t id) {
    // The id of a shard is also that of its character, whose card number fills the placeholder.
    // COLUMN picks the name or the detail text, and ->* needs the plain pointer because smart
    // pointers don't offer it.
    return {ExpectRow<item_shard>(id, UNKNOWN_ITEM).get()->*COLUMN,
            {ExpectRow<character_property_master>(id, UNKNOWN_ITEM)->character_card_number}};
}

Subject Equipment(std::int32_t id) {
    return {ExpectRow<item_equipment>(id, UNKNOWN_ITEM)->item_id};
}

// Names and details share the EQN texts and differ only in the column that the number is taken
// from.
Subject EquipmentDetail(std::int32_t id) {
    return {ExpectRow<item_equipment>(id, "想定外EQUIPMENTのitem_id:{0}")->detail_id};
}

Subject StaminaRecovery(std::int32_t id) {
    const auto item = ExpectRow<item_stamina_recover>(id, "想定外STAMINA_RECOVERのitem_id:{0}");
    Subject subject{id, {std::int64_t(item->recover_point)}};
    // The end date is a second argument, present only for items that run out; the points are
    // always the first.
    if (item->IsTimeLimited())
        subject.arguments.emplace_back(TimeFunction::GetString(item->end_date, true));
    return subject;
}

/// Where the counts of a category live.
struct Place {
    std::int64_t (*owned)(std::int32_t type, std::int32_t id);
    // A place that leaves these out ignores updates and clearing instead of throwing, as
    // MISSION_POINTS does.
    void (*update)(std::int32_t type, std::int32_t id, std::int64_t count) = [](auto...) {};
    void (*clear)(std::int32_t type) = [](auto) {};
    std::int64_t (*counted)(std::int32_t type, std::int32_t id) = nullptr; // against the limit, where that differs
};

// Takes up no room, whatever the player owns.
constexpr auto NOT_COUNTED = [](auto...) { return std::int64_t(0); };

// For balances like this one the id plays no part. The count is narrowed to 32 bits, which
// STONE_LIMIT matches.
constexpr Place STONES{.owned = [](auto...) { return std::int64_t(Player().item.Stones()); },
                       .update = [](auto, auto, auto count) { Player().item.UpdateStones(std::int32_t(count)); }};
constexpr Place MONEY{.owned = [](auto...) { return Player().item.Zeny(); },
                      .update = [](auto, auto, auto count) { Player().item.UpdateZeny(count); }};
constexpr Place POINTS{.owned = [](auto...) { return Player().item.Vzpt(); },
                       .update = [](auto, auto, auto count) { Player().item.UpdateVzpt(count); }};
constexpr Place MISSION_POINTS{.owned = [](auto...) { return Player().common.totalUserExp; }, .counted = NOT_COUNTED};
// The number shown comes from ShardCount, the one held against the limit from the shard entry
// itself.
constexpr Place SHARDS{
    .owned = [](auto, std::int32_t id) { return std::int64_t(Player().item.ShardCount(id)); },
    .update = [](auto, auto id, auto count) { Player().item.UpdateCharacterShard(id, std::int32_t(count)); },
    .clear = [](auto) { Player().item.characterShards.clear(); },
    .counted = [](auto, std::int32_t id) { return std::int64_t(Player().item.GetShard(id)->count); }};
// Kept by category and id, so clearing one category leaves the others.
constexpr Place OTHERS{
    .owned = [](auto type, auto id) { return std::int64_t(Player().item.GetOtherItemNum(type, id)); },
    .update = [](auto type, auto id, auto count) { Player().item.UpdateOtherItem(type, id, std::int32_t(count)); },
    .clear = [](auto type) { Player().item.otherItem[type].clear(); }};
// The player sees how many there are, but they never fill up a limit.
constexpr Place COLLECTED{
    .owned = OTHERS.owned, .update = OTHERS.update, .clear = OTHERS.clear, .counted = NOT_COUNTED};
// Pieces are owned one by one. With 40 known pieces, 3 of them of this id, and 2 whose details are
// still to come, the player is shown 3 while 42 count against the limit.
constexpr Place PIECES{
    .owned = [](auto, std::int32_t id) -> std::int64_t {
        return std::ranges::count(Player().item.equipItems, id, &Mirror::OwnItemInfo::EquipItem::equipId);
    },
    .update = OTHERS.update,
    .clear = [](auto) { Player().item.equipItems.clear(); },
    .counted =
        [](auto...) {
            return std::int64_t(Player().item.equipItems.size() + Player().item.unknownEquipItemIds.size());
        }};

using Limit = std::int64_t (*)(std::int32_t id);

// For tables with a num_limit column; a 0 in it passes through and is read as no limit by
// GetItemCountLimit.
template <class Row>
std::int64_t LimitOf(std::int32_t id) {
    return ExpectRow<Row>(id, UNKNOWN_ITEM)->num_limit;
}

std::int64_t Setting(const char* key) {
    // Read from the tables at each call; a key that is missing there throws.
    return ParseNumber<std::int64_t>(MasterDataManager::CommonSetting(key));
}

std::int64_t EquipmentLimit(std::int32_t) {
    // The room grows with the items that stand for it: a setting of 100 and 5 such items allow 105
    // pieces. The count asked for is that of GENERAL, so this doesn't come back to itself.
    return ItemParameter::GetItemNum(ItemCategory::GENERAL, ItemParameter::MAX_EUIP_ITEM_ID) +
           Setting("max_equipment_num");
}

constexpr Limit UNLIMITED = [](auto) { return std::int64_t(0); };
constexpr Limit STONE_LIMIT = [](auto) { return std::int64_t(std::numeric_limits<std::int32_t>::max()); };
constexpr Limit ZENY_LIMIT = [](auto) { return Setting("zeny_limit"); };
constexpr Limit VZPT_LIMIT = [](auto) { return Setting("vzpt_limit"); };
constexpr Limit EVPT_LIMIT = [](auto) { return Setting("evpt_limit"); };

struct Category {
    std::int32_t type;
    Place place;
    TextRule name, info;
    Limit limit;
};

// The row lives as long as the program, so callers may keep the reference. `unknown` opens the
// message of the exception, which lets a caller say what it was asked for.
const Category& CategoryOf(std::int32_t type, const std::string& unknown = "想定外のアイテムカテゴリ ") {
    using enum ItemCategory::Type;
    // Category 5 and item 12 would give ITM_050012.
    static constexpr TextRule NAME{"ITM_{0:D2}{1:D4}"}, INFO{"ITT_{0:D2}{1:D4}"}, NO_INFO{};
    static constexpr TextRule SHARD_NAME{"SHN_{0:D2}{1:D4}", Shard<&item_shard::name_id>};
    static constexpr TextRule SHARD_INFO{"SHD_{1:D4}", Shard<&item_shard::detail_id>};
    // The same text id as INFO, but with the points and the end date to fill in.
    static constexpr TextRule STAMINA_INFO{INFO.id, StaminaRecovery};
    // The order is free, but a type may stand here only once, as the search stops at the first
    // match.
    static constexpr std::array CATEGORIES{
        Category{STONE, STONES, {"ITM_010000"}, {"ITT_010000"}, STONE_LIMIT},
        Category{ZENY, MONEY, {"ITM_020000"}, {"ITT_020000"}, ZENY_LIMIT},
        Category{VZ_Point, POINTS, {"ITM_240000"}, {"ITT_240000"}, VZPT_LIMIT},
        Category{MISSION_POINT, MISSION_POINTS, {"MIS_0800"}, {"MIS_0801"}, UNLIMITED},
        Category{SHARD, SHARDS, SHARD_NAME, SHARD_INFO, LimitOf<item_shard>},
        Category{EQUIPMENT, PIECES, {"EQN_{1:D4}", Equipment}, {"EQN_{1:D4}", EquipmentDetail}, EquipmentLimit},
        Category{ASSIST_PHRASE, COLLECTED, {"ITM_260000", Phrase}, {"ASP_{1:D4}"}, UNLIMITED},
        Category{HONOR, COLLECTED, {"ITM_290000", Title}, {"HON_{1:D4}"}, UNLIMITED},
        Category{EXCHANGE, OTHERS, NAME, INFO, LimitOf<item_medal>},
        Category{GASHA_TICKET, OTHERS, NAME, INFO, LimitOf<item_gasha_ticket>},
        Category{SKIP_TICKET, OTHERS, NAME, INFO, LimitOf<item_skipticket>},
        Category{GENERAL, OTHERS, NAME, NO_INFO, LimitOf<item_general>},
        Category{GENERIC_MATERIAL, OTHERS, NAME, INFO, LimitOf<item_generic_material>},
        Category{EXP, OTHERS, NAME, INFO, LimitOf<item_charaexp_material>},
        Category{EQUIP_STONE, OTHERS, NAME, INFO, LimitOf<item_equip_enhance_stone>},
        Category{STAMINA_RECOVER, OTHERS, NAME, STAMINA_INFO, LimitOf<item_stamina_recover>},
        Category{ONLINESTAMINA_RECOVER, OTHERS, NAME, INFO, UNLIMITED},
        Category{EVENT_POINT, OTHERS, NAME, INFO, EVPT_LIMIT},
        Category{EVENT_SPECIAL_ITEM, OTHERS, NAME, INFO, LimitOf<item_event_special>},
    };
    if (type == None)
        throw std::invalid_argument("カテゴリ未指定");
    const auto* const found = std::ranges::find(CATEGORIES, type, &Category::type);
    if (found == CATEGORIES.end())
        throw std::invalid_argument(unknown + ItemCategory::NameOf(type));
    return *found;
}

std::string TextOf(const TextRule& rule, std::int32_t type, std::int32_t id) {
    // The subject comes first, since its number is part of the text id: equipment whose item_id is
    // 37 is looked up as EQN_0037. Ids without {1}, such as ITM_260000, serve a whole category,
    // and the arguments tell its items apart.
    const Subject subject = rule.subject(id);
    return Localized(Format(rule.id, {std::int64_t(type), std::int64_t(subject.number)}), subject.arguments);
}

}

std::string ItemParameter::GetItemName(std::int32_t type, std::int32_t id) {
    return TextOf(CategoryOf(type, "想定外のタイプおよびIDが指定されました！ : ").name, type, id);
}

std::string ItemParameter::GetItemInfo(std::int32_t type, std::int32_t id) {
    const std::string unknown = "想定外のタイプおよびIDが指定されました！ ";
    const TextRule& rule = CategoryOf(type, unknown).info;
    // GENERAL has names but no info. It is turned away here, before the null id reaches Format.
    if (!rule.id)
        throw std::invalid_argument(unknown + ItemCategory::NameOf(type));
    return TextOf(rule, type, id);
}

std::string ItemParameter::GetItemSprite(std::int32_t type, std::int32_t id, bool isSmall) {
    if (type == ItemCategory::SHARD)
        return "";
    const std::shared_ptr<const GeneralData> icons = UserDataRoot::Instance()->itemParameter->generalData.Get();
    // Without the icon data the answer is an empty name, the same as for shards.
    if (!icons)
        return "";
    const std::int32_t number = type == ItemCategory::EQUIPMENT ? 0 : id; // all equipment has the same
    return isSmall ? icons->GetItemSmallSprite(type, number) : icons->GetItemSprite(type, number);
}

std::int64_t ItemParameter::GetItemNum(std::int32_t type, std::int32_t id) {
    return CategoryOf(type).place.owned(type, id);
}

std::int64_t ItemParameter::ItemCount(std::int32_t type, std::int32_t id) {
    const Place& place = CategoryOf(type).place;
    // Most categories have no count of their own for the limit and use the one that is shown.
    return (place.counted ? place.counted : place.owned)(type, id);
}

std::int64_t ItemParameter::GetItemCountLimit(std::int32_t type, std::int32_t id) {
    const std::int64_t limit = CategoryOf(type).limit(id);
    // With the largest number in place of 0, callers can compare without a special case.
    return limit == 0 ? std::numeric_limits<std::int64_t>::max() : limit;
}

void ItemParameter::UpdateItem(std::int32_t type, std::int32_t id, std::int64_t count) {
    // `count` is the new total, not a change.
    CategoryOf(type).place.update(type, id, count);
}

void ItemParameter::ClearItem(std::int32_t type) {
    CategoryOf(type).place.clear(type);
}

bool ItemParameter::IsAddItemCount(const PresentBox& present) {
    // A present that can't be judged, as its category is unknown, counts as one that doesn't fit.
    return !GetreceiveGroupIds({present}, 1).empty();
}

// Goes through the presents in order and skips what doesn't fit. With a limit of 10 and 7 owned,
// presents of 2, 2 and 1 yield the first and the third: 9, then 11 is too many, then 10.
std::vector<std::int64_t> ItemParameter::GetreceiveGroupIds(const std::vector<PresentBox>& presents, std::size_t max) {
    std::map<std::pair<std::int32_t, std::int32_t>, std::int64_t> counts; // with the presents taken so far
    std::vector<std::int64_t> taken;
    const auto take = [&](const PresentBox& present) {
        const std::int32_t type = present.itemType;
        const std::int32_t id = type == ItemCategory::EQUIPMENT ? 0 : present.itemId; // all equipment shares one limit
        // Looked up ahead of the entry in `counts`, so an unknown category throws without leaving
        // a count of 0 behind.
        const std::int64_t limit = GetItemCountLimit(type, id);
        // The player's count is read for the first present of an item; later ones go on from the
        // running sum.
        const auto [count, isNew] = counts.try_emplace({type, id});
        if (isNew)
            count->second = ItemCount(type, id);
        // Reaching the limit exactly is allowed. Only a present that is taken raises the sum, so a
        // large one doesn't block smaller ones after it.
        if (limit >= count->second + present.itemNum) {
            count->second += present.itemNum;
            taken.push_back(present.presentBoxId);
        }
    };
    for (const PresentBox& present : presents) {
        // Checked before taking, so a `max` of 0 yields none.
        if (taken.size() == max)
            break;
        Guard("presents", [&] { take(present); }); // what the client doesn't know stays in the box
    }
    return taken;
}
