#include "scenes/characters/TeamSkillDetailPopup.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/OpenScenes.hpp"

void TeamSkillDetailPopup::Open(const Mirror::Party::PartyInfo& party,
                                std::optional<std::vector<std::int32_t>> selectCharaIdList) {
    TeamMembers members;
    for (const auto& slot : party.characters)
        if (const auto unit = Player().unit.GetUnit(slot.characterId))
            members.emplace_back(*unit);
    if (members.empty()) {
        OpenDialog<CommonDialog>([](CommonDialog& dialog) { dialog.SetupNotice(Localized("PTY_1502")); });
        return;
    }
    Open(party.Name(), std::move(members), std::move(selectCharaIdList));
}

void TeamSkillDetailPopup::Open(std::string name, TeamMembers members,
                                std::optional<std::vector<std::int32_t>> selectCharaIdList) {
    OpenDialog<TeamSkillDetailPopup>([=](TeamSkillDetailPopup& popup) {
        popup.SetCheckReturnTitle(false); // requests wait behind a search for an opponent
        popup.Setting(name, members, selectCharaIdList);
    });
}

void TeamSkillDetailPopup::Setting(const std::string& name, const TeamMembers& members,
                                   const std::optional<std::vector<std::int32_t>>& selectCharaIdList) {
    TeamDetail->Setting(name, members, selectCharaIdList);
    SkillDetail->Setting(members, 0);
    TabButton->Setup(0);
    OnTabChange(0);
}

void TeamSkillDetailPopup::OnTabChange(int tab) {
    TeamDetail->GetGameObject().SetActive(tab == 0);
    SkillDetail->GetGameObject().SetActive(tab == 1);
}

void EnemySkillDetailPopup::Open(std::size_t index, const Rows& party) {
    TeamMembers members;
    int page = 0;
    for (std::size_t i = 0; i < party.size(); i++) {
        if (!party[i])
            continue;
        if (i == index)
            page = int(members.size());
        members.push_back(CharacterMasterProxy::StrayOf(party[i]->story_character_id));
    }
    OpenDialog<EnemySkillDetailPopup>([members, page](EnemySkillDetailPopup& popup) {
        popup.SkillDetail->Setting(members, page, TeamSkillDetailPopupSkillNode::Hidden::TeamSkill);
    });
}
