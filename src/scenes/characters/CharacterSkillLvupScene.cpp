#include "scenes/characters/CharacterSkillLvupScene.hpp"

#include "data/Nonce.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/messages/growth/CharacterMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "scenes/characters/CharacterLvupDone.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/Question.hpp"

#include <algorithm>

namespace {

void ShowCost(GeneralSmallSoulIcon& icon, const ItemParamData& item) {
    icon.Setting(item);
}

}

void CharacterSkillLvupNode::Setting(const SkillData& skill) {
    const bool isHighest = skill.lv >= skill.max;
    Label->SetText(skill.Label());
    Name->SetText(skill.Name());
    Detail->SetText(skill.Detail(skill.lv));
    LvMax->GetGameObject().SetActive(isHighest);
    LvMax->SetText(Localized("CMN_0705") + " " + std::to_string(skill.lv));
    LvUp->GetGameObject().SetActive(!isHighest);
    LvUp->Setting(Localized("CMN_0705"), skill.lv, skill.lv + 1);
    CostField->SetActive(!isHighest);
    costs.Show(Cost, skill.Materials(), ShowCost);
    skill.levelup_active ? LvupButton->Active() : LvupButton->Disable();
}

void CharacterSkillLvupConfirmation::Setting(const SkillData& skill) {
    Name->SetText(skill.Name());
    Level->Setting(Localized("CMN_0705"), skill.lv, skill.lv + 1);
    BeforMsg->SetText(skill.Detail(skill.lv, false));
    AfterMsg->SetText(skill.Detail(skill.lv + 1));
    costs.Show(Cost, skill.Materials(), ShowCost);
}

Routine CharacterSkillLvupScene::Load() {
    TabButtons->Setup(tabType);
    OnTabChange(tabType);
    co_return;
}

/// Passive skills that aren't learned yet have no row.
void CharacterSkillLvupScene::OnTabChange(int type) {
    tabType = type;
    std::vector<SkillData> skills = SkillData::AllOf(CharacterMasterProxy(Unit()));
    std::erase_if(skills,
                  [type](const SkillData& skill) { return skill.type != type || skill.lv < 1 || skill.id < 0; });
    nodes.Show(Skill, skills, [this](CharacterSkillLvupNode& node, const SkillData& skill) {
        node.Setting(skill);
        node.LvupButton->AddOnClickEvent(Bound(this, [this, skill] { Act(LvupProc(skill)); }));
        node.ItemCostButton->GetGameObject().SetActive(MayLeaveForItems());
        node.ItemCostButton->AddOnClickEvent(
            Bound(this, [this, skill] { AskForItems(skill.Materials(), "WRL_1009"); }));
    });
}

Routine CharacterSkillLvupScene::LvupProc(SkillData skill) {
    const Question sure = Question::In<CharacterSkillLvupConfirmation>(
        [skill](CharacterSkillLvupConfirmation& dialog) { dialog.Setting(skill); });
    co_yield sure;
    if (!sure.IsYes())
        co_return;
    const InputHold hold;
    AnswerOf<Zephyk::Api::UpgradeSkillLevelResponse> reply;
    co_yield ClientRequest::UpgradeSkillLevel({.characterId = CharacterId(), .skillId = skill.id, .nonce = NewNonce()},
                                              reply.Hand());
    if (!reply)
        co_return;
    Unit().UpdateSkillLv(skill.type, skill.slot, skill.lv + 1);
    UpdateValues();
    OnTabChange(tabType);
    co_yield TellMissions();
    co_yield Question::In<CharacterLvupDone>(
        [id = CharacterId(), skill](CharacterLvupDone& dialog) { dialog.Setting(id, skill); });
}
