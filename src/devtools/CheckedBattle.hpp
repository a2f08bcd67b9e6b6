#pragma once

#include "data/master/ItemGroup.hpp"
#include "rules/battle/BattleSetting.hpp"

#include <algorithm>

// What developers set up by hand for a battle. It is stored under the names that it has here.

namespace BattleCheck {

/// A piece of equipment that nobody needs to own.
struct DebugEquipSetting {
    enum class Quality { Min, Average, Max };
    static constexpr std::int32_t MasterID_NoEquip = -1;
    static constexpr std::size_t MaxAbilityCount = 3;

    std::int32_t MasterID = MasterID_NoEquip;
    // In the table of each slot. For the second and the third 0 means that it isn't open, and the table begins at 1.
    std::array<std::int32_t, MaxAbilityCount> abilityIndexesInTable{};
    std::array<Quality, MaxAbilityCount> abilityQualities{};
    FIELDS(MasterID, abilityIndexesInTable, abilityQualities)

    std::shared_ptr<const item_equipment> MasterData() const { return item_equipment::GetData(MasterID); }
    /// Of an ability slot; nothing without equipment.
    std::shared_ptr<const equipment_ability_table> AbilityTable(std::size_t slot) const;
    /// As chosen, or 0 when the table has lost that entry.
    std::int32_t AbilityIndex(std::size_t slot) const;
    SEquipmentInfo ToApplicationEquipData() const;

private:
    SEquipmentAbilityInfo AbilityAt(std::size_t slot) const;
};

/// What the three fighters of each side wear: six slots for each, one for each part.
struct EquipSettings {
    static constexpr std::size_t MaxEquip = 18, EquipPerCharacter = 6;
    using Slots = std::vector<DebugEquipSetting>;

    Slots playerEquips = Slots(MaxEquip), enemyEquips = Slots(MaxEquip);
    FIELDS(playerEquips, enemyEquips)

    bool IsWhole() const { return playerEquips.size() == MaxEquip && enemyEquips.size() == MaxEquip; }
};

/// A character with whatever it has been given, or one of a story as that has it.
struct DebugCharacter {
    struct Board {
        std::int32_t boardId = 0;
        std::uint64_t releaseFlags = 0;
        FIELDS(boardId, releaseFlags)
    };

    std::int32_t _id = -1, _level = 1, _rank = 0, _storyCharacterId = -1;
    std::vector<Board> boostSkills;
    std::int32_t _miasmaType = -1;
    SkillLevels _chargeLevel = EMPTY_SKILL_LV, _passiveLevel{1, 0, 0};
    std::int32_t _teamSkillLevel = 1;
    CosmoType _support_skill = CosmoType::A;
    FIELDS(_id, _level, _rank, _storyCharacterId, boostSkills, _miasmaType, _chargeLevel, _passiveLevel,
           _teamSkillLevel, _support_skill)

    /// Whom players can meet.
    static std::vector<DebugCharacter> All();
    /// The tables still have it.
    bool IsKnown() const;
    /// "chr_0001_aki:L20:R3"; throws when it isn't known.
    std::string Description() const;
    CharacterMasterProxy ToProxy() const;
};

struct CheckedTeam {
    std::vector<DebugCharacter> battleCharacters, backupCharacters;
    std::string aiDataAssetName;
    std::int32_t aiDataMarrowfallMin = 50, aiDataMarrowfallMax = 1000, aiDataTimeRateToThink = 15;
    FIELDS(battleCharacters, backupCharacters, aiDataAssetName, aiDataMarrowfallMin, aiDataMarrowfallMax,
           aiDataTimeRateToThink)

    /// The tables still have one of its fighters.
    bool CanFight() const { return std::ranges::any_of(battleCharacters, &DebugCharacter::IsKnown); }
    static CheckedTeam OfParty(const story_party& party);
    /// The first three fight, the next three help from outside.
    void Take(const std::vector<DebugCharacter>& chosen);
    TeamInfo ToTeamInfo(const EquipSettings::Slots& equips, std::int32_t randomSeed) const;
    /// A line for each of the characters that the tables still have.
    static std::string Describe(const std::vector<DebugCharacter>& characters);
};

/// The part of a battle that is remembered.
struct CheckedBattle {
    struct Stage {
        std::int32_t id = 0;
        FIELDS(id)
    };
    struct Spec {
        BattleSetting::Mode mode = BattleSetting::Mode::Story;
        std::int32_t modeParam = 0, storyId = -1;
        std::int32_t lastTurn = 0, timeLimit = 0; // as in BattleSetting
        bool hasIntroAction = false, hasIntroBoss = false, isNetwork = false;
        FIELDS(mode, modeParam, storyId, lastTurn, timeLimit, hasIntroAction, hasIntroBoss, isNetwork)
    };

    static constexpr const char* KEY = "BattleChecker.BattleSetting"; // of what was chosen last

    CheckedTeam playerTeam, enemyTeam;
    Stage stage;
    Spec spec;
    FIELDS(playerTeam, enemyTeam, stage, spec)

    /// For whoever comes for the first time: a battle that can begin at once.
    static CheckedBattle AnyTwoTeams();
    /// Its asset, and what players call it.
    static std::string DescribeStage(const stage_master& stage);
    /// The sides of a battle of the story. That of the player stays when the story has none for him.
    void TakeTeams(const story_master& battle);
};

/// How developers find a battle of the story: where it stands, and its name.
struct StoryBattleTitle {
    std::string title, subtitle;

    static StoryBattleTitle Of(const story_master& battle);
};

}
