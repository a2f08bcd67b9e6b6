#pragma once

#include "battle/EventDispatcher.hpp"
#include "battle/sequence/ReservedInfo.hpp"
#include "data/CosmoType.hpp"
#include "engine/core/Component.hpp"

class TeamStatus;

/// Takes the commands of a side, from whoever plays it. Each operation is refused when the side can't do that now; the
/// last one that isn't holds until the sequencer takes it.
class CommandLauncher : public Component, public IEventListener {
public:
    FIELDS()

    void Start() override;
    void OnReceiveEvent(const EventParam& param) override;

    void ReserveCommand(const ReservedInfo& command) { currentCommand = command; }
    void ReserveCommand_Through(CommandThroughCause cause) { ReserveCommand(ReservedInfo::Through(cause)); }
    bool ReserveCommand_Charge();
    bool ReserveCommand_ChargeSkill(CosmoType type);
    // By the position in the queue: 1 or 2
    bool ReserveCommand_SupportSkill(int position);
    bool ReserveCommand_Change(int position);
    void CancelReservation();

    bool IsEnabledCommand_Charge() const;
    bool IsEnabledCommand_ChargeSkill(CosmoType type) const;
    bool IsEnabledCommand_SupportSkill(int position) const;
    bool IsEnabledCommand_Change(int position) const;

    const ReservedInfo& CurrentCommand() const { return currentCommand; }
    bool HasReservedCommand() const { return currentCommand.IsValid(); }
    /// Tells which button the command belongs to.
    std::int32_t GetHudCanBeIdentified() const;

    Ref<TeamStatus> status;

private:
    ReservedInfo currentCommand;
};
