#include "data/player/CharacterBonusData.hpp"

#include "data/UserDataRoot.hpp"
#include "data/master/CharacterGroup.hpp"
#include "data/records/IdList.hpp"
#include "data/records/LocalSaveData.hpp"

namespace Mirror {

namespace {

constexpr int FIRST_CATEGORY = 50, LAST_CATEGORY = 59; // the table may hold others, which give nothing

void SetRank(CharacterBonusData::Data& bonus, std::int32_t rank) {
    bonus.now = rank;
    bonus.isClear = rank >= bonus.max;
    bonus.isNew = Saved::Contains(Saves().character.BonusNewFlg(), bonus.id);
}

}

std::int32_t CharacterBonusData::Initialize(const Zephyk::Api::GetRankBonusResponse& response) {
    std::map<std::int32_t, std::int32_t> ranks;
    for (const auto& [category, rank] : response.charaRankBonuses)
        ranks[category] = rank;

    bonus_map.clear();
    std::int32_t cleared = 0;
    for (const character_rank_bonus_master& row : character_rank_bonus_master::data()) {
        if (row.category_id < FIRST_CATEGORY || row.category_id > LAST_CATEGORY)
            continue;
        Data& bonus = bonus_map[row.category_id].emplace_back();
        bonus.group = row.category_id;
        bonus.id = row.bonus_id;
        bonus.max = row.need_rank;
        bonus.status = row.bonus_status_id;
        bonus.statusValue = row.bonus_status_param;
        SetRank(bonus, ranks[row.category_id]);
        cleared += bonus.isClear;
    }
    return cleared;
}

std::int32_t CharacterBonusData::Update(const Zephyk::Api::GetRankBonusResponse& response) {
    std::int32_t cleared = 0;
    for (const auto& [category, rank] : response.charaRankBonuses) {
        const auto bonuses = bonus_map.find(category);
        if (bonuses == bonus_map.end())
            continue;
        for (Data& bonus : bonuses->second) {
            if (rank >= bonus.max && !bonus.isClear)
                Saves().character.AddBonusNewFlg(bonus.id);
            SetRank(bonus, rank);
            cleared += bonus.isClear;
        }
    }
    return Saves().character.UpdateClearRankBonusCount(cleared) ? cleared : 0;
}

void CharacterBonusData::RemoveNewFlg(std::int32_t category) {
    if (const auto bonuses = bonus_map.find(category); bonuses != bonus_map.end())
        for (Data& bonus : bonuses->second)
            bonus.isNew = false;
}

}
