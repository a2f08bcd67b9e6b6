#pragma once

#include "data/records/ListRecords.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/widgets/TabButtonExpansion.hpp"

/// Asks what a list of characters shall show. A button that is lit lets its kind in.
class CharacterSearchPopup : public DialogBase {
public:
    static constexpr const char* TAG = "CharacterSearchPopup";
    using Param = Saved::CharacterSearchParam;
    using Button = Ref<TabButtonExpansion>;

    struct Acquisition {
        Button acquiredCharaButton, unacquiredCharaButton;
        FIELDS(acquiredCharaButton, unacquiredCharaButton)
    };
    struct BattleStyle {
        Button Attack, Defense, Technique, Balance;
        FIELDS(Attack, Defense, Technique, Balance)
    };
    struct Attribute {
        Button Red, RedP, Blu, BluP, Grn, GrnP, Lgt, LgtP, Drk, DrkP;
        FIELDS(Red, RedP, Blu, BluP, Grn, GrnP, Lgt, LgtP, Drk, DrkP)
    };

    Ref<GameObject> acquisitionParent;
    Acquisition acquisition;
    BattleStyle battleStyle;
    Attribute attribute;
    FIELDS_OF(DialogBase, acquisitionParent, acquisition, battleStyle, attribute)
    OPERATIONS(OnOk)

    /// The answer stands there once the player has agreed. Lists of the player's own characters have no choice of whom
    /// he has met.
    void Setup(std::shared_ptr<Param> result, bool showAcquisition);
    void OnOk();

private:
    void SetupButton(const Button& button, bool& exclusion);

    Param param; // as it is on the screen
    std::shared_ptr<Param> result;
};
