#pragma once

#include "data/SCharacterParameter.hpp"
#include "engine/core/Rows.hpp"
#include "scenes/items/ChangeRow.hpp"
#include "shell/dialogs/DialogBase.hpp"

/// What a new rank has made of a character's values.
class RankUpStatusUpDetailDialog : public DialogBase {
public:
    static constexpr const char* TAG = "RankUpStatusUpDetailDialog";

    Ref<ChangeRow> Status;
    FIELDS_OF(DialogBase, Status)

    using DialogBase::Setting;
    /// Of a character of the player.
    void Setting(std::int32_t characterId, std::int32_t newRank, std::int32_t oldRank);
    void Setting(const SCharacterParameter& before, const SCharacterParameter& after);

private:
    Rows<ChangeRow> rows;
};
