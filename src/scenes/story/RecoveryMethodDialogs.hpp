#pragma once

#include "data/master/ItemGroup.hpp"
#include "shell/dialogs/DialogBase.hpp"

/// Offers the ways to recover stamina: from the box, by an item, for stones.
class RecoveryMethodSelectDialog : public DialogBase {
public:
    static constexpr const char* TAG = "RecoveryMethodSelectDialog";
    using Choice = CallbackOf<std::int32_t>;

    /// Each way with what it was chosen for: what the box holds, the item's id, the price.
    void Setup(Choice box, Choice item, Choice stone);

private:
    Choice boxCallback, itemCallback, stoneCallback;
};

/// Asks how many of an item are to be used.
class RecoveryMethodCountDialog : public DialogBase {
public:
    static constexpr const char* TAG = "RecoveryMethodCountDialog";

    void Setup(std::int32_t itemId, CallbackOf<std::int32_t> chosen);
};
