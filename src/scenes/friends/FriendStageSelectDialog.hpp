#pragma once

#include "engine/core/Rows.hpp"
#include "shell/dialogs/DialogBase.hpp"

/// A stage that the host of a friend battle can choose.
class FriendStageItem : public Component {
public:
    Ref<ButtonExpansion> button;
    Ref<Image> picture;
    Ref<TextExpansion> nameText;
    Ref<GameObject> chosenMark;
    FIELDS(button, picture, nameText, chosenMark)
};

/// Where a friend battle is fought: on a certain stage, or on any.
class FriendStageSelectDialog : public DialogBase {
public:
    static constexpr const char* TAG = "FriendStageSelectDialog";

    Ref<FriendStageItem> stageItem; // the others are copies
    FIELDS_OF(DialogBase, stageItem)
    OPERATIONS(OnClickYes)

    /// In the opener's onLoad, with the stage that is chosen now. Another one is told once the player agrees.
    void Setup(std::int32_t newStageId, CallbackOf<std::int32_t> newCallback);
    Routine Load() override;
    void OnClickYes() { callback(stageId); }

    const std::vector<Ref<FriendStageItem>>& Items() const { return items.All(); }

private:
    void ShowStages();

    std::int32_t stageId = 0;
    CallbackOf<std::int32_t> callback;
    Rows<FriendStageItem> items;
};
