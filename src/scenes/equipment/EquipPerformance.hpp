#pragma once

#include "data/texts/Inks.hpp"
#include "engine/ui/Toolkit.hpp"
#include "rules/equipment/EquipFunction.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// One value of a piece of equipment, and what it is about to become.
class EquipPerformanceValue : public Component {
public:
    Ref<CanvasGroup> canvasGroup;
    Ref<TextExpansion> nameText, valueText, resultText;
    Ref<GameObject> arrowText;
    FIELDS(canvasGroup, nameText, valueText, arrowText, resultText)

    void MadeUp();
    void Setup(const std::string& name, std::int32_t value);
    void Setup(const std::string& name, std::int32_t value, std::int32_t result, Color up, Color down);
    void Clear();
};

/// The three values that a piece of equipment raises.
class EquipPerformance : public Component {
public:
    Ref<CanvasGroup> canvasGroup;
    Maybe<TextExpansion> condLevel, partsName;
    std::vector<Ref<EquipPerformanceValue>> values;
    Color UpColor = Inks::GREEN, DownColor = Inks::RED;
    FIELDS(canvasGroup, condLevel, partsName, values, UpColor, DownColor)

    void MadeUp();
    /// After a power-up, `beforeStatus` is 1, to show the step that was made.
    void Setup(const EquipFunction::EquipItem& item, EquipFunction::MODE mode, int beforeStatus = 0);
    void SetupIndex(std::int64_t instanceId, EquipFunction::MODE mode);
    void Clear();
    /// The last one for a number that there isn't.
    void Clear(int number);
    void SetVisible(bool isVisible);
};

/// A line that tells of an ability.
class EquipAbilityValue : public Component {
public:
    Ref<CanvasGroup> canvasGroup;
    Ref<TextExpansion> nameText;
    FIELDS(canvasGroup, nameText)

    void MadeUp() { nameText->GetGameObject().SetParent(canvasGroup->GetGameObject()); }
    void SetAbility(const std::string& text);
    void Clear();
};
