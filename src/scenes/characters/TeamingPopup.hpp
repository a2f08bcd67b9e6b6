#pragma once

#include "shell/dialogs/DialogBase.hpp"
#include "shell/widgets/TabButtonExpansion.hpp"

/// What a party that fills itself looks for: power, or characters of one attribute.
enum class TeamingType { Power, Red, Blue, Green, White, Black };

/// Asks for it.
class TeamingPopup : public DialogBase {
public:
    static constexpr const char* TAG = "TeamingPopup";

    std::array<Ref<CheckButtonExpansion>, 6> ButtonArray; // by TeamingType
    Ref<ButtonExpansion> CancelButton;
    FIELDS_OF(DialogBase, ButtonArray, CancelButton)
    OPERATIONS(OnSuccess)

    /// Waits for the answer. `onSucceeded` gets it, if there is one; in the tutorial there is only power.
    static Routine OpenTeamingPopup(CallbackOf<TeamingType> onSucceeded, bool tutorialFlg);

    void BeforeLoad(Callback loadEvent) override;
    void OnSuccess() { Agree(); }

private:
    void Choose(TeamingType type);

    std::shared_ptr<TeamingType> selected;
    bool tutorialFlg = false;
};
