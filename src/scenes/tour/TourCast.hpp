#pragma once

#include "scenes/characters/CharacterIconBase.hpp"
#include "scenes/characters/NvCharacterPartyIcon.hpp"
#include "scenes/online/HonorItem.hpp"
#include "scenes/online/OnlineBattleRankIcon.hpp"
#include "scenes/tour/TourPage.hpp"

/// How the cast, ranks and titles are shown: cards that grow with the character, members of a party, faces.
class TourCast : public TourPage {
public:
    std::vector<Ref<NvCharacterTapIcon>> cards;
    std::vector<Ref<NvCharacterPartyIcon>> members;
    std::vector<Ref<CharacterIconBase>> faces;
    std::vector<Ref<OnlineBattleRankIcon>> ranks;
    std::vector<Ref<HonorItem>> titles;
    FIELDS_OF(TourPage, cards, members, faces, ranks, titles)

    void SetUpScene() override;

private:
    void SayName(std::int32_t id);
};
