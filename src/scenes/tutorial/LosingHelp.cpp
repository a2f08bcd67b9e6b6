#include "scenes/tutorial/LosingHelp.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "engine/text/ParseNumber.hpp"
#include "requests/OnlineFunction.hpp"
#include "rules/battle/FoughtBattle.hpp"
#include "scenes/tutorial/TutorialResultLoseDialog.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/framework/WayBack.hpp"

namespace {

using Status = TutorialResultLoseStatus;
using Members = std::vector<CharacterMasterProxy>;

constexpr std::array ALL{Status::lose_tutorial_001, Status::lose_tutorial_002, Status::lose_tutorial_003,
                         Status::lose_tutorial_004, Status::lose_tutorial_005, Status::lose_tutorial_006};

std::string KeyOf(Status status) {
    return Format("lose_tutorial_{0:D3}", {int(status)});
}

bool IsUntrained(const CharacterMasterProxy& character) {
    const SCharacterParameter& skills = character.unit_parameter();
    return std::ranges::all_of(skills.chargeLevel, [](std::int32_t level) { return level == 1; }) &&
           std::ranges::all_of(skills.passiveLevel, [](std::int32_t level) { return level <= 1; }) &&
           character.team_skill_level() == 1;
}

bool HasOutgrownItsBoard(const CharacterMasterProxy& character) {
    const auto unit = Player().unit.GetUnit(character.character_id());
    return unit && !unit->boost.empty() && unit->UnitMaxBoradId() == 1 &&
           character.level() == character.unit_parameter().level_max;
}

/// They wear something, but none of it has a second ability.
bool CheckUnstrengthened(const Members& members) {
    bool isWorn = false;
    for (const CharacterMasterProxy& member : members)
        for (const SEquipmentInfo& piece : member.equipments()) {
            if (piece.ability2.abilityId != -1)
                return false;
            isWorn = true;
        }
    return isWorn;
}

std::vector<Status> ReasonsOf(const FoughtBattle& battle) {
    constexpr std::int32_t MUCH_STRONGER = 10, OFTEN = 5;
    const TeamInfo& team = battle.setting.playerTeam;
    const Members& enemies = battle.setting.enemyTeam.battleCharacters;
    if (team.battleCharacters.empty())
        return {};
    const CharacterMasterProxy& first = team.battleCharacters.front();
    const bool isOnline = battle.setting.spec.mode == BattleSetting::Mode::Online;
    const std::int32_t enemyLevel = enemies.empty() ? 0 : (isOnline ? enemies.front() : enemies.back()).level();
    const bool hasEquipment = !Player().item.equipItems.empty();
    const std::map<Status, bool> rules{
        {Status::lose_tutorial_001, enemyLevel - first.level() >= MUCH_STRONGER},
        {Status::lose_tutorial_002, IsUntrained(first)},
        {Status::lose_tutorial_003, HasOutgrownItsBoard(first)},
        {Status::lose_tutorial_004, battle.player && battle.player->GetCount(Stats::Counter::OccurredResist) >= OFTEN},
        {Status::lose_tutorial_005, hasEquipment && first.equipments().empty()},
        {Status::lose_tutorial_006, hasEquipment && CheckUnstrengthened(team.battleCharacters) &&
                                        (team.backupCharacters.empty() || CheckUnstrengthened(team.backupCharacters))}};
    std::vector<Status> reasons;
    for (const auto& [status, isTrue] : rules)
        if (isTrue)
            reasons.push_back(status);
    return reasons;
}

Routine Store(Status status, std::int32_t count) {
    Player().resultLoseData.counters[KeyOf(status)] = count;
    Answer stored;
    OnlineFunction::SetValueServer(KeyOf(status), std::to_string(count), stored.Hand());
    co_yield stored;
}

Routine CountProc(std::vector<Status> reasons) {
    std::vector<std::string> keys;
    std::ranges::transform(ALL, std::back_inserter(keys), KeyOf);
    Answer received;
    OnlineFunction::GetValuesServer(keys,
                                    Free([done = received.Hand()](const std::map<std::string, std::string>& values) {
                                        for (const auto& [key, value] : values)
                                            if (const auto count = TryParseNumber<std::int32_t>(value))
                                                Player().resultLoseData.counters[key] = *count;
                                        done();
                                    }));
    co_yield received;
    for (const Status reason : reasons)
        co_yield Store(reason, Player().resultLoseData.counters[KeyOf(reason)] + 1);
}

}

Routine LosingHelp::ReasonForLosing(const FoughtBattle& battle) {
    return CountProc(ReasonsOf(battle));
}

Status LosingHelp::GetTutorialResultLoseStatus() {
    constexpr std::int32_t LOSE_TUTORIAL_COUNT = 6;
    const auto due = std::ranges::find_if(
        ALL, [](Status status) { return Player().resultLoseData.counters[KeyOf(status)] >= LOSE_TUTORIAL_COUNT; });
    return due == ALL.end() ? Status::None : *due;
}

Routine LosingHelp::Reset(Status status) {
    return Store(status, 0);
}

Routine LosingHelp::Show(Callback followed) {
    const Status status = GetTutorialResultLoseStatus();
    if (status == Status::None)
        co_return;
    const Question advice =
        Question::In<TutorialResultLoseDialog>([status](TutorialResultLoseDialog& dialog) { dialog.Setup(status); });
    co_yield advice;
    if (!advice.IsYes())
        co_return;
    co_yield GoTo(TutorialResultLoseDialog::WayOut(status).sceneTag);
    WayBack::Instance()->BeginHere(); // whoever sent him to this battle doesn't get him back
    followed();
}
