#pragma once

#include "engine/core/Rows.hpp"
#include "scenes/characters/CharacterCard.hpp"
#include "scenes/characters/SkillData.hpp"
#include "scenes/items/ChangeRow.hpp"
#include "shell/dialogs/DialogBase.hpp"

/// A character shows itself with what a new level, or a better skill, has brought it.
class CharacterLvupDone : public DialogBase {
public:
    static constexpr const char* TAG = "CharacterLvupDone";

    Ref<CharacterCard> card;
    Ref<ChangeRow> Status;
    Ref<TextExpansion> Label, msg; // what it is about; what the skill does now
    FIELDS_OF(DialogBase, card, Status, Label, msg)

    using DialogBase::Setting;
    void Setting(const CharacterMasterProxy& before, const CharacterMasterProxy& after);
    /// The skill as it was before.
    void Setting(std::int32_t characterId, const SkillData& skill);
    Routine Load() override;
    void Dispose() override;

protected:
    void DoneStart() override;

private:
    Rows<ChangeRow> rows;
    std::int32_t characterId = -1;
};
