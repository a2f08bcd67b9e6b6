/*
 * Puts what the server has granted among the player's holdings and remembers, under the tag of its
 * source, what there is to show of it. An update goes first to the tag's ItemInsResult, which
 * notes the old counts and changes the holdings, then to its ItemInsAdd, which only lists what
 * came and in which form. Rewards of the other kinds are turned into a plain RewardResult first,
 * so they take the same path. Both records grow until ResetItemInsList drops them.
 */
#include "data/ItemGains.hpp"

#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "engine/core/Log.hpp"
#include "engine/math/CappedSum.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/shop/TradingMessages.hpp"

#include <algorithm>

using master::ItemCategory;
using Zephyk::Api::ItemIns;
using Zephyk::Api::RewardResult;

namespace {

bool IsInPresentBox(std::int16_t resultCode) {
    return resultCode == ItemInsAdd::SendPresent || resultCode == ItemInsAdd::SendMedals;
}

}

void ItemInsResult::Update(const std::vector<ItemIns>& instances) {
    for (const ItemIns& instance : instances)
        Guard("items", [&] { Update(instance); }); // one that the client doesn't know costs none of the others
}

void ItemInsResult::Update(const ItemIns& instance) {
    UserData& user = Player();
    // Zeny and points are raised by realVar, the change, while UpdateCount takes itemNum as the
    // new total. Units, equipment and these two currencies leave no entry in the result lists.
    switch (instance.itemType) {
    case ItemCategory::CREATE_UNIT:
        user.unit.AddUnit(instance.itemId);
        break;
    case ItemCategory::EQUIPMENT:
        if (!user.item.GetEquip(instance.insId)) // a result that is told again, after the login has brought the piece
            user.item.unknownEquipItemIds.push_back(instance.insId);
        break;
    case ItemCategory::ZENY:
        user.item.UpdateZeny(CappedSum<std::int64_t>(user.item.Zeny(), instance.realVar));
        break;
    case ItemCategory::VZ_Point:
        user.item.UpdateVzpt(CappedSum<std::int64_t>(user.item.Vzpt(), instance.realVar));
        break;
    default:
        UpdateCount(instance);
    }
}

void ItemInsResult::UpdateCount(const ItemIns& instance) {
    const std::int32_t type = instance.itemType, id = instance.itemId, after = instance.itemNum;
    // Has to be read ahead of UpdateItem below, or the old count would equal the new one. An
    // unknown category throws here, before anything is noted.
    const std::int64_t before = ItemParameter::GetItemNum(type, id);
    if (type == ItemCategory::SHARD) {
        // The first old count stands and later instances move only the current one: 5 shards that
        // become 8 and then 10 are kept as 5 and 10.
        const auto known = std::ranges::find(resultCharacterList, id, &ResultCharacter::id);
        if (known == resultCharacterList.end())
            resultCharacterList.push_back({id, std::int32_t(before), after});
        else
            known->currentZpower = after;
    } else if (std::ranges::none_of(resultItemList, [&](const ResultItem& item) {
                   return item.category == type && item.itemId == id;
               })) {
        // Reached once per item until the reset, so oldItemNum stays the count from before the
        // first gain.
        resultItemList.push_back({type, id, before});
    }
    const bool isFirstMedal = type == ItemCategory::EXCHANGE && id == ItemParameter::MEDAL_ID && before < 1;
    if (isFirstMedal) // the exchange shop offers more now
        Player().RemoveApiRequest(Zephyk::Api::GetMedalShopItemListRequest::CmdId);
    // Counts only go up here. A result told again, with 8 where 8 are owned, changes nothing, and
    // an older one with 6 can't take any away.
    if (before < after)
        ItemParameter::UpdateItem(type, id, after);
}

void ItemInsAdd::Update(const std::vector<ItemIns>& instances) {
    for (const ItemIns& instance : instances) {
        if (instance.itemType == ItemCategory::CREATE_UNIT || instance.realVar == 0)
            continue;
        // Shards are listed twice, by character here and as an item below.
        if (instance.itemType == ItemCategory::SHARD)
            addCharacterList.push_back({instance.itemId, instance.itemVar, 0});
        addItemList.push_back({instance.itemType, instance.itemId, instance.realVar, instance.insId});
    }
}

void ItemInsAdd::Update(const RewardResult& reward, bool isGasha) {
    // Guarded apart from the loop below: a name that can't be found costs the note but not the
    // list of what came.
    Guard("items", [&] { NoteResult(reward); });
    const Zephyk::Api::Item& granted = reward.item;
    bool isCharacterAdded = false;
    // One entry for all the shards of a reward.
    const auto addCharacter = [&](std::int32_t id, std::int32_t medals) {
        // std::exchange hands back the old flag, so the first call alone appends. Later calls find
        // that entry at the back, since nothing else here adds to the list, and overwrite its
        // medals.
        if (!std::exchange(isCharacterAdded, true))
            addCharacterList.push_back({id, granted.itemCount, 0});
        addCharacterList.back().changeMedalNum = medals;
    };
    for (const ItemIns& instance : reward.itemInsList) {
        // Without this, a phrase that comes along with shards would be listed as something the
        // shards were turned into.
        const bool isBrought = granted.categoryId == ItemCategory::SHARD &&
                               instance.itemType == ItemCategory::ASSIST_PHRASE; // by who joins
        if (instance.itemType == ItemCategory::CREATE_UNIT || isBrought)
            continue;
        // Another category than the granted one means a conversion. If 10 shards of character 5
        // come as 3 medals, changeItemList gets the pair and addCharacterList gets {5, 10, 3}.
        if (instance.itemType != granted.categoryId) {
            changeItemList.push_back(
                {granted.categoryId, granted.itemId, instance.itemType, instance.itemId, instance.itemVar});
            if (granted.categoryId == ItemCategory::SHARD)
                addCharacter(granted.itemId, instance.itemVar);
        } else if (instance.realVar != 0 || isGasha) {
            addItemList.push_back({instance.itemType, instance.itemId, instance.realVar, instance.insId});
            if (instance.itemType == ItemCategory::SHARD)
                addCharacter(instance.itemId, 0);
        }
    }
}

bool ItemInsAdd::AreInPresentBox(const std::vector<RewardResult>& rewards) {
    return std::ranges::any_of(rewards, IsInPresentBox, &RewardResult::resultCode);
}

void ItemInsAdd::NoteResult(const RewardResult& reward) {
    const std::int16_t code = reward.resultCode;
    // Neither needs a note: a replaced item shows in the instances, whose category differs from
    // the granted one.
    if (code == 0 || code == ReplaceItem)
        return;
    if (std::ranges::count(OverflowItem, code)) {
        const std::string name = ItemParameter::GetItemName(reward.item.categoryId, reward.item.itemId);
        // One entry per name, with the code that came first.
        if (!std::ranges::count(overflowItemList, name, &OverFlowItem::itemName))
            overflowItemList.push_back({name, code});
    } else if (IsInPresentBox(code)) {
        // For SendMedals the name is that of the medal, not of the item that was granted.
        const std::string name = code == SendPresent
                                     ? ItemParameter::GetItemName(reward.item.categoryId, reward.item.itemId)
                                     : ItemParameter::GetItemName(ItemCategory::EXCHANGE, ItemParameter::MEDAL_ID);
        if (!std::ranges::count(sendItemList, name))
            sendItemList.push_back(name);
    } else {
        Log("items", "想定しないresultCode:" + std::to_string(code));
    }
}

void ItemParameter::UpdateItemInsList(const std::string& tag, const std::vector<ItemIns>& itemInsLink) {
    // A new tag starts with empty records; a known one goes on with what it has.
    itemInsResultList[tag].Update(itemInsLink);
    itemInsAddList[tag].Update(itemInsLink);
}

void ItemParameter::UpdateItemInsList(const std::string& tag, const RewardResult& reward) {
    itemInsResultList[tag].Update(reward.itemInsList);
    RewardResult shown = reward;
    const auto& [category, id, count] = reward.item;
    // The made-up instance goes into the copy alone. The result above has seen the real, empty
    // list, so the holdings stay as they are while the screen still has something to show.
    if (tag == TAG_MISSION_REWARD && reward.itemInsList.empty()) // which has reached the player only as a present
        shown.itemInsList.push_back({-1, category, id, count, count, count});
    itemInsAddList[tag].Update(shown, tag == TAG_GASHA_REWARD);
}

void ItemParameter::UpdateItemInsList(const std::string& tag, const Zephyk::Api::RewardResultWithBonusFlag& reward) {
    UpdateItemInsList(tag, RewardResult{reward.resultCode, reward.item, reward.itemInsList});
}

void ItemParameter::UpdateItemInsList(const std::string& tag, const Zephyk::Api::PbRewardResult& reward) {
    UpdateItemInsList(tag, RewardResult{reward.resultCode, reward.item, reward.itemInsList});
}

const ItemInsResult* ItemParameter::GetItemInsResult(const std::string& tag) const {
    // Looks without creating a record. Map entries don't move, so the pointer outlasts the arrival
    // of other tags and shows later updates of its own.
    const auto found = itemInsResultList.find(tag);
    return found == itemInsResultList.end() ? nullptr : &found->second;
}

const ItemInsAdd* ItemParameter::GetItemInsAdd(const std::string& tag) const {
    const auto found = itemInsAddList.find(tag);
    return found == itemInsAddList.end() ? nullptr : &found->second;
}

void ItemParameter::ResetItemInsList(const std::string& tag) {
    // Both go together, so that they cover the same span of rewards.
    itemInsResultList.erase(tag);
    itemInsAddList.erase(tag);
}
