#pragma once

#include "shell/dialogs/DialogBase.hpp"

/// Offers to sign in at the outside service that carries a player's game from device to device. A game that is linked
/// there already can be unlinked.
class AccountCooperationDialog : public DialogBase {
public:
    static constexpr const char* TAG = "AccountCooperationDialog";
    enum class TakeoverResult { None, Succeeded, Canceled, Failed };

    Ref<ButtonExpansion> linkButton;
    Ref<TextExpansion> HVRIDButtonName;
    FIELDS_OF(DialogBase, linkButton, HVRIDButtonName)
    OPERATIONS(OnGoogle)

    using DialogBase::Setting;
    void Setting(bool isLinked);
    void OnGoogle() { isChosen = true; }
    bool IsYes() const override { return isChosen; }

    /// Links this device's game, or unlinks it.
    static Routine RegistryOpen();
    /// Brings a linked game to this device. The result stays as it is when the player turns back.
    static Routine RecaptureOpen(std::shared_ptr<TakeoverResult> result);

private:
    static constexpr const char* UNLINK = "-1";

    static Routine RegistryProc(std::shared_ptr<bool> isUnlinked);
    /// What proves who the player is; empty when he turned back. To unlink takes no proof, only the wish.
    static Routine CommonFlow(bool isLinked, std::shared_ptr<std::string> code);

    bool isChosen = false;
};
