#include "scenes/characters/CharacterLvupDone.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "graphics/illustration/Painting.hpp"
#include "rules/equipment/BoostFunction.hpp"
#include "shell/chrome/GeneralRoot.hpp"

void CharacterLvupDone::Setting(const CharacterMasterProxy& before, const CharacterMasterProxy& after) {
    struct Change {
        std::string title;
        std::int32_t before, after;
    };
    const SCharacterParameter old = before.unit_parameter(), now = after.unit_parameter();
    std::vector<Change> changes{{Localized("CMN_0705"), before.level(), after.level()}};
    for (const auto type : {BoostFunction::Health, BoostFunction::StrikeAtk, BoostFunction::ShotAtk,
                            BoostFunction::StrikeDef, BoostFunction::ShotDef}) {
        const SCharacterParameter::Status value = SCharacterParameter::BASIC_STATUS[std::size_t(type)];
        changes.push_back({BoostFunction::GetParamName(type), old.*value, now.*value});
    }
    characterId = before.character_id();
    Label->SetText(Localized("WRL_1003"));
    msg->GetGameObject().SetActive(false);
    rows.Show(Status, changes,
              [](ChangeRow& row, const Change& change) { row.Setting(change.title, change.before, change.after); });
}

void CharacterLvupDone::Setting(std::int32_t id, const SkillData& skill) {
    characterId = id;
    Label->SetText(Localized("WRL_1007"));
    msg->GetGameObject().SetActive(true);
    msg->SetText(skill.Detail(skill.lv + 1));
    rows.Show(Status, std::array{skill},
              [](ChangeRow& row, const SkillData& raised) { row.Setting(raised.Name(), raised.lv, raised.lv + 1); });
}

Routine CharacterLvupDone::Load() {
    co_yield card->Show(characterId, AssetHolderRoot::Instance()->characterDetailedHolder);
    co_yield Painting(card->GetGameObject(), 2);
    if (const Ref<CharDetailsAnimation>& illustration = card->Illustration())
        illustration->ImageCastEnabled(false); // taps lead on
    card->SetLoop(false);
}

void CharacterLvupDone::DoneStart() {
    GeneralRoot::Instance()->PlaySe(SystemSound::sys_dialog_reward);
    DialogBase::DoneStart();
}

void CharacterLvupDone::Dispose() {
    AssetHolderRoot::Instance()->characterDetailedHolder->DisposeAll(true);
    DialogBase::Dispose();
}
