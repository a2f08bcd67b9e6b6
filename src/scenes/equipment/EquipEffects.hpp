#pragma once

#include "rules/equipment/EquipFunction.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// A line of what a piece of equipment can do.
class EquipEffect : public Component {
public:
    Ref<TextExpansion> title, detail;
    FIELDS(title, detail)

    /// One that the piece doesn't have yet is pale.
    void Setting(const std::string& name, const std::string& text, bool isThere);
};

/// The abilities of a piece of equipment, and what it does as part of a set.
class EquipEffects : public Component {
public:
    std::array<Ref<EquipEffect>, 3> Ability;
    Ref<EquipEffect> SetEffect;
    FIELDS(Ability, SetEffect)

    /// What is about to be lost is red.
    void Setting(const EquipFunction::EquipItem& item, bool isKept = true);
};
