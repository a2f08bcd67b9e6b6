#include "scenes/tour/TourCast.hpp"

#include "rules/characters/CharacterFunction.hpp"

void TourCast::SetUpScene() {
    TourPage::SetUpScene();
    std::int32_t id = 1;
    for (const Ref<NvCharacterTapIcon>& card : cards) {
        const std::int32_t step = id - 1;
        card->CharacterIcon->Setting(id, step * 17 / 7, step, false, false); // each further than the one before
        card->SetupPartyIcon(id == 2);
        card->ViewLevel(step * step * 20 + 1);
        card->SetHide(id == 4);
        card->Click(Bound(this, [this, id] { SayName(id); }));
        id++;
    }
    for (std::int32_t i = 0; i < std::int32_t(members.size()); i++) {
        members[std::size_t(i)]->Setting(id, CosmoType(i), false, false);
        members[std::size_t(i)]->SetSelect(i == 1);
        members[std::size_t(i)]->AddButtonEvent({}, {}, Bound(this, [this, id] { SayName(id); }), {}, {});
        id++;
    }
    for (const Ref<CharacterIconBase>& face : faces)
        face->SettingBase(id++);
    for (std::int32_t i = 0; i < std::int32_t(ranks.size()); i++)
        ranks[std::size_t(i)]->Setup(i * 3 + 1);
    for (std::int32_t i = 0; i < std::int32_t(titles.size()); i++)
        titles[std::size_t(i)]->SetHonor(i + 1);
}

void TourCast::SayName(std::int32_t id) {
    said->SetText(CharacterFunction::GetCardName(id));
}
