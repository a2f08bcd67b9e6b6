#include "devtools/DebugCharacterSelectViewer.hpp"

#include "data/DataBaseRoot.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/text/Ascii.hpp"
#include "engine/text/ParseNumber.hpp"
#include "rules/equipment/BoostFunction.hpp"
#include "scenes/rewards/GetOrRankUp.hpp"
#include "shell/framework/OpenScenes.hpp"

#include <algorithm>

namespace {

std::int32_t NumberIn(InputField& field, std::int32_t otherwise, std::int32_t least, std::int32_t most) {
    const std::int32_t number =
        std::clamp(TryParseNumber<std::int32_t>(field.GetText()).value_or(otherwise), least, most);
    field.SetText(std::to_string(number));
    return number;
}

}

void DebugCharacterSelectViewer::SetUpScene() {
    SceneBase::SetUpScene();
    selectCharacterList.clear();
    InputFilter();
}

void DebugCharacterSelectViewer::InputFilter() {
    const std::string wanted = ToLower(inputField->GetText());
    shown.clear();
    for (const auto& row : DataBaseRoot::Instance()->MasterData->DebugCharacterProperyList())
        if (ToLower(row->character_asset_name).find(wanted) != std::string::npos)
            shown.push_back(row->character_id);
    context->IconSetting(int(shown.size()));
    context->ItemSetup();
}

bool DebugCharacterSelectViewer::IsSelected(std::int32_t characterId) const {
    return std::ranges::count(selectCharacterList, characterId, &BattleCheck::DebugCharacter::_id) > 0;
}

void DebugCharacterSelectViewer::Select(const BattleCheck::DebugCharacter& character) {
    if (std::erase_if(selectCharacterList, [&](const auto& one) { return one._id == character._id; }) == 0)
        selectCharacterList.push_back(character);
}

void DebugCharacterIcon::Awake() {
    IconBase::Awake();
    supportSkill->options = {"A", "B", "C"};
    skillLevelDropdown->options.clear();
    for (int level = 1; level <= 10; level++)
        skillLevelDropdown->options.push_back(std::to_string(level));
}

void DebugCharacterIcon::UpdateItem(int index) {
    constexpr std::int32_t LAST_PLAYABLE = 4999;
    const std::int32_t id = Viewer().CharacterAt(index);
    character = {._id = id, ._level = character._level, ._rank = character._rank, .boostSkills = character.boostSkills};
    icon->Setting(id, true);
    icon->ViewLevel(character._level);
    icon->Click(id > LAST_PLAYABLE ? Callback() : Free([id] {
        OpenDialog<GetOrRankUp>([id](GetOrRankUp& dialog) { dialog.SetupGet(id); });
    }));
    const auto& property = *CharacterParameterGenerator::Property(id);
    nameText->SetText(property.character_asset_name + " " + Localized(property.character_standard_name_id));
    ShowClasses();
    ShowSelected();
}

void DebugCharacterIcon::ShowClasses() const {
    boostDropdown->options = {"None"};
    const auto spec = character_spec_master_novir::GetData(character._id);
    const auto classes = spec ? boost_class_up_master::GetData(spec->boost_class_up_master_id) : nullptr;
    for (std::size_t i = 1; classes && i < classes->table.size(); i++)
        boostDropdown->options.push_back(BoostFunction::GetClassName(classes->table[i].character_class_id));
    boostDropdown->SetValue(0);
}

void DebugCharacterIcon::ShowSelected() const {
    constexpr Color SELECTED{0.5f, 0.5f, 0.5f}, FREE{190 / 255.0f, 1, 1};
    const bool isSelected = Viewer().IsSelected(character._id);
    selectText->SetText(isSelected ? "Selected" : "Select");
    selectButton->GetButtonImage()->color = isSelected ? SELECTED : FREE;
}

void DebugCharacterIcon::OnChangeLevelField() {
    character._level = NumberIn(*levelField, 1, 1, CharacterParameterGenerator::LEVEL_MAX);
}

void DebugCharacterIcon::OnChangeRankField() {
    character._rank = NumberIn(*rankField, 0, 0, CharacterParameterGenerator::RANK_MAX - 1);
}

void DebugCharacterIcon::OnChangeBoost(int characterClass) {
    constexpr std::uint64_t ALL_PANELS = ~std::uint64_t(0);
    character.boostSkills.assign(std::size_t(std::max(characterClass, 1)),
                                 {.releaseFlags = characterClass > 0 ? ALL_PANELS : 0});
    character._level = 1;
    if (characterClass > 0) {
        const auto spec = character_spec_master_novir::GetData(character._id);
        const auto classes = BoostFunction::GetClassupData(spec->boost_class_up_master_id);
        SCharacterParameter values;
        CharacterParameterGenerator::ConvertClassUpTable(
            *BoostFunction::GetClassupTable(characterClass, *classes, true), values);
        character._level = std::clamp(values.level_max, 1, CharacterParameterGenerator::LEVEL_MAX);
    }
    levelField->SetText(std::to_string(character._level));
}

void DebugCharacterIcon::OnChangeAllSkillLevelDropdown(int option) {
    std::string levels = std::to_string(option + 1);
    for (int skill = 1; skill < 7; skill++)
        levels += "," + std::to_string(option + 1);
    skillLevelInput->SetText(levels);
    OnChangeSkillLevelInput();
}

void DebugCharacterIcon::OnChangeSkillLevelInput() {
    constexpr std::int32_t HIGHEST = 10;
    std::array<std::int32_t, 7> levels;
    levels.fill(1);
    if (skillLevelInput->GetText().empty())
        return;
    std::istringstream text(skillLevelInput->GetText());
    std::string piece;
    for (std::size_t i = 0; i < levels.size() && std::getline(text, piece, ','); i++) {
        const auto level = TryParseNumber<std::int32_t>(piece);
        if (!level)
            return; // the character stays as it was
        levels[i] = std::clamp(*level, 1, HIGHEST);
    }
    character._chargeLevel = {levels[0], levels[1], levels[2]};
    character._passiveLevel = {levels[3], levels[4], levels[5]};
    character._teamSkillLevel = levels[6];
}

void DebugCharacterIcon::OnClickSelect() {
    Viewer().Select(character);
    ShowSelected();
}
