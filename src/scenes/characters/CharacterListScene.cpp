#include "scenes/characters/CharacterListScene.hpp"

#include "data/ItemParameter.hpp"
#include "data/Nonce.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/growth/CharacterMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/RankBonuses.hpp"
#include "rules/characters/SpareShards.hpp"
#include "scenes/characters/CharacterDetailed.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

namespace {

using Zephyk::Api::ExchangeShardsResponse;

constexpr std::int32_t MEDALS = master::ItemCategory::EXCHANGE, MEDAL = ItemParameter::MEDAL_ID;

/// What is or was traded: the text of these ids, with an amount in each line.
std::string Account(const std::string& title, const std::string& shardText, std::int64_t shards,
                    const std::string& medalText, std::int64_t medals) {
    const auto line = [](const std::string& id, std::int64_t amount) {
        return "\n" + Localized(id, {Utility::NumberText(amount)});
    };
    return Localized(title) + "\n" + line(shardText, shards) + line(medalText, medals) +
           line("WRL_2003", ItemParameter::GetItemNum(MEDALS, MEDAL));
}

void Book(const ExchangeShardsResponse& reply) {
    Mirror::OwnItemInfo& items = Player().item;
    std::int64_t medals = ItemParameter::GetItemNum(MEDALS, MEDAL);
    for (const Zephyk::Api::ExchangeResult& result : reply.exchangeResults) {
        items.UpdateCharacterShard(result.characterId, items.ShardCount(result.characterId) - result.consumeShardNum);
        medals += result.gainMedalNum;
    }
    ItemParameter::UpdateItem(MEDALS, MEDAL, medals);
}

}

Routine CharacterListScene::Load() {
    co_yield RankBonuses::Refresh();
    List->Click = List->LongClick = Free([](std::int32_t id) { CharacterDetailed::Open(id); });
    List->Setting();
    ShowMedalButton();
}

void CharacterListScene::ShowMedalButton() {
    SpareShards::Find().characters.empty() ? MedalButton->Disable() : MedalButton->Active();
}

Routine CharacterListScene::ConvertProc() {
    constexpr std::size_t REQUEST_MAX = 12;
    const SpareShards spare = SpareShards::Find();
    if (spare.count == 0) {
        if (spare.isLimited)
            co_yield Question::Notice(Localized("WRL_2007"));
        co_return;
    }
    const Question sure = Question::YesNo(Account("WRL_2000", "WRL_2001", spare.count, "WRL_2002", spare.count));
    co_yield sure;
    if (!sure.IsYes())
        co_return;

    const InputHold hold;
    std::int64_t given = 0, received = 0;
    for (std::size_t i = 0; i < spare.characters.size(); i += REQUEST_MAX) {
        const auto first = spare.characters.begin() + std::ptrdiff_t(i);
        const std::size_t count = std::min(REQUEST_MAX, spare.characters.size() - i);
        AnswerOf<ExchangeShardsResponse> reply;
        co_yield ClientRequest::ExchangeShards(
            {.characterIds = {first, first + std::ptrdiff_t(count)}, .nonce = NewNonce()}, reply.Hand());
        if (!reply)
            break; // the rest stays as it is
        Book(*reply);
        for (const Zephyk::Api::ExchangeResult& result : reply->exchangeResults) {
            given += result.consumeShardNum;
            received += result.gainMedalNum;
        }
    }
    ShowMedalButton();
    List->StatusUpdate();
    if (given > 0)
        co_yield Question::Notice(Account("WRL_2004", "WRL_2005", given, "WRL_2006", received));
}
