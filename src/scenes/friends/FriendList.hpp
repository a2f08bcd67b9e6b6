#pragma once

#include "engine/ui/InputField.hpp"
#include "protocol/messages/social/FriendMessages.hpp"
#include "requests/FriendFunction.hpp"
#include "scenes/friends/FriendListItem.hpp"
#include "shell/widgets/Badge.hpp"
#include "shell/widgets/TabButtonExpansion.hpp"

/// The player's friends, those who would like to be, and the way to others by their friend codes.
class FriendList : public SceneBase {
public:
    static constexpr const char* TAG = "FriendList";
    enum class Tab { Friend, Waiting, Search };
    using People = std::vector<Zephyk::Api::UserFriendInfo>;

    Ref<TabButtonGroup> tabButton;
    std::array<Ref<Badge>, 2> newBadges; // on the tabs of friends and requests
    Ref<GameObject> listPanel, searchPanel, resultPlace;
    Ref<TextExpansion> friendNumText, noneText;
    Ref<IconScrollList> list;
    Ref<TextExpansion> userIdText, searchHintText, searchExplainText;
    Ref<InputField> searchInputField; // a code is as long as it may get
    Ref<ButtonExpansion> copyButton, searchButton;
    FIELDS_OF(SceneBase, tabButton, newBadges, listPanel, searchPanel, friendNumText, noneText, list, userIdText,
              copyButton, searchInputField, searchHintText, searchButton, searchExplainText, resultPlace)
    OPERATIONS(OnTabButtonPressed, OnInput, OnClickSearch, OnClickCopyId)

    Routine Load() override;
    void OnTabButtonPressed(int index);
    void OnInput();
    void OnClickSearch() { Act(SearchProc()); }
    void OnClickCopyId();

    /// Of the tabs that list people.
    const People& Listed(Tab tab) const { return people.at(std::size_t(tab)); }
    const FriendListItem& SearchResult() const { return *searchResult; }

private:
    using Step = Routine (*)(FriendFunction::Person person, CallbackOf<bool> tell);

    Routine Fetch(Tab tab);
    Routine UpdateTabProc();
    Routine UpdateAllProc();
    Routine SearchProc();
    void ShowPeople(bool isPositionReset);
    void ShowPerson(FriendListItem& row, const Zephyk::Api::UserFriendInfo& person);
    void ShowResult(const Zephyk::Api::UserInfo& found);
    void Take(Step step, FriendFunction::Person person);

    Tab selectTab = Tab::Friend;
    std::array<People, 2> people;
    Ref<FriendListItem> searchResult;
};
