#pragma once

#include "data/CosmoType.hpp"
#include "shell/dialogs/DialogBase.hpp"

/// Explains one charge skill.
class CharacterSkillDetailPopup : public DialogBase {
public:
    static constexpr const char* TAG = "CharacterSkillDetailPopup";

    Ref<TextExpansion> Label, Name, Num, Detail;
    FIELDS_OF(DialogBase, Label, Name, Num, Detail)

    using DialogBase::Setting;
    void Setting(CosmoType type, std::int32_t skillId, std::int32_t skillLevel);
};
