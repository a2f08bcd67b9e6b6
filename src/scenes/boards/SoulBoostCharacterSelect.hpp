#pragma once

#include "engine/core/Rows.hpp"
#include "scenes/characters/NvCharacterList.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/icons/ItemIcon.hpp"

/// Where the player chooses whose boards he opens, with what he has for them.
class SoulBoostCharacterSelect : public SceneBase {
public:
    static constexpr const char* TAG = "SoulBoostCharacterSelect";

    Ref<NvCharacterList> List;
    Ref<ItemIcon> Material;
    Ref<TextExpansion> CharacterName;
    Ref<ButtonExpansion> OkButton;
    FIELDS_OF(SceneBase, List, Material, CharacterName, OkButton)
    OPERATIONS(OnBoostButtonPressed)

    void BeforeLoad(Callback loadEvent) override;
    void OnBoostButtonPressed();

private:
    void OnCharacterIconSelected(std::int32_t characterId);

    Rows<ItemIcon> materials;
};
