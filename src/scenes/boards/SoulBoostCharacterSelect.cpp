#include "scenes/boards/SoulBoostCharacterSelect.hpp"

#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "rules/characters/CharacterFunction.hpp"
#include "rules/characters/NvCharacterTempData.hpp"
#include "rules/equipment/BoostFunction.hpp"
#include "scenes/boards/SoulBoostBoardScene.hpp"
#include "scenes/characters/CharacterDetailed.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/util/Utility.hpp"

using master::ItemCategory;

void SoulBoostCharacterSelect::BeforeLoad(Callback loadEvent) {
    NvCharacterTempData::Instance()->SelectCharacterid = -1;
    List->Click = Bound(this, [this](std::int32_t id) { OnCharacterIconSelected(id); });
    List->LongClick = Free([](std::int32_t id) { CharacterDetailed::Open(id); });
    List->Setting(NvCharacterList::SelectType::Boost, false);
    List->ListUpdateEvent = Bound(this, [this] { // the sorting says which value to show
        if (NvCharacterTempData::Instance()->SelectCharacterid >= 0)
            CharaIcon->ViewParameter();
    });
    ShowNames(false);
    OkButton->Disable();

    std::vector<std::pair<std::int32_t, std::int32_t>> owned;
    for (const item_generic_material& row : item_generic_material::data())
        if (row.sub_category == std::int16_t(ItemCategory::GenericSubType::BoardMaterial))
            owned.emplace_back(ItemCategory::GENERIC_MATERIAL, row.item_id);
    owned.emplace_back(ItemCategory::VZ_Point, 0);
    materials.Show(Material, owned, [](ItemIcon& icon, const auto& item) {
        icon.Setup(item.first, item.second, ItemParameter::GetItemNum(item.first, item.second), false, true);
    });
    ZenyLabel->SetText(Utility::NumberText(Player().item.Zeny()));
    SceneBase::BeforeLoad(std::move(loadEvent));
}

void SoulBoostCharacterSelect::OnCharacterIconSelected(std::int32_t characterId) {
    NvCharacterTempData::Instance()->SelectCharacterid = characterId;
    const auto& classes = Player().unit.GetUnit(characterId)->boost;
    CharaIcon->Setting(characterId, true);
    CharaIcon->ViewParameter();
    CharacterName->SetText(CharacterFunction::GetCardName(characterId));
    ClassName->SetText(Format("{0} · {1} {2}/{3}", {BoostFunction::GetClassName(std::int32_t(classes.size())),
                                                    Localized("BST_0002"), classes.back().GetReleaseFlagCount(),
                                                    NvCharacterIcon::UnitInfo::BoostInfo::PANEL_COUNT}));
    ShowNames(true);
    OkButton->Active();
    List->UpdateList();
}

void SoulBoostCharacterSelect::ShowNames(bool isChosen) {
    NameObjects[0]->SetActive(!isChosen);
    NameObjects[1]->SetActive(isChosen);
}

void SoulBoostCharacterSelect::OnBoostButtonPressed() {
    TapTo<SoulBoostBoardScene>(
        [id = NvCharacterTempData::Instance()->SelectCharacterid](SoulBoostBoardScene& scene) { scene.Setting(id); });
}
