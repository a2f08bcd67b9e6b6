#include "scenes/characters/NvCharacterPartyIcon.hpp"

#include "data/UserDataRoot.hpp"
#include "data/master/CharacterGroup.hpp"
#include "data/master/ExpectRow.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/NumberedText.hpp"
#include "scenes/characters/CharacterSkillDetailPopup.hpp"
#include "shell/framework/OpenScenes.hpp"

void NvCharacterPartyIcon::MadeUp() {
    Nomal->SetParent(SkillButton->GetGameObject());
    Select->SetParent(SkillButton->GetGameObject());
    NomalLabel->GetGameObject().SetParent(*Nomal);
    SelectLabel->GetGameObject().SetParent(*Select);
}

void NvCharacterPartyIcon::Awake() {
    SkillButton->AddOnClickEvent(Bound(this, [this] { OnSkillButton(); }));
    SetSelect(false);
}

void NvCharacterPartyIcon::Setting(std::int32_t id, CosmoType skill, bool isParameter, bool isUser) {
    charaId = id;
    skillType = skill;
    const std::string name = skill == CosmoType::None ? "" : NumberedText("CMN_051{0}", std::int32_t(skill));
    NomalLabel->SetText(name);
    SelectLabel->SetText(name);
    SkillButton->GetGameObject().SetActive(id >= 0);
    Cursol->alpha = 0;
    mTapIcon->Setting(id, isUser);
    if (isParameter)
        mTapIcon->ViewParameter();
    else
        mTapIcon->ViewLevel(1);
}

void NvCharacterPartyIcon::SetSelect(bool isSelect) {
    const bool isSelected = isSelect && !Select->Active();
    Select->SetActive(isSelected);
    Nomal->SetActive(!isSelected);
}

void NvCharacterPartyIcon::AddButtonEvent(Callback left, Callback right, Callback click, Callback longClick,
                                          Callback skill) {
    mTapIcon->Flick(std::move(left), std::move(right));
    mTapIcon->Click(std::move(click));
    mTapIcon->LongClick(std::move(longClick));
    skillEvent = std::move(skill);
}

void NvCharacterPartyIcon::OnSkillButton() {
    const auto unit = Player().unit.GetUnit(charaId);
    if (!unit || skillType == CosmoType::None)
        return;
    if (skillEvent)
        return skillEvent();
    const auto spec = ExpectRow<character_spec_master_novir>(charaId, "想定外のキャラID:{0}");
    const std::array skillIds{spec->charge_skill_a_id, spec->charge_skill_b_id, spec->charge_skill_c_id};
    const auto index = std::size_t(skillType);
    OpenDialog<CharacterSkillDetailPopup>([type = skillType, skillId = skillIds[index],
                                           level = unit->chargeLevel[index]](CharacterSkillDetailPopup& dialog) {
        dialog.SetCheckReturnTitle(false); // requests wait behind a search for an opponent
        dialog.Setting(type, skillId, level);
    });
}
