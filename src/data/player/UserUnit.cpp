/*
 * Builds the player's characters from the download or from a bare id, then keeps their level,
 * skills and friendship in step with the replies. The updates find characters by id and pass over
 * those that aren't in the list, so characters have to be added first. The parameters are worked
 * out only on construction; later updates don't touch them. The avatar's style and learning
 * progress are kept apart from the characters.
 */
#include "data/player/UserUnit.hpp"

#include "data/CharacterParameterGenerator.hpp"
#include "data/MasterDataManager.hpp"
#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "engine/core/Log.hpp"
#include "engine/format/Format.hpp"
#include "engine/math/CappedSum.hpp"

namespace Mirror {

namespace Api = Zephyk::Api;
using UnitInfo = UserUnit::UnitInfo;

void UnitInfo::BoostInfo::AddReleaseFlag(const std::vector<std::int32_t>& indexes) {
    for (const std::int32_t index : indexes)
        AddReleaseFlag(index);
}

// An unknown id returns early and leaves the member id at -1, which is how AddUnit notices it.
UnitInfo::UnitInfo(std::int32_t id, std::int64_t exp, std::int64_t createTime) {
    const auto character = character_property_master::GetData(id);
    if (!character)
        return;
    this->id = id;
    this->exp = exp;
    this->createTime = createTime;
    // Without a known time of acquisition, the current time stands in.
    getDate = createTime == 0 ? TimeFunction::NowDateTime() : TimeFunction::FromUnixTime(createTime);
    level = CharacterParameterGenerator::GetLevel(exp, character->character_rarity);
    // A new character starts on board 1 with no panel released. UnitMaxBoradId reads the last
    // board, so the list must not be empty.
    boost.push_back({.boardId = 1});
    // Comes last because it is calculated from this object, which has to be filled by then.
    parameter = CharacterParameterGenerator::Parameter(*this);
}

UnitInfo::UnitInfo(const Api::CharacterInfo& info)
    : id(info.characterId), exp(info.charaExp), level(info.charaLevel), createTime(info.createTime),
      getDate(TimeFunction::FromUnixTime(info.createTime)), friendshipPoint(info.friendshipPoint),
      friendshipLevel(info.friendshipLevel), friendshipLap(info.friendshipLapNum) {
    // Boards keep the order of the message, and UnitMaxBoradId takes the last one as the highest.
    for (const Api::CharacterBoostInfo& board : info.boostList)
        boost.push_back({board.boostBoardId, static_cast<std::uint64_t>(board.boostFlag)});
    parameter = CharacterParameterGenerator::Parameter(*this);
}

void UnitInfo::SettingSkillInfo(const Api::CharacterSkillInfo& skillInfo) {
    chargeLevel = {skillInfo.chargeSkillALevel, skillInfo.chargeSkillBLevel, skillInfo.chargeSkillCLevel};
    passiveLevel = {skillInfo.passiveSkillLevel1, skillInfo.passiveSkillLevel2, skillInfo.passiveSkillLevel3};
    teamSkillLevel = skillInfo.teamSkillLevel;
}

// An index past the charge or passive levels throws and changes nothing.
void UnitInfo::UpdateSkillLv(int type, std::size_t index, std::int32_t lv) {
    if (type == 0)
        chargeLevel.at(index) = lv;
    else if (type == 1)
        passiveLevel.at(index) = lv;
    else
        teamSkillLevel = lv;
}

// The level is taken as given and not checked against the experience, which a newExp of 0 or less
// leaves alone.
void UnitInfo::UpdateLevel(std::int32_t lv, std::int64_t newExp) {
    level = lv;
    if (newExp > 0)
        exp = newExp;
}

std::int32_t UnitInfo::ShardCount() const {
    return Player().item.ShardCount(id);
}

std::int32_t UnitInfo::Attribute() const {
    return CharacterParameterGenerator::Property(id)->character_attribute_id;
}

std::int32_t UnitInfo::Reality() const {
    return CharacterParameterGenerator::Property(id)->character_rarity;
}

// If 30 shards are required, 30 are enough and 29 are not. Without a row for the character the
// answer is false, whatever the player holds.
bool UnitInfo::IsAcquisition() const {
    const auto minimum = CharacterParameterGenerator::GetMinShardMaster(id);
    return minimum && ShardCount() >= minimum->shard_num;
}

// The pointer leads into the vector, so it must not be kept once boards are added. It is null for
// a board that the character hasn't reached.
UnitInfo::BoostInfo* UnitInfo::GetBoostInfo(std::int32_t boardId) {
    const auto found = std::ranges::find(boost, boardId, &BoostInfo::boardId);
    return found == boost.end() ? nullptr : &*found;
}

std::string UnitInfo::ToString() const {
    return Format("【data.UserData+UserUnit+UnitInfo】\nid : {0}\nexp : {1}\nlevel : {2}\ncreateTime : {3}\n"
                  "friendshipPoint : {4}\nfriendshipLevel : {5}\nfriendshipLap : {6}",
                  {id, exp, level, createTime, friendshipPoint, friendshipLevel, friendshipLap});
}

// Hair and the first accessory keep their values.
void UserUnit::AvatarInfo::UpdateStyle(std::int32_t costumeId, std::int32_t accessory2Id) {
    avatarPartsIds[Costume] = costumeId;
    avatarPartsIds[Accessar2] = accessory2Id;
}

// The new value replaces the old one and isn't added to it; a skill without an entry gets one.
void UserUnit::AvatarInfo::UpdateSkillLearnExp(std::int32_t skillLearnId, std::int32_t skillLearnExp) {
    const auto found = std::ranges::find(skillLearns, skillLearnId, &SkillLearn::id);
    if (found == skillLearns.end())
        skillLearns.push_back({skillLearnId, skillLearnExp});
    else
        found->learn = skillLearnExp;
}

std::int32_t UserUnit::AvatarInfo::GetSkillLearnExp(std::int32_t skillId) const {
    const auto found = std::ranges::find(skillLearns, skillId, &SkillLearn::id);
    return found == skillLearns.end() ? 0 : found->learn;
}

void UserUnit::AddUnits(const std::vector<Api::CharacterInfo>& characterInfos) {
    // The constructor throws for a character that the tables lack. Each one has its own Guard, so
    // that a failure costs only that character and not the rest of the page.
    for (const Api::CharacterInfo& info : characterInfos)
        Guard("UserUnit", [&] { unitInfo.emplace_back(info); });
}

void UserUnit::AddUnit(std::int32_t id) {
    if (GetUnit(id))
        return;
    const std::int32_t exp = MasterDataManager::SettingNumber("default_chara_exp");
    // The unit is built outside the list and moved in only if it got its id, so no entry with -1
    // ends up among the rows.
    if (UnitInfo unit(id, exp, TimeFunction::NowUnixTime()); unit.id == id)
        unitInfo.emplace_back(std::move(unit));
}

void UserUnit::SettingSkills(const std::vector<Api::CharacterSkillInfo>& skillLv) {
    // Goes through the owned characters, not the message: those that it doesn't mention keep their
    // skill levels.
    for (UnitInfo& unit : unitInfo) {
        const auto found = std::ranges::find(skillLv, unit.id, &Api::CharacterSkillInfo::characterId);
        if (found != skillLv.end())
            unit.SettingSkillInfo(*found);
    }
}

void UserUnit::UpdateUnitExp(const std::vector<Api::ExperienceInfo>& expList) {
    for (const Api::ExperienceInfo& gain : expList)
        if (const auto unit = GetUnit(gain.id)) {
            // The two parts of the message together replace the old experience; they aren't added
            // to it.
            unit->exp = CappedSum(gain.experience, gain.experienceReal);
            // The level is read off the unit, so the new experience has to be stored before.
            unit->level = CharacterParameterGenerator::GetLevel(unit.get());
        }
}

void UserUnit::UpdateUnitFriendshipPoint(const std::vector<Api::FriendshipPointStatus>& list) {
    for (const Api::FriendshipPointStatus& status : list)
        if (const auto unit = GetUnit(status.characterId)) {
            // Level and lap come from the server along with the points and aren't derived from
            // them here.
            unit->friendshipPoint = status.point;
            unit->friendshipLevel = status.level;
            unit->friendshipLap = status.lapNum;
        }
}

}
