#pragma once

#include "data/master/EventGroup.hpp"
#include "engine/core/Rows.hpp"
#include "scenes/characters/NvCharacterIcon.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

/// A character who is worth more in the ranking event.
class RankEventBoostCharaItem : public Component {
public:
    Ref<ButtonExpansion> itemButton;
    Ref<NvCharacterIcon> unitIcon;
    Ref<TextExpansion> nameText, battleBoostText, scoreBoostText;
    FIELDS(itemButton, unitIcon, nameText, battleBoostText, scoreBoostText)

    void Setup(const event_special_character& row, Callback onClickAction);
};

/// Who is worth more in the ranking event, and how much: in battle, and in points. Each can be looked at.
class RankEventBoostCharacterList : public SceneBase {
public:
    static constexpr const char* TAG = "RankEventBoostCharacterList";

    Ref<RankEventBoostCharaItem> characterItem; // the rows are made from it
    FIELDS_OF(SceneBase, characterItem)

    Routine Load() override;
    const std::vector<Ref<RankEventBoostCharaItem>>& Characters() const { return rows.All(); }

private:
    void OpenCharacterPickUpData(std::size_t index);

    std::vector<event_special_character::Row> characters;
    Rows<RankEventBoostCharaItem> rows;
};
