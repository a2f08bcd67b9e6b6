#pragma once

#include "rules/characters/NvCharacterTempData.hpp"
#include "scenes/characters/CharacterSkillNodes.hpp"
#include "scenes/characters/NvCharacterList.hpp"
#include "scenes/characters/NvCharacterParty.hpp"
#include "scenes/characters/TeamingPopup.hpp"
#include "shell/framework/SceneBase.hpp"

#include <optional>

/// One of the charge skills that a member can lend to its party.
class CharacterSelectSkill : public Component {
public:
    Ref<ButtonExpansion> button;
    Ref<CharacterDetailChargeNode> skill;
    Ref<GameObject> select; // on the one that it lends now
    FIELDS(button, skill, select)

    void MadeUp();
};

/// Where the player chooses who is in a party, and which skill each member lends it. All of it happens on a copy, until
/// the server has agreed.
class CharacterSelect : public SceneBase {
public:
    static constexpr const char* TAG = "CharacterSelect";

    Ref<NvCharacterParty> Party;
    Ref<NvCharacterList> List;
    Ref<GameObject> CharacterSkill; // takes the list's place
    std::array<Ref<CharacterSelectSkill>, 3> SkillNode;
    Ref<ButtonExpansion> autoButton, clearButton, closeSkillButton, decideButton;
    FIELDS_OF(SceneBase, Party, List, CharacterSkill, SkillNode, autoButton, clearButton, closeSkillButton,
              decideButton)
    OPERATIONS(OnAutoParty, OnClear, OnSkillClose, OnDecideParty)

    void Setting(const NvChangeSceneData& data) override { List->BeginAt(data); }
    void BeforeLoad(Callback loadEvent) override;
    /// Asks before unsaved changes are lost. Nobody may leave a party empty.
    Routine ChangeSceneCheckProc() override;

    void OnAutoParty();
    void OnClear() { Act(ClearProc()); }
    void OnSkillClose() { ShowSkills(-1); }
    void OnDecideParty() { Act(DecideProc()); }
    /// The best of the player's characters, or of those with an attribute.
    void SuccessAutoParty(TeamingType type);

    /// In place of the way back, once the server has the party: the guide of the first steps leads on itself.
    Callback Decided;

protected:
    void DoneStart() override;

private:
    void GoOnWith(NvCharacterTempData::PartyInfo edited);
    static NvCharacterTempData::PartyInfo& Edited() { return NvCharacterTempData::Instance()->current_party_info; }
    static bool IsEmpty();
    static bool IsEdit(const NvCharacterTempData::PartyInfo& party = Edited());
    void Add(std::int32_t characterId);
    void Remove(int slot);
    void ShowEdited();
    void ShowSkills(int slot);
    void BackScene();
    Routine ClearProc();
    Routine DecideProc();
    Routine MoveTabProc(CallbackOf<bool> answer);
    static Routine SaveProc(Callback onSaved);

    int skillSlot = -1; // whose skills are shown
    /// As he has left it to look at somebody: from there he may go on to a battle, which shows parties, too.
    std::optional<NvCharacterTempData::PartyInfo> left;
};
