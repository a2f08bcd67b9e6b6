#pragma once

#include <string_view>

/// The actions that the battle itself plays, by their names in the documents. Suffixes are added to the name before
/// them.
namespace ActionNames {

// Before the first turn, and after the last one
inline constexpr const char *BOSS = "DemoBoss", *RUN_FIRST = "DemoStartRunA", *RUN_SECOND = "DemoStartRunB",
                            *RUN_SECOND_OF_TWO = "DemoStartRunB_Two", *RUN_LAST = "DemoStartRunC",
                            *RUN_ALONE = "DemoStartRunC_One", *RUN_LAST_OF_TWO = "DemoStartRunC_Two",
                            *ARRIVE = "DemoStartIn", *WIN = "DemoWin";

// Commands
inline constexpr const char *BATTLE_START = "BattleStart", *SUPPORT = "_Support", *SSA = "SSA", *SKILL = "Skill",
                            *CHARGE = "Charge", *COUNTER_READY = "CounterReady", *COUNTER_START = "CounterStart",
                            *NOTHING = "Nop";
inline constexpr const char *CHANGE_IN = "ChangeIn", *CHANGE_IN_SUPPORT = "ChangeIn_SupportSkill",
                            *CHANGE_OUT = "ChangeOut";

// What a blow does
inline constexpr const char *STRUCK = "DmgStand", *DRIVEN = "DmgDriven", *THROWN = "DmgFallDown", *DODGE = "Dodge",
                            *FALL = "DownDemo", *FALL_BY_SSA = "DmgSSAEnd", *FALL_BY_SLIP = "DownDemoDoT",
                            *CLENCH = "Clench", *CLENCH_SSA = "ClenchSSA", *CLENCH_SUPPORT = "CleanchSupport";

// The mini-game between equally fast skills
inline constexpr const char *MARROWFALL_READY = "MarrowfallReadyA", *MARROWFALL_WIN = "MarrowfallWin",
                            *MARROWFALL_LOSE = "MarrowfallLose";

// Poses of who can't act, or is hurt by a condition. Nobody waits until they are over.
inline constexpr std::string_view STATE = "State"; // with which all of them begin
inline constexpr const char *POISONED = "StatePoison", *BLEEDING = "StateBleed", *BURNING = "StateBurned",
                            *STUNNED = "StateStun", *FROZEN = "StateFreeze", *PETRIFIED = "StateStone",
                            *IN_HELLFIRE = "StateHellfire";

}
