#include "hud/CommandButton.hpp"

#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "hud/GuideViewManager.hpp"
#include "hud/HudSound.hpp"
#include "hud/SkillDescriptionViewManager.hpp"

namespace {

/// By the cosmo type, or the position in the queue.
bool Reserve(CommandLauncher& launcher, CommandType command, std::int32_t argument) {
    switch (command) {
    case CommandType::Charge:
        return launcher.ReserveCommand_Charge();
    case CommandType::ChargeSkill:
        return launcher.ReserveCommand_ChargeSkill(CosmoType(argument));
    case CommandType::SupportSkill:
        return launcher.ReserveCommand_SupportSkill(argument);
    case CommandType::Change:
        return launcher.ReserveCommand_Change(argument);
    default:
        return false;
    }
}

bool IsEnabled(const CommandLauncher& launcher, CommandType command, std::int32_t argument) {
    switch (command) {
    case CommandType::Charge:
        return launcher.IsEnabledCommand_Charge();
    case CommandType::ChargeSkill:
        return launcher.IsEnabledCommand_ChargeSkill(CosmoType(argument));
    case CommandType::SupportSkill:
        return launcher.IsEnabledCommand_SupportSkill(argument);
    case CommandType::Change:
        // Who can't act can't leave the field, either: the turn would be lost.
        return launcher.IsEnabledCommand_Charge() && launcher.IsEnabledCommand_Change(argument);
    default:
        return false;
    }
}

}

void CommandButton::Awake() {
    HudButton::Awake();
    if (command != CommandType::Change) // there is nothing to explain
        button->onLongPress.Add(Bound(this, [this] { OnLongPress(); }));
    if (command == CommandType::ChargeSkill && CosmoType(argument) == CosmoType::C)
        button->onClick.Add(Bound(this, [this] { TellWhyNever(); }));
}

void CommandButton::Start() {
    if (BattleManager::IsExist())
        BattleManager::Instance()->RegisterEventListener(
            *this, EventParam::Flow | EventParam::CommandSelected | EventParam::Pause, EventPriority::Middle);
}

CommandLauncher& CommandButton::Launcher() {
    return *BattleManager::Instance()->playerTeam->command;
}

bool CommandButton::IsUsable() const {
    return IsEnabled(Launcher(), command, argument);
}

/// Whoever is told what to do hears it out first.
bool CommandButton::CanPress() const {
    const bool isTold = GuideViewManager::IsExist() && GuideViewManager::Instance()->IsTelling();
    return isOpen && !isTold && HudButton::CanPress() && IsUsable();
}

void CommandButton::Update() {
    const bool isReady = BattleManager::IsExist() && BattleManager::Instance()->isBattleStart;
    toneDown->SetEnabled(hasChosen ? !isChosen : isReady && !IsUsable());
    if (ready)
        ready->SetEnabled(isReady && CanPress());
}

void CommandButton::OnReceiveEvent(const EventParam& param) {
    if (param.type == EventParam::Pause) {
        HudButton::OnReceiveEvent(param);
    } else if (param.type == EventParam::Flow) {
        isOpen = param.flow == FlowRole::CommandPhase;
        if (param.flow == FlowRole::StandbyBegin)
            hasChosen = isChosen = false;
    } else {
        // A counter is given by the button of its skill.
        const CommandType chosen =
            param.commandType == CommandType::CounterChargeSkill ? CommandType::ChargeSkill : param.commandType;
        hasChosen = true;
        isOpen = false;
        isChosen = chosen == command && param.commandParam == argument;
    }
}

/// The time to choose may be over before the button has sprung back. What is refused can be chosen anew.
void CommandButton::OnChosen() {
    if (Reserve(Launcher(), command, argument))
        BattleManager::Instance()->BroadcastEvent(
            {.type = EventParam::CommandSelected, .commandType = command, .commandParam = argument});
}

/// Some use this skill only as helpers, which its text says.
void CommandButton::TellWhyNever() {
    if (BattleManager::IsExist() && BattleManager::Instance()->playerTeam->activeChara().charaMaster().IsWarrior())
        OnLongPress();
}

/// Also of what can't be done now, but only during the choice.
void CommandButton::OnLongPress() {
    Rise();
    if (!SkillDescriptionViewManager::IsExist() || !isOpen || isPaused)
        return;
    const TeamManager& team = *BattleManager::Instance()->playerTeam;
    SkillDescriptionViewManager& description = *SkillDescriptionViewManager::Instance();
    if (command == CommandType::SupportSkill) {
        const CharacterBase& waiting = *team.GetCharacterInQueue(argument, true);
        description.OnOpen(waiting, command, waiting.variableStatus().supportSkillCosmoType);
    } else {
        description.OnOpen(team.activeChara(), command, CosmoType(argument));
    }
}

void CommandButton::Act() {
    PlaySound(SystemSound::Hud_CommandPanel_Tap);
}
