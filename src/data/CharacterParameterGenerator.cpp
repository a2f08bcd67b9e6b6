#include "data/CharacterParameterGenerator.hpp"

#include "data/UserDataRoot.hpp"
#include "data/master/ExpectRow.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/player/UserData.hpp"
#include "engine/core/Log.hpp"
#include "engine/math/Exact.hpp"
#include "engine/text/ParseNumber.hpp"

#include <algorithm>
#include <cmath>
#include <functional>
#include <set>

namespace {

using Status = SCharacterParameter::Status;
using Spec = character_spec_master_novir;

constexpr auto BASIC_STATUS = SCharacterParameter::BASIC_STATUS;
constexpr float LEVEL_ADD_RATIO = 0.2f;
constexpr std::array<float, CharacterParameterGenerator::RANK_MAX> RANK_RATIO{
    0, 0.02f, 0.04f, 0.04f, 0.06f, 0.08f, 0.08f, 0.10f, 0.12f, 0.22f, 0.24f, 0.26f, 0.26f, 0.28f, 0.30f, 0.30f};

/// Adds to the value of this number in the list, if there is one.
template <std::size_t COUNT>
void AddStatusParam(SCharacterParameter& param, const std::array<Status, COUNT>& list, int number, std::int32_t value) {
    if (number >= 0 && number < int(COUNT))
        param.*list[std::size_t(number)] += value;
}

/// What grows with level and rank.
struct GrowingStatus {
    Status status;
    std::int32_t Spec::* min;
    std::int32_t Spec::* max;
};
constexpr std::array<GrowingStatus, 5> GROWING{{
    {&SCharacterParameter::health, &Spec::health_min, &Spec::health_max},
    {&SCharacterParameter::strike_atk, &Spec::strike_atk_min, &Spec::strike_atk_max},
    {&SCharacterParameter::shot_atk, &Spec::force_atk_min, &Spec::force_atk_max},
    {&SCharacterParameter::strike_def, &Spec::strike_def_min, &Spec::strike_def_max},
    {&SCharacterParameter::shot_def, &Spec::force_def_min, &Spec::force_def_max},
}};

/// Each board gives the level cap of its class and the values of its released panels.
void SoulBoost(std::vector<CharacterParameterGenerator::BoostInfo>& boostList, const Spec& spec,
               SCharacterParameter& param) {
    static constexpr std::array<Status, 6> PANEL_STATUS{
        &SCharacterParameter::health,     &SCharacterParameter::strike_atk, &SCharacterParameter::shot_atk,
        &SCharacterParameter::strike_def, &SCharacterParameter::shot_def,   &SCharacterParameter::dodge};

    param.attribute = -1;
    const auto classes = ExpectRow<boost_class_up_master>(spec.boost_class_up_master_id, "想定外のクラスID:{0}");
    if (const auto* const first = boostList.empty() ? classes->GetTable(1) : nullptr)
        boostList.push_back({.boardId = first->boost_panel_master_id});
    const auto panels = spec.boost_param_master_id < 0
                            ? nullptr
                            : ExpectRow<boost_param_master>(spec.boost_param_master_id, "想定外のパラメーターID:{0}");
    for (std::size_t i = 0; i < boostList.size(); i++) {
        const int classId = int(i) + 1;
        const boost_class_up_master::Table* const reached = classes->GetTable(classId);
        if (!reached) { // the server's tables are newer
            Log("boost", Format("想定外のクラス:{0}", {classId}));
            boostList.resize(i);
            break;
        }
        CharacterParameterGenerator::ConvertClassUpTable(*reached, param);
        if (!panels)
            continue;
        for (const boost_param_master::Table& panel : panels->table)
            if (panel.character_class_id == classId && boostList[i].IsReleased(panel.boost_id))
                AddStatusParam(param, PANEL_STATUS, panel.boost_status1_id, panel.boost_status1_param);
    }
}

/// The ranks of the player's characters make all of them stronger.
void CharacterBonus(SCharacterParameter& param) {
    for (const auto& [group, bonuses] : Player().characterBonus.BonusMap())
        for (const Mirror::CharacterBonusData::Data& bonus : bonuses)
            if (bonus.isClear && bonus.status <= 5) // dodge has no bonus
                AddStatusParam(param, BASIC_STATUS, bonus.status, bonus.statusValue);
}

void AddEquipment(std::int32_t characterId, std::size_t partyIndex, SCharacterParameter& param) {
    const std::vector<Mirror::Party::PartyInfo>& parties = Player().party.partyInfo;
    if (partyIndex >= parties.size())
        return;
    const auto& members = parties[partyIndex].characters;
    const auto member = std::ranges::find(members, characterId, &Mirror::Party::PartyInfo::PartyCharacter::characterId);
    if (member == members.end())
        return;
    for (const std::int64_t equip : member->equips)
        if (equip != -1)
            Guard("equipment", [&] { // without a piece that is not known the character is still worth the rest
                param.ModifyBasicStatus(CharacterParameterGenerator::GetEquipStatusUp(equip), std::plus<>());
            });
}

template <class Row, class Test>
std::shared_ptr<const Row> FirstRow(Test&& isWanted) {
    const MasterRows<Row> rows = Row::data();
    return rows.Hold(std::ranges::find_if(rows, isWanted));
}

std::shared_ptr<const shard_master> RankRow(std::int32_t rarity, std::int32_t rank) {
    return FirstRow<shard_master>(
        [&](const shard_master& row) { return row.rarity == rarity && row.chara_rank == rank; });
}

std::shared_ptr<const shard_master> ReachedRankRow(std::int32_t rarity, std::int32_t shard, bool isNext) {
    const MasterRows<shard_master> rows = shard_master::data();
    const shard_master* const above = std::ranges::find_if(
        rows, [&](const shard_master& row) { return row.rarity == rarity && shard < row.shard_num; });
    if (above == rows.end())
        return isNext ? nullptr : RankRow(rarity, CharacterParameterGenerator::RANK_MAX - 1);
    const bool isLowest = above->chara_rank == 0 || above == rows.begin();
    const shard_master* const reached = isLowest ? above : above - 1;
    return rows.Hold(isNext ? reached + 1 : reached);
}

}

SCharacterParameter CharacterParameterGenerator::Parameter(const Data& data, std::int32_t characterId,
                                                           std::int32_t partyIndex, bool ignoreCharacterBonus) {
    if (characterId == -1)
        throw std::runtime_error("キャラクターが指定されていない");
    const auto spec = ExpectRow<Spec>(characterId, "想定外のキャラクターID:{0}");

    SCharacterParameter param;
    for (const GrowingStatus& growing : GROWING) {
        const std::int32_t min = (*spec).*growing.min;
        param.*growing.status = RankAdd(std::max(data.rank, 0), min + LevelAdd(data.level, min, (*spec).*growing.max));
    }
    param.luck = spec->luck_min;
    param.dodge = spec->dodge_prob;
    param.chargeLevel = data.chargeLevel;
    param.passiveLevel = data.passiveLevel;
    param.teamSkillLevel = data.teamSkillLevel;

    std::vector<BoostInfo> noBoards;
    SoulBoost(data.boostList ? *data.boostList : noBoards, *spec, param);
    if (!ignoreCharacterBonus)
        CharacterBonus(param);
    if (partyIndex >= 0)
        AddEquipment(characterId, std::size_t(partyIndex), param);
    param.total_power =
        GetTotalPower(param, GetTotalSkillScore(*spec, param.chargeLevel, param.passiveLevel, param.teamSkillLevel));
    return param;
}

SCharacterParameter CharacterParameterGenerator::Parameter(UnitInfo& unit, std::int32_t partyIndex) {
    return Parameter({.level = GetLevel(&unit),
                      .rank = GetRank(&unit),
                      .chargeLevel = unit.chargeLevel,
                      .passiveLevel = unit.passiveLevel,
                      .teamSkillLevel = unit.teamSkillLevel,
                      .boostList = &unit.boost},
                     unit.id, partyIndex);
}

SCharacterParameter CharacterParameterGenerator::Parameter(std::int32_t characterId, std::int32_t partyIndex) {
    if (const auto unit = Player().unit.GetUnit(characterId))
        return Parameter(*unit, partyIndex);
    throw std::runtime_error(
        Format("キャラクターデータが指定されていない. unitInfo : , spec : , characterId : {0}", {characterId}));
}

SCharacterParameter CharacterParameterGenerator::Parameter(Mirror::UserUnit::ViewParameter parameter,
                                                           std::int32_t partyIndex) {
    return Parameter({.level = parameter.level,
                      .rank = parameter.rank,
                      .chargeLevel = parameter.chageSkillLv,
                      .passiveLevel = parameter.passiveSkillLV,
                      .teamSkillLevel = parameter.teamSkillLv,
                      .boostList = &parameter.boostSkills},
                     parameter.id, partyIndex);
}

std::shared_ptr<const character_property_master> CharacterParameterGenerator::Property(std::int32_t characterId) {
    return ExpectRow<character_property_master>(characterId, "想定外のキャラID:{0}");
}

std::shared_ptr<const exp_master> CharacterParameterGenerator::GetLvMaster(std::int32_t rarity, std::int64_t exp,
                                                                           bool isNext) {
    const MasterRows<exp_master> rows = exp_master::data();
    const std::int64_t start = std::int64_t(rarity) * LEVEL_MAX;
    if (rarity < 0 || start + LEVEL_MAX > std::int64_t(rows.size()))
        return nullptr;
    const exp_master* const first = rows.begin() + start;
    const exp_master* const last = first + LEVEL_MAX;
    const exp_master* const next = std::find_if(first, last, [&](const exp_master& row) { return row.exp_num > exp; });
    if (isNext)
        return next == last ? nullptr : rows.Hold(next);
    return rows.Hold(next == first ? first : next - 1);
}

std::shared_ptr<const exp_master> CharacterParameterGenerator::GetExpMaster(std::int32_t characterId, std::int64_t exp,
                                                                            bool isNext) {
    return characterId == -1 ? nullptr : GetLvMaster(Property(characterId)->character_rarity, exp, isNext);
}

std::shared_ptr<const shard_master> CharacterParameterGenerator::GetShardMaster(std::int32_t characterId,
                                                                                std::int32_t shard, bool isNext) {
    return characterId == -1 ? nullptr : ReachedRankRow(Property(characterId)->character_rarity, shard, isNext);
}

std::shared_ptr<const friendship_point_master::Table>
CharacterParameterGenerator::GetFriendshipPointData(std::int32_t characterId, std::int32_t lap,
                                                    std::int32_t friendshipPoint, bool isNext) {
    constexpr std::int32_t LEVELS_OF_A_LAP = 11;
    const auto row =
        characterId == -1 ? nullptr : friendship_point_master::GetData(Property(characterId)->friendship_table_id);
    if (!row)
        return nullptr;
    const auto isOfLap = [&](const friendship_point_master::Table& level) { return level.friendship_laps_num == lap; };
    if (std::ranges::none_of(row->table, isOfLap))
        lap = std::int32_t(row->table.size()) / LEVELS_OF_A_LAP; // the last one
    const friendship_point_master::Table* reached = nullptr;
    for (const friendship_point_master::Table& level : row->table) {
        if (!isOfLap(level))
            continue;
        if (level.friendship_point > friendshipPoint)
            return {row, isNext ? &level : reached};
        reached = &level;
    }
    return {row, reached};
}

std::shared_ptr<const exp_master> CharacterParameterGenerator::GetMaxLvExpMaster(std::int32_t characterId) {
    if (characterId == -1)
        return nullptr;
    const std::int32_t rarity = Property(characterId)->character_rarity, cap = Parameter(characterId).level_max;
    return ExpectRow(
        FirstRow<exp_master>([&](const exp_master& row) { return row.rarity == rarity && row.chara_level == cap; }),
        cap, "想定外のレベル:{0}");
}

std::shared_ptr<const shard_master> CharacterParameterGenerator::GetMinShardMaster(std::int32_t characterId) {
    return characterId == -1 ? nullptr : RankRow(Property(characterId)->character_rarity, 0);
}

std::shared_ptr<const friendship_item_master>
CharacterParameterGenerator::GetFriendshipItemData(std::int32_t characterId, std::int32_t level) {
    if (characterId == -1)
        return nullptr;
    constexpr int ALL_OTHER_LEVELS = 2;
    const std::int32_t group = Property(characterId)->friendship_item_group_id;
    const auto own = FirstRow<friendship_item_master>([&](const friendship_item_master& row) {
        return row.friendship_item_group_id == group && row.friendship_level == level &&
               row.level_type != ALL_OTHER_LEVELS;
    });
    return own ? own : FirstRow<friendship_item_master>([&](const friendship_item_master& row) {
        return row.friendship_item_group_id == group && row.level_type == ALL_OTHER_LEVELS;
    });
}

std::int32_t CharacterParameterGenerator::GetLevel(std::int64_t exp, std::int32_t rarity) {
    const auto row = GetLvMaster(rarity, exp);
    return row ? row->chara_level : 1;
}

std::int32_t CharacterParameterGenerator::GetRank(std::int32_t shardCount, std::int32_t rarity) {
    const auto row = ReachedRankRow(rarity, shardCount, false);
    return row ? row->chara_rank : 0;
}

std::int32_t CharacterParameterGenerator::LevelAdd(std::int32_t level, std::int32_t min, std::int32_t max) {
    if (level < 2)
        return 0;
    const float ofCurve = float(level - 1) / float(LEVEL_MAX - 1);
    const float ofTen = float(max) * LEVEL_ADD_RATIO / 100;
    const float tens = level == LEVEL_MAX ? 100 : float(level / 10); // the last level counts as a full ten
    return Exact::TruncateTo<std::int32_t>(ofCurve * float(max - min) + ofTen * tens);
}

std::int32_t CharacterParameterGenerator::RankAdd(std::int32_t rank, std::int32_t value) {
    return Exact::TruncateTo<std::int32_t>(RANK_RATIO.at(std::size_t(rank)) * float(value) + float(value));
}

void CharacterParameterGenerator::ConvertClassUpTable(const boost_class_up_master::Table& classUp,
                                                      SCharacterParameter& param) {
    constexpr int LEVEL_CAP = 0; // the only value of a class; below 0 the entry is empty
    for (const auto& [id, value] : {std::pair(classUp.boost_status1_id, classUp.boost_status1_param),
                                    std::pair(classUp.boost_status2_id, classUp.boost_status2_param),
                                    std::pair(classUp.boost_status3_id, classUp.boost_status3_param),
                                    std::pair(classUp.boost_status4_id, classUp.boost_status4_param),
                                    std::pair(classUp.boost_status5_id, classUp.boost_status5_param),
                                    std::pair(classUp.boost_status6_id, classUp.boost_status6_param),
                                    std::pair(classUp.boost_status7_id, classUp.boost_status7_param)})
        if (id == LEVEL_CAP)
            param.level_max = value;
}

SCharacterParameter CharacterParameterGenerator::GetEquipStatusUp(std::int32_t equipId, std::size_t abilityCount) {
    const auto row = ExpectRow<item_equipment>(equipId, "想定外の装備ID:{0}")->BaseStatus();
    SCharacterParameter up;
    for (const int index : {1, 2, 3}) {
        const std::int32_t status = NumberedColumn(std::array{&row->effect1, &row->effect2, &row->effect3}, index, -1);
        AddStatusParam(up, BASIC_STATUS, status - 1, row->Value(index, abilityCount));
    }
    return up;
}

SCharacterParameter CharacterParameterGenerator::GetEquipStatusUp(std::int64_t id) {
    const auto piece = Player().item.GetEquip(id);
    if (!piece)
        throw std::runtime_error(Format("想定外の装備ID {0}", {id}));
    return GetEquipStatusUp(piece->equipId, piece->ability.size());
}

std::int32_t CharacterParameterGenerator::GetTotalSkillScore(const Spec& spec, const SkillLevels& chargeLevel,
                                                             const SkillLevels& passiveLevel,
                                                             std::int32_t teamSkillLevel) {
    const std::array<std::pair<std::int32_t, std::int32_t>, 7> skills{{{spec.charge_skill_a_id, chargeLevel[0]},
                                                                       {spec.charge_skill_b_id, chargeLevel[1]},
                                                                       {spec.charge_skill_c_id, chargeLevel[2]},
                                                                       {spec.passive_skill_id1, passiveLevel[0]},
                                                                       {spec.passive_skill_id2, passiveLevel[1]},
                                                                       {spec.passive_skill_id3, passiveLevel[2]},
                                                                       {spec.team_skill_id, teamSkillLevel}}};
    std::int32_t score = 0;
    std::set<std::int32_t> counted; // each of them once
    for (const auto& [id, level] : skills)
        if (const auto skill = character_skill_spec_master::GetData(id); skill && counted.insert(id).second)
            score += skill->skill_score_id * level;
    return score;
}

std::int32_t CharacterParameterGenerator::GetTotalPower(const SCharacterParameter& param, std::int32_t skillScore) {
    return Exact::TruncateTo<std::int32_t>(std::floor(
        float(param.health) / 40 + float(param.strike_atk) / 5 + float(param.shot_atk) / 5 +
        float(param.strike_def) * 0.25f + float(param.shot_def) * 0.25f + float(skillScore) + float(param.dodge) * 40));
}

std::string CharacterParameterGenerator::GetModelName(const std::string& assetName) {
    const std::size_t start = assetName.find('_');
    return start == assetName.npos ? "0000" : assetName.substr(start + 1, assetName.find('_', start + 1) - start - 1);
}

std::int32_t CharacterParameterGenerator::GetModelId(std::string modelName) {
    if (modelName.starts_with('z'))
        std::erase(modelName, 'z');
    return ParseNumber<std::int32_t>(modelName);
}
