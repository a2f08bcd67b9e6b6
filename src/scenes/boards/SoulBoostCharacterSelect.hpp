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
    std::array<Ref<GameObject>, 2> NameObjects; // before somebody is chosen, and then
    Ref<NvCharacterIcon> CharaIcon;
    Ref<TextExpansion> CharacterName, ClassName, ZenyLabel;
    Ref<ButtonExpansion> OkButton;
    FIELDS_OF(SceneBase, List, Material, NameObjects, CharaIcon, CharacterName, ClassName, ZenyLabel, OkButton)
    OPERATIONS(OnBoostButtonPressed)

    void Setting(const NvChangeSceneData& data) override { List->BeginAt(data); }
    void BeforeLoad(Callback loadEvent) override;
    void OnBoostButtonPressed();

private:
    void OnCharacterIconSelected(std::int32_t characterId);
    void ShowNames(bool isChosen);

    Rows<ItemIcon> materials;
};
