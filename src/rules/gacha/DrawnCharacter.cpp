#include "rules/gacha/DrawnCharacter.hpp"

#include "data/CharacterParameterGenerator.hpp"
#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"

#include <algorithm>

std::vector<DrawnCharacter> DrawnCharacter::All() {
    const ItemParameter& gains = *UserDataRoot::Instance()->itemParameter;
    const ItemInsAdd* const came = gains.GetItemInsAdd(ItemParameter::TAG_GASHA_REWARD);
    const ItemInsResult* const result = gains.GetItemInsResult(ItemParameter::TAG_GASHA_REWARD);
    std::vector<DrawnCharacter> all;
    if (!came || !result)
        return all;
    for (const ItemInsAdd::AddCharacter& character : came->addCharacterList) {
        DrawnCharacter drawn{.id = character.id, .letters = character.addZpower, .isLast = true};
        const auto known =
            std::ranges::find(result->resultCharacterList, drawn.id, &ItemInsResult::ResultCharacter::id);
        const auto least = CharacterParameterGenerator::GetMinShardMaster(drawn.id);
        if (known != result->resultCharacterList.end())
            drawn.before = known->oldZpower;
        drawn.isNew = drawn.before && least && *drawn.before < least->shard_num;
        drawn.total = drawn.letters;
        for (DrawnCharacter& earlier : all)
            if (earlier.id == drawn.id) {
                drawn.total += earlier.letters;
                drawn.isNew = earlier.isLast = false;
            }
        all.push_back(drawn);
    }
    return all;
}
