#include "battle/hud/CommandButton.hpp"

#include "battle/BattleManager.hpp"
#include "battle/hud/HudSound.hpp"
#include "battle/hud/SkillDescriptionViewManager.hpp"
#include "battle/team/TeamManager.hpp"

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
        return launcher.IsEnabledCommand_Change(argument);
    default:
        return false;
    }
}

}

void CommandButton::MadeUp() {
    GameObject& object = GetGameObject();
    if (!button)
        button = &object.Add<BattleButtonExpansion>();
    if (animator)
        return;
    Animator& states = object.Add<Animator>();
    states.controllerName = "HudButton";
    animator = &object.Add<AnimationContller>();
    animator->animator = &states;
}

void CommandButton::Awake() {
    button->onPress.Add(Bound(this, [this] { OnPress(); }));
    button->onClick.Add(Bound(this, [this] { OnClick(); }));
    button->onLongPress.Add(Bound(this, [this] { OnLongPress(); }));
    button->onLeave.Add(Bound(this, [this] { ShowState("B_Hud_Button_Leave"); }));
}

void CommandButton::Start() {
    if (BattleManager::IsExist())
        BattleManager::Instance()->RegisterEventListener(
            *this, EventParam::Flow | EventParam::CommandSelected | EventParam::Pause, EventPriority::Middle);
}

CommandLauncher& CommandButton::Launcher() {
    return *BattleManager::Instance()->playerTeam->command;
}

bool CommandButton::CanChoose() const {
    return isOpen && !isPaused && IsEnabled(Launcher(), command, argument);
}

void CommandButton::Update() {
    const bool isReady = BattleManager::IsExist() && BattleManager::Instance()->isBattleStart;
    toneDown->SetEnabled(hasChosen ? !isChosen : isReady && !IsEnabled(Launcher(), command, argument));
}

void CommandButton::OnReceiveEvent(const EventParam& param) {
    if (param.type == EventParam::Pause) {
        isPaused = param.afterPauseFlag & PauseHud;
        animator->SetSpeed(isPaused ? 0 : 1);
    } else if (param.type == EventParam::Flow) {
        isOpen = param.flow == FlowRole::CommandPhase;
        if (param.flow == FlowRole::StandbyBegin)
            hasChosen = isChosen = false;
    } else {
        // A counter is given by the button of its skill. No command at all means that the last one didn't hold.
        const CommandType chosen =
            param.commandType == CommandType::CounterChargeSkill ? CommandType::ChargeSkill : param.commandType;
        hasChosen = chosen != CommandType::None;
        isOpen = !hasChosen;
        isChosen = chosen == command && param.commandParam == argument;
    }
}

void CommandButton::ShowState(const char* state) {
    if (CanChoose())
        animator->Play(state);
}

void CommandButton::OnPress() {
    ShowState("B_Hud_Button_Press");
    BattleManager::Instance()->BroadcastEvent({EventParam::PushButton});
}

void CommandButton::OnClick() {
    if (!CanChoose())
        return;
    BattleManager::Instance()->BroadcastEvent(
        {.type = EventParam::CommandSelected, .commandType = command, .commandParam = argument});
    StartCoroutine(Choose());
}

/// Also of what can't be done now.
void CommandButton::OnLongPress() {
    if (!SkillDescriptionViewManager::IsExist() || !BattleManager::Instance()->isBattleStart || isPaused)
        return;
    const TeamManager& team = *BattleManager::Instance()->playerTeam;
    SkillDescriptionViewManager& description = *SkillDescriptionViewManager::Instance();
    if (command == CommandType::SupportSkill) {
        const CharacterBase& waiting = *team.GetCharacterInQueue(argument, true);
        description.OnOpen(waiting, command, waiting.variableStatus().supportSkillCosmoType);
    } else if (command != CommandType::Change) {
        description.OnOpen(team.activeChara(), command, CosmoType(argument));
    }
}

Routine CommandButton::Choose() {
    animator->Play("B_Hud_Button_Click");
    while (animator->AnimatorIsPlaying())
        co_yield NextFrame;
    PlaySound(HudSound::CommandPanelTap);
    BattleManager& battle = *BattleManager::Instance();
    if (!Reserve(Launcher(), command, argument) && battle.currentFlowRole() == FlowRole::CommandPhase)
        battle.BroadcastEvent({.type = EventParam::CommandSelected});
}
