#pragma once

#include "data/player/Party.hpp"
#include "scenes/equipment/EquipScene.hpp"
#include "scenes/equipment/NvCharacterEquipNode.hpp"
#include "scenes/equipment/NvEquipList.hpp"
#include "shell/widgets/DotPagenation.hpp"
#include "shell/widgets/FixedScrollRect.hpp"

/// The members of the party that is in use, one on each page, with what they shall wear.
class NvEquipChangeParty : public Component {
public:
    Ref<FixedScrollRect> Fixed;
    Ref<IconScrollList> List; // of NvCharacterEquipNode
    Ref<DotPagenation> Dots;
    FIELDS(Fixed, List, Dots)
    OPERATIONS(OnLeftArrow, OnRightArrow)

    // Both hear the part
    CallbackOf<int> Click, LongClick;
    Callback PageChangeEvent;

    void MadeUp();
    void Setting();
    void UpdateList() { List->ItemSetup(false); }
    void OnLeftArrow() { Fixed->ForceBack(); }
    void OnRightArrow() { Fixed->ForceNext(); }
    const NvCharacterEquipNode& Current() const;

private:
    void NotePage();

    std::vector<std::int32_t> members; // on each page: the place in the party
};

/// Where the members of a party change clothes. All of it happens on a copy, until the server has agreed.
class EquipChangeSelect : public EquipScene {
public:
    static constexpr const char* TAG = "EquipChangeSelect";

    Ref<NvEquipChangeParty> Party;
    Ref<NvEquipList> List; // of the part that is chosen
    Ref<TextExpansion> PartName, workLabel;
    Ref<ButtonExpansion> workButton, clearButton, decideButton;
    FIELDS_OF(EquipScene, Party, List, PartName, workLabel, workButton, clearButton, decideButton)
    OPERATIONS(OnWork, OnAllClear, OnEquip)

    /// For a friend, from his page and back to it, unless the player has only looked at him from here. Only members of
    /// the party that is in use wear something.
    static Routine EnterProc(NvChangeSceneData page);

    /// Whom the player has only had a look at from here dresses next, but isn't where he returns to.
    void Setting(const NvChangeSceneData& data) override;
    /// From the list of parties, and back to it.
    void Setting(int member, int part);
    Routine Load() override;
    /// Asks before unsaved changes are lost.
    Routine ChangeSceneCheckProc() override;

    /// What the friend wears there gets better. Where he wears nothing, something is made.
    void OnWork();
    void OnAllClear() { Act(ClearProc()); }
    void OnEquip() { Act(DecideProc()); }

protected:
    void BackScene() override;

private:
    static Mirror::Equips& Worn();
    static bool IsEdit();
    /// Why the member can't wear a piece; empty where he can.
    static std::string WhyUnfit(std::int32_t equipId);
    static std::int64_t WornThere();
    void ShowPart(int part);
    void ShowChanges();
    Routine ChangeProc(std::int64_t id);
    Routine ClearProc();
    Routine DecideProc();
};
