#include "rules/story/StoryFunction.hpp"

#include "data/CharacterDefinitions.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/CharacterGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "rules/battle/FoughtBattle.hpp"

#include <algorithm>

using Stats::Counter;
using Stats::Situation;

namespace {

/// What one challenge of a battle can ask.
class Judge {
public:
    Judge(const FoughtBattle& battle, const Saved::Story::ResumeBattleInfo& record) : battle(battle), record(record) {}

    // Of the player's side. They need its statistics.
    std::int32_t Count(Counter counter) const { return battle.player ? battle.player->GetCount(counter) : -1; }
    std::int32_t Max(Counter counter) const { return battle.player ? battle.player->GetMax(counter) : -1; }
    std::int32_t Count(std::initializer_list<Counter> counters) const {
        std::int32_t sum = 0;
        for (const Counter counter : counters)
            sum += Count(counter);
        return sum;
    }

    /// How often the player's characters used this skill, in actions of which these things were true.
    std::int32_t SkillCount(std::int32_t skillId, bool isSSA, std::initializer_list<Situation> situations = {}) const {
        Stats::Flags others = 0;
        for (const Situation situation : situations)
            others |= Stats::MakeFlag(situation);
        std::int32_t sum = 0;
        const auto& characters = battle.setting.playerTeam.battleCharacters;
        for (std::size_t i = 0; battle.player && i < characters.size(); i++)
            for (const CosmoType type : {CosmoType::A, CosmoType::B, CosmoType::C})
                if (characters[i].GetChargeSkillId(type) == skillId)
                    sum += battle.player->GetCount(Stats::GetCounterUsedChargeSkill(type, isSSA),
                                                   Stats::MakeFlag(i) | others);
        return sum;
    }

    /// Characters who were sent out and match.
    template <class Matches>
    std::int32_t Sortied(Matches&& matches) const {
        return std::int32_t(std::ranges::count_if(record.characterIds, [&](std::int32_t id) {
            const auto row = id >= 0 ? character_property_master::GetData(id) : nullptr;
            return row && matches(*row);
        }));
    }
    std::int32_t SortiedOfAttribute(std::int32_t group) const {
        return Sortied([&](const character_property_master& row) {
            return CharacterAttribute::GetCharacterAttributeGroup(row.character_attribute_id) == group;
        });
    }
    std::int32_t SortiedOfElement(std::int32_t elementId) const {
        return Sortied([&](const character_property_master& row) {
            return std::ranges::any_of(character_element_correlation_master::data(), [&](const auto& correlation) {
                return correlation.character_id == row.character_id && correlation.element_id == elementId;
            });
        });
    }
    std::int32_t SortieSize() const {
        return std::int32_t(std::ranges::count_if(record.characterIds, [](std::int32_t id) { return id >= 0; }));
    }
    std::int32_t PartyPower() const { return Player().party.partyInfo.at(std::size_t(record.partyId)).power; }

private:
    const FoughtBattle& battle;
    const Saved::Story::ResumeBattleInfo& record;
};

}

std::array<bool, 3> StoryFunction::GetChallengeResult(const FoughtBattle& battle) {
    const Saved::Story::ResumeBattleInfo& record = Saves().storyData.GetResumeBattleInfo();
    const auto story = record.exists ? story_master::GetData(record.storyMasterId) : nullptr;
    const auto row = story ? story_challenge_master::GetData(story->story_challenge_master_id) : nullptr;
    if (!row)
        return {};
    return {GetChallengeResult(battle, record, row->challenge1_id, row->challenge1_param1, row->challenge1_param2),
            GetChallengeResult(battle, record, row->challenge2_id, row->challenge2_param1, row->challenge2_param2),
            GetChallengeResult(battle, record, row->challenge3_id, row->challenge3_param1, row->challenge3_param2)};
}

bool StoryFunction::GetChallengeResult(const FoughtBattle& battle, const Saved::Story::ResumeBattleInfo& record,
                                       std::int32_t condition, std::int32_t p1, std::int32_t p2) {
    const Judge judge(battle, record);
    const bool hasStats = battle.player, isWon = battle.IsWon();
    const std::int32_t enemyKO = battle.opponent ? battle.opponent->GetCount(Counter::KO) : -1;
    switch (condition) {
    case 0:
        return hasStats && isWon && judge.Max(Counter::UsedSupportSkill) <= p1;
    case 1:
        return isWon && enemyKO == 0;
    case 2:
        return hasStats && isWon && enemyKO >= 0 &&
               judge.Count({Counter::CharaChange, Counter::ForcedChange, Counter::UsedSupportSkill}) + enemyKO <= p1;
    case 3:
        return hasStats && judge.Count(Counter::UsedChargeSkillByPhysical) >= p1;
    case 4:
        return hasStats && judge.Count(Counter::UsedChargeSkillByForce) >= p1;
    case 5:
        return hasStats && judge.Count(Counter::UsedSSA) >= p1;
    case 6:
        return hasStats && judge.Count(Counter::CharaChange) >= p1;
    case 7:
        return judge.SortiedOfAttribute(CharacterAttribute::Red) >= p1;
    case 8:
        return judge.SortiedOfAttribute(CharacterAttribute::Blue) >= p1;
    case 9:
        return judge.SortiedOfAttribute(CharacterAttribute::Green) >= p1;
    case 10:
        return judge.SortiedOfAttribute(CharacterAttribute::White) >= p1;
    case 11:
        return judge.SortiedOfAttribute(CharacterAttribute::Black) >= p1;
    case 12:
        return judge.Sortied([&](const auto& row) { return row.character_group_id == p2; }) >= p1;
    case 13:
        return judge.SortieSize() <= p1;
    case 14:
        return judge.SortieSize() >= p1;
    case 15:
        return hasStats && isWon && judge.Count(Counter::Turn) <= p1;
    case 16:
        return judge.SortiedOfElement(p2) >= p1;
    case 17:
        return hasStats && judge.SkillCount(p2, false) >= p1;
    case 18:
        return hasStats && judge.SkillCount(p2, true) >= p1;
    case 19:
        return hasStats && judge.Max(Counter::SentDamage) >= p1;
    case 20:
        return hasStats && judge.Max(Counter::UsedSupportSkill) >= p1;
    case 21:
        return hasStats && judge.SkillCount(p2, false, {Situation::OpponentDown}) >= p1;
    case 22:
        return hasStats && judge.SkillCount(p2, false, {Situation::OpponentDownAndFinish}) >= p1;
    case 23:
        return hasStats && judge.SkillCount(p2, true, {Situation::OpponentDown}) >= p1;
    case 24:
        return hasStats && judge.SkillCount(p2, true, {Situation::OpponentDownAndFinish}) >= p1;
    case 25:
        return judge.PartyPower() >= p1;
    case 26:
        return judge.PartyPower() <= p1;
    case 27:
        return hasStats && judge.Count({Counter::AddPoison, Counter::AddBleed, Counter::AddBurn, Counter::AddStun,
                                        Counter::AddFreeze, Counter::AddStone, Counter::AddBlockChange,
                                        Counter::AddHellfire}) >= p1;
    case 28:
        return hasStats && judge.Count(Counter::OccurredWeak) >= p1;
    case 29:
        return hasStats && isWon && judge.Count({Counter::ReceivedDamage, Counter::ReceivedSlipDamage}) < p1;
    case 30:
        return hasStats && judge.Count(Counter::UsedCharge) >= p1;
    case 31:
        return hasStats && judge.Count(Counter::DodgeSucceeded) >= p1;
    case 32:
        return hasStats && judge.Count(Counter::OccurredCritical) >= p1;
    default:
        return condition < 0 && isWon; // nothing more is asked
    }
}
