#pragma once

#include "data/records/LocalSaveBase.hpp"

#include <array>
#include <cstdint>
#include <span>
#include <vector>

// How the player sorts and filters the long lists. The lists own the meaning of the codes.

namespace Saved {

enum class SortingType { Ascending, Descending };

/// True leaves the characters out that a field names.
struct CharacterSearchParam {
    struct Acquisition {
        bool exclusionAcquiredChara = false, exclusionUnacquiredChara = false;
        FIELDS(exclusionAcquiredChara, exclusionUnacquiredChara)
    };
    struct Attribute {
        bool exclusionRed = false, exclusionRedPlus = false, exclusionGreen = false, exclusionGreenPlus = false,
             exclusionBlue = false, exclusionBluePlus = false, exclusionWhite = false, exclusionWhitePlus = false,
             exclusionBlack = false, exclusionBlackPlus = false;
        FIELDS(exclusionRed, exclusionRedPlus, exclusionGreen, exclusionGreenPlus, exclusionBlue, exclusionBluePlus,
               exclusionWhite, exclusionWhitePlus, exclusionBlack, exclusionBlackPlus)
    };
    struct BattleStyle {
        bool exclusionAttack = false, exclusionDefense = false, exclusionTechnique = false, exclusionBalance = false;
        FIELDS(exclusionAttack, exclusionDefense, exclusionTechnique, exclusionBalance)
    };
    Acquisition acquisition;
    Attribute attribute;
    BattleStyle battleStyle;
    FIELDS(acquisition, attribute, battleStyle)
};

/// A sort choice and its direction, which the records of several lists have. They are written again after each load.
template <class Derived>
class SortedListRecord : public LocalRecord<Derived> {
public:
    std::int32_t SortType() const { return sortType_; }
    SortingType GetSortingType() const { return sortingType_; }
    void UpdateSortType(std::int32_t type) { this->Change(sortType_, type); }
    void UpdateSortingType(SortingType type) { this->Change(sortingType_, type); }
    FIELDS(sortType_, sortingType_)

protected:
    void Take(const SaveBase& parsed) override {
        LocalRecord<Derived>::Take(parsed);
        this->SetDirty();
    }

private:
    std::int32_t sortType_ = 0;
    SortingType sortingType_ = SortingType::Ascending;
};

/// The character lists.
class Party : public SortedListRecord<Party> {
public:
    static constexpr const char* TYPE_NAME = "LocalSaveData+Party";
    enum class SelectType { Select, List, Boost };
    FIELDS_OF(SortedListRecord, boostList_, selectList_, characterList_)

    const CharacterSearchParam& BoostList() const { return boostList_; }
    const CharacterSearchParam& SelectList() const { return selectList_; }
    const CharacterSearchParam& CharacterList() const { return characterList_; }
    /// An unknown type changes nothing.
    void UpdateSearchParam(const CharacterSearchParam& param, SelectType type);

private:
    CharacterSearchParam boostList_, selectList_, characterList_;
};

/// The equipment lists.
class Equip : public LocalRecord<Equip> {
public:
    static constexpr const char* TYPE_NAME = "LocalSaveData+Equip";
    enum class ListType { Change, Create, Powerup, Sale, Num };
    enum class SortingCondition {
        Acquisition,
        Part,
        Favorite,
        Level,
        Reinforcement,
        LevelCreate = 0,
        PartCreate = 1 // in the list of what can be created
    };

    /// Each set bit hides the items that it names.
    struct FilterParam {
        std::uint8_t part = 0, sacredtype = 0, reinforcement = 0, powerup = 0;
        FIELDS(part, sacredtype, reinforcement, powerup)
    };
    struct Sortparam {
        std::int32_t sortType_ = 0;
        bool isOrderInit_ = false; // until then the order is Descending, whatever orderType_ holds
        SortingType orderType_ = SortingType::Ascending;
        FIELDS(sortType_, isOrderInit_, orderType_)
    };
    FIELDS(filterParams, sortParams)

    std::int32_t GetSortType(ListType list) const { return Of(sortParams, list).sortType_; }
    void UpdateSortType(ListType list, std::int32_t type) { Change(Of(sortParams, list).sortType_, type); }
    SortingType GetOrderType(ListType list) const;
    void UpdateOrderType(ListType list, SortingType type);
    const FilterParam& GetFilterParam(ListType list) const { return Of(filterParams, list); }
    void UpdateFilterParam(ListType list, const FilterParam& filter) { Change(Of(filterParams, list), filter); }

private:
    static constexpr std::size_t LISTS = static_cast<std::size_t>(ListType::Num);

    template <class Param>
    static const Param& Of(const std::array<Param, LISTS>& params, ListType list) {
        return params.at(static_cast<std::size_t>(list));
    }
    template <class Param>
    static Param& Of(std::array<Param, LISTS>& params, ListType list) {
        return params.at(static_cast<std::size_t>(list));
    }

    std::array<FilterParam, LISTS> filterParams;
    std::array<Sortparam, LISTS> sortParams;
};

/// The experience items of the level-up screen.
class ExpItemCach : public SortedListRecord<ExpItemCach> {
public:
    static constexpr const char* TYPE_NAME = "LocalSaveData+ExpItemCach";
    FIELDS_OF(SortedListRecord, filterAttributeFlg_)

    std::uint8_t FilterAttributeFlg() const { return filterAttributeFlg_; }
    void UpdateAttributeFlg(std::uint8_t flags) { Change(filterAttributeFlg_, flags); }

private:
    std::uint8_t filterAttributeFlg_ = 0;
};

/// A list whose filter popup has three groups.
template <class Derived>
class PhraseListRecord : public SortedListRecord<Derived> {
public:
    static constexpr std::size_t FILTER_GROUPS = 3;
    FIELDS_OF(SortedListRecord<Derived>, filterAttributeFlg_)

    const std::array<std::uint8_t, FILTER_GROUPS>& FilterFlg() const { return filterAttributeFlg_; }
    void UpdateFilterFlg(std::span<const std::uint8_t, FILTER_GROUPS> flags) {
        std::ranges::copy(flags, filterAttributeFlg_.begin());
        this->SetDirty();
    }

private:
    std::array<std::uint8_t, FILTER_GROUPS> filterAttributeFlg_{};
};

class AssistPhrase : public PhraseListRecord<AssistPhrase> {
public:
    static constexpr const char* TYPE_NAME = "LocalSaveData+AssistPhrase";
};

/// The player's titles.
class Honor : public PhraseListRecord<Honor> {
public:
    static constexpr const char* TYPE_NAME = "LocalSaveData+Honor";
};

/// Equipment that was just created. Kept in memory only.
class EquipCreate : public LocalRecord<EquipCreate> {
public:
    static constexpr const char* TYPE_NAME = "LocalSaveData+EquipCreate";
    FIELDS(itemData)

    const std::vector<std::int64_t>& ItemData() const { return itemData; }
    bool IsItem(std::int64_t id) const;
    void AddItem(std::int64_t id) { AddItem(std::vector{id}); }
    void AddItem(const std::vector<std::int64_t>& ids);
    void Remove(const std::vector<std::int64_t>& ids);

private:
    std::vector<std::int64_t> itemData;
};

}
