#include "scenes/gacha/GachaResultItem.hpp"

#include "data/CharacterParameterGenerator.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/FrameClock.hpp"
#include "graphics/illustration/Figure.hpp"
#include "graphics/illustration/SceneryImage.hpp"
#include "rules/characters/CharacterFunction.hpp"
#include "scenes/characters/CharacterDetailFunction.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

void GachaResultItem::Setup(const DrawnCharacter& drawn, bool isAnimated) {
    icon->Setting(drawn.id, true);
    if (card) {
        const auto character = CharacterParameterGenerator::Property(drawn.id);
        const std::string asset = character->character_asset_name;
        for (Figure* const figure : card->GetInChildren<Figure>())
            figure->sprite = "characters/" + asset;
        for (SceneryImage* const scenery : card->GetInChildren<SceneryImage>())
            scenery->character = asset;
        nameText->SetText(CharacterFunction::GetCardName(drawn.id));
        rarity->SetWord(CharacterDetailFunction::GetRarityWord(*character));
    }
    newMark->SetActive(drawn.isNew);
    getShard->SetActive(!drawn.isNew);
    getShardText->SetText(drawn.isNew ? "" : "+" + Utility::NumberText(drawn.letters));
    gauge->GetGameObject().SetActive(false);
    shardText->SetText("");
    rankText->SetText("");
    StopAllCoroutines();
    if (!drawn.isNew && drawn.isLast && drawn.before)
        StartCoroutine(CoAnime(drawn, isAnimated));
}

/// Fills the gauge towards the rank that comes next.
Routine GachaResultItem::CoAnime(DrawnCharacter drawn, bool isAnimated) {
    constexpr Seconds BEFORE{1}, AFTER{2};
    constexpr float SPEED = 0.5f;
    const std::int32_t before = *drawn.before, after = before + drawn.total;
    const auto from = CharacterParameterGenerator::GetShardMaster(drawn.id, before);
    const auto to = CharacterParameterGenerator::GetShardMaster(drawn.id, before, true);
    const auto rank = CharacterParameterGenerator::GetShardMaster(drawn.id, after);
    const auto letter = item_shard::GetData(drawn.id);
    if (from && to && isAnimated) {
        const auto part = [&](std::int32_t letters) {
            const std::int32_t way = to->shard_num - from->shard_num;
            return way > 0 ? std::min(float(letters - from->shard_num) / float(way), 1.0f) : 1;
        };
        gauge->SetGageValue(part(before));
        gauge->GetGameObject().SetActive(true);
        co_yield BEFORE;
        while (gauge->GageValue() < part(after)) {
            gauge->SetGageValue(std::min(gauge->GageValue() + Clock().DeltaTime() * SPEED, part(after)));
            co_yield NextFrame;
        }
        co_yield AFTER;
        gauge->GetGameObject().SetActive(false);
    }
    if (from && rank && from->chara_rank < rank->chara_rank)
        rankText->SetText(Localized("GSH_0604", {from->chara_rank, rank->chara_rank}));
    const std::int32_t kept = letter ? std::min(after, letter->num_limit) : after;
    shardText->SetText(CharacterDetailFunction::GetShardData(drawn.id, kept).Text());
}
