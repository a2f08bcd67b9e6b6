#pragma once

#include "shell/dialogs/DialogBase.hpp"
#include "shell/widgets/ScrollRectChecker.hpp"
#include "shell/widgets/TabButtonExpansion.hpp"

/// Asks what a list shall leave out. Each group of buttons is a byte, in which a button that is off has its bit set;
/// what the bits mean is up to the list.
class FilterPopup : public DialogBase {
public:
    struct ButtonGroup {
        std::vector<Ref<TabButtonExpansion>> Buttons; // eight at most
        FIELDS(Buttons)

        std::uint8_t flags = 0;
    };

    std::vector<ButtonGroup> ButtonField;
    FIELDS_OF(DialogBase, ButtonField)
    OPERATIONS(OnChange)

    /// One byte for each group. Groups without one start with all on.
    void LoadFlag(std::vector<std::uint8_t> flags) { loadFlags = std::move(flags); }
    void SetSaveFunc(CallbackOf<std::vector<std::uint8_t>> function) { saveFunc = std::move(function); }
    void BeforeLoad(Callback loadEvent) override;
    void OnChange();

private:
    void Flip(std::size_t group, std::size_t button);
    void Show(std::size_t group, std::size_t button);

    std::vector<std::uint8_t> loadFlags;
    CallbackOf<std::vector<std::uint8_t>> saveFunc;
};
