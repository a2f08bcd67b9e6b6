#pragma once

#include "protocol/api/Rewards.hpp"

#include <array>
#include <cstdint>
#include <string>
#include <vector>

// What rewards from one source did, for the screens that show them. Categories are those of master::ItemCategory.

/// The counts before the rewards.
struct ItemInsResult {
    struct ResultCharacter {
        std::int32_t id = 0;
        std::int32_t oldZpower = 0, currentZpower = 0; // the character's shards before and after
    };
    struct ResultItem {
        std::int32_t category = 0, itemId = 0;
        std::int64_t oldItemNum = 0;
    };

    std::vector<ResultCharacter> resultCharacterList;
    std::vector<ResultItem> resultItemList;

    /// Notes the counts, then puts what has come among the player's holdings.
    void Update(const std::vector<Zephyk::Api::ItemIns>& instances);

private:
    void Update(const Zephyk::Api::ItemIns& instance);
    void UpdateCount(const Zephyk::Api::ItemIns& instance);
};

/// What came, and in which form.
struct ItemInsAdd {
    /// What a reward says of itself, unless it came as it is.
    static constexpr std::int16_t ReplaceItem = 11008; // in another form
    static constexpr std::array<std::int16_t, 7> OverflowItem{11001, 11002, 11007, 11010, 11014, 11016, 14006};
    static constexpr std::int16_t SendPresent = 11006, SendMedals = 11009; // to the present box, as it is or as medals

    struct AddCharacter {
        std::int32_t id = 0;
        std::int32_t addZpower = 0;      // shards granted
        std::int32_t changeMedalNum = 0; // what they were turned into
    };
    struct AddItem {
        std::int32_t category = 0, itemId = 0, addItemNum = 0;
        std::int64_t insId = 0;
    };
    /// One item that was turned into others.
    struct ChangeItem {
        std::int32_t baseCategory = 0, baseItemId = 0, category = 0, itemId = 0, addItemNum = 0;
    };
    struct OverFlowItem {
        std::string itemName;
        std::int32_t resultCode = 0;
    };

    std::vector<AddCharacter> addCharacterList;
    std::vector<AddItem> addItemList;
    std::vector<ChangeItem> changeItemList;
    std::vector<OverFlowItem> overflowItemList; // came to a limit
    std::vector<std::string> sendItemList;      // names of what went to the present box

    /// Items that came without a reward around them.
    void Update(const std::vector<Zephyk::Api::ItemIns>& instances);
    /// With `isGasha` it also notes items of which nothing was added.
    void Update(const Zephyk::Api::RewardResult& reward, bool isGasha);

    /// Some of them, at least. The others were given at once.
    static bool AreInPresentBox(const std::vector<Zephyk::Api::RewardResult>& rewards);

private:
    void NoteResult(const Zephyk::Api::RewardResult& reward);
};
