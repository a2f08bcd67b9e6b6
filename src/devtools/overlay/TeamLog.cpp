/*
 * Writes one side of a running battle as text, in two separate reports. TeamManagerToLog prints
 * what Calculator makes of the team's status for each fighter, and then the backup characters.
 * TeamManagerToBuffLog runs each fighter through a fixed table of lines, and StatusToLine sets the
 * base value from the master data beside the values of the conditions. Those come from the
 * BattleManager instance, so the second report needs one to exist.
 */
#include "devtools/overlay/TeamLog.hpp"

#include "battle/BattleManager.hpp"
#include "battle/rules/Calculator.hpp"
#include "battle/team/TeamManager.hpp"
#include "engine/format/Format.hpp"

using Calculator::Status;

namespace {

// Warriors go by the name of the character, all others by the name of their card.
std::string NameOf(const CharacterMasterProxy& character) {
    return character.IsWarrior() ? character.character_name() : character.card_name();
}

/// The format's first value is what the character is worth by itself; those of the conditions follow.
std::string StatusToLine(const std::string& format, const CharacterBase& chara, float base,
                         const std::vector<Btl::Condition>& conditions) {
    // The base takes place {0} even where the format leaves it out, so that the conditions begin
    // at {1} in every line of the table.
    std::vector<FormatValue> values{base};
    for (const Btl::Condition kind : conditions)
        values.emplace_back(BattleManager::Instance()->conditionManager->GetValue(chara.teamManager->isLocalTeam,
                                                                                  chara.charaIndex, kind));
    return Format(format, values) + "\n";
}

}

std::string TeamManagerToLog(const TeamManager& team) {
    using enum AttackParameterType;
    std::string text = team.isLocalTeam ? " -- PLAYER --\n" : " -- ENEMY --\n";
    for (const Ref<CharacterBase>& chara : team.charaList) {
        const VariableCharacterStatus& status = chara->variableStatus();
        const int index = chara->charaIndex;
        // Picks attack or defence by the flag and the kind by the type. The cast drops any
        // fraction instead of rounding it.
        const auto strength = [&](bool isAttack, AttackParameterType type) {
            return std::int64_t(Status::AttackOrDefense(*team.status, index, isAttack, type));
        };
        const CharacterMasterProxy& master = chara->charaMaster();
        // Positions count from 0 in the team but from 1 in the text, so index 0 is printed as
        // Chara 1.
        text += Format("[ Chara {0} / ID: {1,5} ] ( {2} )\n", {index + 1, master.character_id(), NameOf(master)});
        text += Format(" Lv.  : {0,3}  Rank : {1,3}  Attr : {2}\n", {status.level, master.rank(), status.attribute});
        text += Format("  HP /Max : {0,7} / {1,7}\n", {status.Health(), Status::MaxHealth(*team.status, index)});
        text +=
            Format("  Phy Atk : {0,7}  Frc Atk : {1,7}\n", {strength(true, StrikeAttack), strength(true, ForceAttack)});
        text += Format("  Phy Def : {0,7}  Frc Def : {1,7}\n",
                       {strength(false, StrikeAttack), strength(false, ForceAttack)});
        text += Format("  Luck    : {0,7}  Dodge   : {1,7:0.00}\n",
                       {Status::Luck(*team.status, index), Status::DodgeRate(*team.status, index)});
    }
    // Backups get a count of their own from 1, and only their ID and name are printed.
    std::int64_t number = 0;
    for (const CharacterMasterProxy& helper : team.teamInfo.backupCharacters)
        text += Format("[ Backup {0} ][ ID : {1,5} ] ( {2} )\n", {++number, helper.character_id(), NameOf(helper)});
    return text;
}

std::string TeamManagerToBuffLog(const TeamManager& team) {
    using enum Btl::Condition;
    // A row of the table: the format, the member of the master's parameters to read as the base,
    // and the conditions in the order of the format's places.
    struct Line {
        const char* format;
        SCharacterParameter::Status base; // nothing where attack or defence of both kinds are meant
        std::vector<Btl::Condition> conditions;
    };
    // Built once, on the first call, and shared by both sides, since it holds nothing of a team.
    // In each pair the rate comes first, because {1} is followed by a percent sign and {2} is the
    // flat amount; swapped, a flat bonus would read as a percentage. The formats have sections for
    // values above, below and at zero: a rate of 5 gives +05.00, -5 gives -05.00, and the empty
    // third section leaves a rate of zero blank.
    static const std::vector<Line> LINES{
        {"Health  {0,7} {1:+00.00;-00.00;}% {2,7:+0;-0}", &SCharacterParameter::health, {MaxHealthRate, MaxHealth}},
        {"Co  Atk         {1:+00.00;-00.00;}% {2,7:+0;-0}", nullptr, {AttackRate, Attack}},
        {"Phy Atk {0,7} {1:+00.00;-00.00;}% {2,7:+0;-0}",
         &SCharacterParameter::strike_atk,
         {PhysicalAttackRate, PhysicalAttack}},
        {"Frc Atk {0,7} {1:+00.00;-00.00;}% {2,7:+0;-0}",
         &SCharacterParameter::shot_atk,
         {ForceAttackRate, ForceAttack}},
        {"Co  Def         {1:+00.00;-00.00;}% {2,7:+0;-0}", nullptr, {DefenseRate, Defense}},
        {"Phy Def {0,7} {1:+00.00;-00.00;}% {2,7:+0;-0}",
         &SCharacterParameter::strike_def,
         {PhysicalDefenseRate, PhysicalDefense}},
        {"Frc Def {0,7} {1:+00.00;-00.00;}% {2,7:+0;-0}",
         &SCharacterParameter::shot_def,
         {ForceDefenseRate, ForceDefense}},
        {"Luck    {0,7} {1:+00.00;-00.00;}% {2,7:+0;-0}", &SCharacterParameter::luck, {LuckRate, Luck}},
        {"Dodge   {0,7:0.00} {1:+00.00;-00.00;}%", &SCharacterParameter::dodge, {Dodge}}};
    std::string text = team.isLocalTeam ? " -- PLAYER Buffs --\n" : " -- ENEMY Buffs --\n";
    for (const Ref<CharacterBase>& chara : team.charaList) {
        const CharacterMasterProxy& master = chara->charaMaster();
        text += Format("[ Chara {0}  ID: {1,5} ]\n", {chara->charaIndex + 1, master.character_id()});
        // The base is the plain parameter of the master data, while TeamManagerToLog prints
        // calculated values, so the two reports can differ for the same fighter. A line without a
        // base passes 0, which is not printed because its format has no {0}.
        for (const Line& line : LINES)
            text += StatusToLine(line.format, *chara, line.base ? float(master.unit_parameter().*line.base) : 0,
                                 line.conditions);
    }
    return text;
}
