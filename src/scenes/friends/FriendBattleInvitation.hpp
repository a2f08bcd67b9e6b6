#pragma once

#include "protocol/messages/social/FriendMessages.hpp"
#include "requests/FriendInvitations.hpp"
#include "scenes/friends/FriendListItem.hpp"
#include "shell/dialogs/DialogBase.hpp"

#include <set>

/// A friend who can be invited to a battle, or who has invited the player.
class FriendInviteListItem : public FriendListItem {
public:
    Ref<GameObject> selectedMark;
    FIELDS_OF(FriendListItem, selectedMark)

    void SetSelected(bool isSelected);
};

/// The host of a friend battle chooses whom he invites. Opened from the menu it has the invitations that have come, and
/// leads to the room of whoever is accepted.
class FriendBattleInvitation : public DialogBase {
public:
    static constexpr const char* TAG = "FriendBattleInvitation";
    static constexpr std::size_t INVITE_MAX = 10;
    enum class Mode { Invite, Invited };
    using Invite = CallbackOf<const std::vector<std::int64_t>&>;

    Ref<TextExpansion> descriptionText, noneText;
    Ref<IconScrollList> list;
    Ref<ButtonExpansion> noButton, yesButton, centerButton;
    FIELDS_OF(DialogBase, descriptionText, noneText, list, noButton, yesButton, centerButton)
    OPERATIONS(OnClickYes)

    /// In the opener's onLoad: hears whom the player invites.
    void Setup(Invite newInvite);
    Routine Load() override;
    void OnClickYes();

private:
    using Person = Zephyk::Api::UserFriendInfo;

    void ShowWhetherEmpty(bool isEmpty);
    void ShowFriends();
    void ShowInvitations();
    void Select(std::int64_t uid);
    void Accept(std::int64_t uid);

    Mode mode = Mode::Invited;
    Invite invite;
    std::vector<Person> friends;
    bool isListNew = false; // the server has just told who they are
    std::set<std::int64_t> selected;
};
