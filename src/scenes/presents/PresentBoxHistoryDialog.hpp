#pragma once

#include "scenes/presents/PresentList.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/icons/ItemIcon.hpp"
#include "shell/widgets/IconScrollList.hpp"

/// The presents that the player has received.
class PresentBoxHistoryDialog : public DialogBase {
public:
    static constexpr const char* TAG = "PresentBoxHistoryDialog";

    Ref<IconScrollList> iconScrollList;
    Ref<GameObject> notExistObject; // says that there are none
    FIELDS_OF(DialogBase, iconScrollList, notExistObject)

    Routine Load() override;
    void SceneUpdate() override;

    const std::vector<PresentList::PresentBox>& Presents() const { return presents.Loaded(); }

private:
    Routine FetchProc();

    PresentList presents;
    RoutineHandle fetching;
};

/// One of them.
class PresentHistoryItem : public IconBase {
public:
    Ref<ItemIcon> itemIcon;
    Ref<TextExpansion> titleText, messageText, limitText;
    FIELDS_OF(IconBase, itemIcon, titleText, messageText, limitText)

    void Show(const PresentList::PresentBox& present);
};
