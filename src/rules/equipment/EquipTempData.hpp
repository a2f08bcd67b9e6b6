#pragma once

#include "data/records/ListRecords.hpp"
#include "rules/equipment/EquipFunction.hpp"

#include <optional>

/// What the equipment screens leave each other: what their lists show, and what the player has chosen there.
class EquipTempData {
public:
    using ListType = Saved::Equip::ListType;
    static constexpr std::int32_t NONE = -1;
    static constexpr std::size_t MEMBERS = 6, PARTS = 6;

    EquipTempData();

    // What the player has chosen
    std::int64_t SelectUniqeId = NONE; // an own piece
    std::int32_t SelectId = NONE;      // a kind that can be made

    std::optional<std::uint8_t> ChangePartFilter; // hides parts in place of the saved filter

    // And what outlasts Clear, for he comes back to it
    std::int32_t SelectCharacter = NONE; // the place in the party
    std::int32_t SelectPartIndex = 0;

    // While the equipment of a party is changed
    std::array<std::array<std::int64_t, PARTS>, MEMBERS> EquipCachList; // what each member shall wear

    void Clear();
    /// The lists have only what is worn there, until he filters them himself.
    void ChoosePart(std::int32_t part);
    std::uint8_t HiddenParts(const Saved::Equip::FilterParam& saved) const {
        return ChangePartFilter.value_or(saved.part);
    }

    // The lists, as the player filters and orders them
    void SetupEquipList(ListType list);
    void SetupCreateList();
    const std::vector<std::int64_t>& Equiplist() const { return equipList; }
    const std::vector<std::int32_t>& CreateList() const { return createList; }

    // Pieces that the player hasn't looked at yet are marked.
    void InitViewEquipUniIdTmpList();
    bool isNewEquipeIcon(std::int64_t instanceId) const;
    void AddViewEquipUniIdTmpList(std::int64_t instanceId);
    /// He owns others than those that he has seen.
    bool isChangeViewEquip() const;
    void ViewEquipListAllAupdate();

private:
    bool isFilter(const Saved::Equip::FilterParam& filter, const EquipFunction::EquipItem& item) const;

    std::vector<std::int64_t> equipList;  // instance ids
    std::vector<std::int32_t> createList; // master ids
    std::vector<std::int64_t> seenPieces;
};
