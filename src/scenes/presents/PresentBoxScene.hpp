#pragma once

#include "data/ItemParameter.hpp"
#include "scenes/presents/PresentList.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/icons/ItemIcon.hpp"
#include "shell/widgets/Badge.hpp"
#include "shell/widgets/IconScrollList.hpp"
#include "shell/widgets/TabButtonExpansion.hpp"

/// The presents that wait for the player: those that won't wait for ever, and the others.
class PresentBoxScene : public SceneBase {
public:
    static constexpr const char* TAG = "PresentBoxScene";

    Ref<TabButtonGroup> tabGroup; // the limited ones come first
    Ref<Badge> limitedTabBadge, noLimitedTabBadge;
    Ref<IconScrollList> iconScrollList;
    Ref<GameObject> notExistObject;        // says that there are none
    Ref<GameObject> limitedHint;           // only where they are limited
    Ref<TextExpansion> notReceiveItemText; // how many wait
    Ref<ButtonExpansion> receiveAllButton, historyButton;
    FIELDS_OF(SceneBase, tabGroup, limitedTabBadge, noLimitedTabBadge, iconScrollList, notExistObject, limitedHint,
              notReceiveItemText, receiveAllButton, historyButton)
    OPERATIONS(OnTabChangeEvent, OnReceiveAllButtonPressed, OnPresentHistoryButtonPressed)

    Routine Load() override;
    void SceneUpdate() override;

    void OnTabChangeEvent(int index);
    void OnReceiveButtonPressed(std::int64_t presentBoxId);
    void OnReceiveAllButtonPressed();
    void OnPresentHistoryButtonPressed();

    const std::vector<PresentList::PresentBox>& Presents() const { return presents.Loaded(); }

private:
    using PresentBox = PresentList::PresentBox;

    std::int32_t PresentBadge() const;
    void ShowPresents(bool isPositionReset);
    Routine FetchProc();
    void Receive(std::vector<std::int64_t> ids, bool isAll);
    Routine ReceiveProc(std::vector<std::int64_t> ids, bool isAll);
    ItemParameter::Message WordsOf(const Zephyk::Api::ReceivePresentBoxResponse& reply) const;
    Routine UpdateBadges(std::int32_t received, bool isStale);

    PresentList presents;
    bool isLimited = true; // the tab
    bool isReceiving = false;
    RoutineHandle fetching;
};

/// A present in the box.
class PresentBoxItem : public IconBase {
public:
    Ref<ItemIcon> itemIcon;
    Ref<TextExpansion> titleText, messageText, limitText;
    Ref<ButtonExpansion> ReceiveButton;
    FIELDS_OF(IconBase, itemIcon, titleText, messageText, limitText, ReceiveButton)

    void Show(const PresentList::PresentBox& present, Callback receive);
};
