#include "scenes/equipment/EquipPerformance.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"

#include <algorithm>

using MODE = EquipFunction::MODE;

namespace {

std::string Plus(std::int32_t value) {
    return "+" + FormatNumber(std::int64_t(value), "N0");
}

std::string LevelLine(std::int32_t level) {
    const char* const space = LanguageMasterData::ViewLanguage() == Language::Japanese ? "" : " ";
    return Localized("CMN_0725") + space + std::to_string(level);
}

bool FitsAnybody(std::int32_t level) {
    return std::ranges::any_of(Player().unit.unitInfo,
                               [level](const Mirror::UserUnit::UnitInfo& unit) { return unit.level >= level; });
}

std::string PartsLine(std::int32_t group) {
    return Localized("CMN_0759") + LanguageMasterData::Blank() + EquipFunction::GetPartName(group);
}

}

void EquipPerformanceValue::MadeUp() {
    for (GameObject* const part :
         {&nameText->GetGameObject(), &valueText->GetGameObject(), arrowText.Get(), &resultText->GetGameObject()})
        part->SetParent(canvasGroup->GetGameObject());
}

void EquipPerformanceValue::Setup(const std::string& name, std::int32_t value) {
    canvasGroup->alpha = 1;
    nameText->SetText(name);
    valueText->SetText(Plus(value));
    resultText->GetGameObject().SetActive(false);
    arrowText->SetActive(false);
}

void EquipPerformanceValue::Setup(const std::string& name, std::int32_t value, std::int32_t result, Color up,
                                  Color down) {
    Setup(name, value);
    resultText->GetGameObject().SetActive(true);
    arrowText->SetActive(true);
    resultText->SetText(Plus(result));
    resultText->color = value < result ? up : value > result ? down : valueText->color;
}

void EquipPerformanceValue::Clear() {
    canvasGroup->alpha = 0;
}

void EquipPerformance::MadeUp() {
    for (const Ref<EquipPerformanceValue>& value : values)
        value->GetGameObject().SetParent(canvasGroup->GetGameObject());
}

void EquipPerformance::Setup(const EquipFunction::EquipItem& item, MODE mode, int beforeStatus) {
    const auto kind = EquipFunction::GetEquipData(item.equipId);
    const auto status = EquipFunction::GetBaseStatusData(item.equipId);
    if (partsName)
        partsName->SetText(PartsLine(kind->group_id));
    if (condLevel) {
        condLevel->SetText(LevelLine(kind->cond_level));
        condLevel->color = FitsAnybody(kind->cond_level) ? partsName->color : DownColor;
    }
    const std::array effects{std::pair(status->effect1, status->effect1_param),
                             std::pair(status->effect2, status->effect2_param),
                             std::pair(status->effect3, status->effect3_param)};
    const std::size_t abilities = item.ability.size() - std::size_t(beforeStatus);
    for (std::size_t i = 0; i < std::min(values.size(), effects.size()); i++) {
        const auto& [effect, base] = effects[i];
        const std::string name = EquipFunction::GetBaseStatusName(effect);
        const auto valueWith = [&](std::size_t count) {
            return EquipFunction::GetBaseStatus(int(i) + 1, count, *status);
        };
        if (base == -1)
            values[i]->Clear();
        else if (mode == MODE::Create)
            values[i]->Setup(name, base);
        else if (mode == MODE::Change)
            values[i]->Setup(name, valueWith(abilities));
        else
            values[i]->Setup(name, valueWith(abilities), valueWith(abilities + 1), UpColor, DownColor);
    }
}

void EquipPerformance::SetupIndex(std::int64_t instanceId, MODE mode) {
    Setup(EquipFunction::GetEquipItem(instanceId), mode);
}

void EquipPerformance::Clear() {
    for (const Ref<EquipPerformanceValue>& value : values)
        value->Clear();
}

void EquipPerformance::Clear(int number) {
    const auto last = int(values.size()) - 1;
    if (last >= 0)
        values[std::size_t(number < 0 || number > last ? last : number)]->Clear();
}

void EquipPerformance::SetVisible(bool isVisible) {
    canvasGroup->alpha = isVisible ? 1 : 0;
}

void EquipAbilityValue::SetAbility(const std::string& text) {
    nameText->SetText(text);
    canvasGroup->alpha = 1;
}

void EquipAbilityValue::Clear() {
    canvasGroup->alpha = 0;
}
