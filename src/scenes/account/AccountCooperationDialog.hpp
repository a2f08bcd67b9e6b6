#pragma once

#include "shell/dialogs/DialogBase.hpp"

/// Offers to sign in at the outside service that carries a player's game from device to device. A game that is linked
/// there already can be unlinked.
class AccountCooperationDialog : public DialogBase {
public:
    static constexpr const char* TAG = "AccountCooperationDialog";

    Ref<ButtonExpansion> linkButton;
    Ref<TextExpansion> HVRIDButtonName;
    FIELDS_OF(DialogBase, linkButton, HVRIDButtonName)
    OPERATIONS(OnGoogle)

    using DialogBase::Setting;
    void Setting(bool isLinked);
    void OnGoogle() { Agree(); }

    /// Where the servers name such a service.
    static bool IsOffered();
    /// Links this device's game, or unlinks it.
    static Routine RegistryOpen();
    /// Brings a linked game to this device, and tells once it is there.
    static Routine RecaptureOpen(Callback succeeded);
    /// The game ended before it was known whether the account had moved here. Nothing when none was on its way.
    static Routine RecaptureAgain(Callback succeeded);

private:
    static constexpr const char* UNLINK = "-1";

    static Routine RegistryProc(Callback unlinked);
    /// Tells what proves who the player is, unless he turns back. To unlink takes no proof, only the wish.
    static Routine CommonFlow(bool isLinked, CallbackOf<std::string> code);
};
