#pragma once

#include "data/player/Party.hpp"
#include "scenes/characters/NvCharacterPartyIcon.hpp"
#include "shell/widgets/DotPagenation.hpp"
#include "shell/widgets/FixedScrollRect.hpp"
#include "shell/widgets/TabButtonExpansion.hpp"

/// The player's parties, one on each page. The one that is shown is in use.
class NvCharacterParty : public Component {
public:
    Ref<FixedScrollRect> Fixed;
    Ref<IconScrollList> List; // of party nodes
    Maybe<TabButtonGroup> Tab;
    Maybe<DotPagenation> Dots;
    FIELDS(Fixed, List, Tab, Dots)
    OPERATIONS(OnTabChange, OnLeftArrwo, OnRightArrow)

    // For the screen that edits parties. The first three get the slot; the last one is asked before a page is left:
    // only true allows it.
    CallbackOf<int> Click, LongClick, SkillEvent;
    Callback PageChangeEvent;
    std::function<Routine(CallbackOf<bool>)> MoveTabEvent;
    int skillSlot = -1; // of the shown party: whose skills that screen tells of

    void MadeUp();
    /// Before a lesson, only the party that it brings is shown.
    void Setting(std::int32_t storyMasterId = -1);
    void UpdateList() { List->ItemSetup(false); }
    /// The player has chosen the party that is shown, and can't turn to another.
    void Keep();

    void OnTabChange(int index) { Move(index); }
    void OnLeftArrwo() { Move(List->Page() - 1); }
    void OnRightArrow() { Move(List->Page() + 1); }

    bool IsLesson() const { return isLesson; }
    std::int32_t StoryMasterId() const { return mStoryMasterId; }

private:
    void Move(int page);
    Routine MoveProc(int page);
    void ShowPage(int page);
    void NotePage();

    std::int32_t mStoryMasterId = -1;
    bool isLesson = false, isKept = false;
    RoutineHandle moving;
    int target = -1; // of a move over several pages; those on the way don't count
};

/// A party: its name, what it is worth, and its members.
class NvCharacterPartyNodeBase : public IconBase {
public:
    using PartyInfo = Mirror::Party::PartyInfo;

    Ref<TextExpansion> PartyName, TotalPower;
    std::array<Ref<TextExpansion>, 3> CosmoArray; // by CosmoType
    std::array<Ref<NvCharacterPartyIcon>, 6> IconArray;
    FIELDS_OF(IconBase, PartyName, TotalPower, CosmoArray, IconArray)

    void UpdateItem(int index) override;
    /// What a party brings of each kind, beside what everybody gets: in a lesson that is more.
    static void ShowCosmos(const std::array<Ref<TextExpansion>, 3>& texts, const Mirror::Party::CosmoCount& counts,
                           bool isLesson = false);

protected:
    virtual PartyInfo GetPartyInfo() const;
    /// The party of a lesson. Nothing of it can be tapped.
    void UpdateViewTutorial(std::int32_t storyMasterId);
    /// Shows who is there.
    void OpenMember(int slot);
    /// The name is changed at once, whatever else the player has changed.
    Routine PartyNameInputProc();
    virtual void Click([[maybe_unused]] int slot) {}
    virtual void LongClick([[maybe_unused]] int slot) {}
    int Index() const { return index; }

private:
    int index = 0;
};

/// Before a battle: members are explained, and the party can be changed.
class NvStoryDetailPartyNode : public NvCharacterPartyNodeBase {
public:
    static constexpr const char* EDIT_TAG = "CharacterSelect";

    Ref<ButtonExpansion> changeButton;
    FIELDS_OF(NvCharacterPartyNodeBase, changeButton)
    OPERATIONS(OnCharacterSelectScene)

    void UpdateItem(int index) override;
    void OnCharacterSelectScene();

protected:
    void Click(int slot) override { OpenMember(slot); }
    void LongClick(int slot) override { OpenMember(slot); }
};

/// In the menu of characters: parties are named there.
class NvCharacterTopPartyNode : public NvCharacterPartyNodeBase {
public:
    FIELDS_OF(NvCharacterPartyNodeBase)
    OPERATIONS(OnPatyName)

    void OnPatyName() { StartCoroutine(PartyNameInputProc()); }

protected:
    void Click(int slot) override { OpenMember(slot); }
    void LongClick(int slot) override { OpenMember(slot); }
};

/// Before a battle against a friend: parties are only looked at.
class NvFriendBattleLobbyPartyNode : public NvCharacterPartyNodeBase {
public:
    FIELDS_OF(NvCharacterPartyNodeBase)
};

/// Where parties are edited: the active one is shown as it is being changed.
class NvCharacterSelectPartyNode : public NvCharacterPartyNodeBase {
public:
    FIELDS_OF(NvCharacterPartyNodeBase)
    OPERATIONS(OnTeamDetail, OnPatyName)

    void OnTeamDetail();
    void OnPatyName() { StartCoroutine(PartyNameInputProc()); }

protected:
    PartyInfo GetPartyInfo() const override;
};
