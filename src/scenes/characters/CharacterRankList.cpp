#include "scenes/characters/CharacterRankList.hpp"

#include "data/CharacterParameterGenerator.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"

#include <numeric>

void CharacterRankListNode::Setting(std::int32_t rank, bool isReached) {
    constexpr std::int32_t LAST = CharacterParameterGenerator::RANK_MAX - 1;
    constexpr float FAINT = 0.55f;
    Stars.Show(rank);
    DetailLabel->SetText(Localized(rank > LAST ? "CMN_1402" : Format("CMN_15{0:D2}", {std::int64_t(rank)})));
    DetailLabel->color.a = isReached ? 1 : FAINT;
    Reached->SetActive(isReached);
}

void CharacterRankList::Setup(std::int32_t characterId) {
    const auto unit = Player().unit.GetUnit(characterId);
    const std::int32_t reached = CharacterParameterGenerator::GetRank(unit.get());
    std::array<std::int32_t, CharacterParameterGenerator::RANK_MAX> ranks{};
    std::iota(ranks.begin(), ranks.end(), 1); // the last one is still to come
    nodes.Show(Rank, ranks,
               [reached](CharacterRankListNode& node, std::int32_t rank) { node.Setting(rank, rank <= reached); });
}
