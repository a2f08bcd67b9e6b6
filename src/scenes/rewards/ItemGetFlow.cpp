#include "scenes/rewards/ItemGetFlow.hpp"

#include "data/CharacterParameterGenerator.hpp"
#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/NumberedText.hpp"
#include "protocol/messages/shop/HomeMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/RankBonuses.hpp"
#include "rules/characters/CharacterFunction.hpp"
#include "scenes/gacha/GachaBonusGetDialog.hpp"
#include "scenes/rewards/DialogItemAcquisitionDialog.hpp"
#include "scenes/rewards/GachaCharaMedalDialog.hpp"
#include "scenes/rewards/GetOrRankUp.hpp"
#include "scenes/tutorial/TutorialGuideDialog.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/Question.hpp"

namespace {

/// A character whose rank has changed.
struct Risen {
    std::int32_t id = 0;
    std::int32_t oldRank = 0, newRank = 0;
    bool hasJoined = false;
    bool hasSkill = false; // a passive one has opened
};

/// From its rank on, a passive skill counts. The server tells its level only with the next list of characters.
bool OpenPassiveSkills(const Risen& risen) {
    using Opening = CharacterFunction::Opening;
    bool hasSkill = false;
    for (const auto& [opening, index] : {std::pair{Opening::SecondPassive, 1}, std::pair{Opening::ThirdPassive, 2}}) {
        if (risen.newRank < CharacterFunction::RankFor(opening))
            continue;
        hasSkill = true;
        const auto unit = Player().unit.GetUnit(risen.id);
        if (unit && unit->passiveLevel.at(index) == 0)
            unit->UpdateSkillLv(1, index, 1);
    }
    return hasSkill;
}

Risen RiseOf(const ItemInsResult::ResultCharacter& character) {
    const auto& [id, before, now] = character;
    const std::int32_t rarity = CharacterParameterGenerator::Property(id)->character_rarity;
    const auto first = CharacterParameterGenerator::GetMinShardMaster(id);
    Risen risen{.id = id,
                .oldRank = CharacterParameterGenerator::GetRank(before, rarity),
                .newRank = CharacterParameterGenerator::GetRank(now, rarity),
                .hasJoined = first && before < first->shard_num && now >= first->shard_num};
    risen.hasSkill = OpenPassiveSkills(risen);
    return risen;
}

/// First those who have joined, last those who have a new skill.
std::vector<Risen> WhoHasRisen(const ItemInsResult& result) {
    std::vector<Risen> all;
    for (const ItemInsResult::ResultCharacter& character : result.resultCharacterList)
        Guard("rewards", [&] { // a character that the tables don't know costs none of the others
            if (const Risen risen = RiseOf(character); risen.hasJoined || risen.oldRank < risen.newRank)
                all.push_back(risen);
        });
    std::ranges::stable_sort(all, {}, [](const Risen& one) { return one.hasJoined ? 0 : one.hasSkill ? 2 : 1; });
    return all;
}

/// The player says yes when he wants to see none of those who follow.
Question Celebrate(Risen risen, std::int32_t rank, bool isLast) {
    return Question::In<GetOrRankUp>([=](GetOrRankUp& dialog) {
        dialog.skipButton->GetGameObject().SetActive(!isLast);
        if (rank > risen.oldRank)
            dialog.SetupRankUp(risen.id, rank - 1, rank);
        else
            dialog.SetupGet(risen.id);
    });
}

/// Somebody who joins is celebrated at his first rank, and each new rank by itself.
Routine CelebrateAll(std::vector<Risen> characters, bool areNewOnesKnown) {
    std::vector<std::pair<Risen, std::int32_t>> pages;
    for (const Risen& risen : characters)
        for (std::int32_t rank = risen.oldRank; rank <= risen.newRank; rank++)
            if (rank > risen.oldRank || (risen.hasJoined && !areNewOnesKnown))
                pages.emplace_back(risen, rank);
    for (std::size_t i = 0; i < pages.size(); i++) {
        const auto& [risen, rank] = pages[i];
        const Question page = Celebrate(risen, rank, i + 1 == pages.size());
        co_yield page;
        co_yield TutorialGuideDialog::ShowOnce(TutorialFunction::Flag::CharaRankUp);
        if (page.IsYes())
            co_return;
    }
}

Question Tell(const std::string& text, bool isCheckReturnTitle) {
    return Question::In([=](CommonDialog& dialog) {
        dialog.SetCheckReturnTitle(isCheckReturnTitle);
        dialog.SetupNotice(text);
    });
}

std::string WhyItDidNotFit(std::int32_t code) {
    constexpr std::int32_t EXPIRED = 14006, NO_ROOM = 11010;
    return code == EXPIRED   ? Localized("ERR_14006", {code})
           : code == NO_ROOM ? Localized("COM_9033")
                             : Localized("PRE_0300");
}

}

Routine ItemGetFlow::Show(ItemGetFlow flow) {
    const Ref<ItemParameter> gains = UserDataRoot::Instance()->itemParameter;
    const ItemInsResult* const result = gains->GetItemInsResult(flow.itemResultTag);
    const ItemInsAdd* const booked = gains->GetItemInsAdd(flow.itemResultTag);
    if (!result || !booked)
        co_return;
    const InputHold hold;
    ItemInsAdd added = *booked; // while the dialogs are open, the source may bring more
    const std::vector<Risen> characters = WhoHasRisen(*result);
    if (flow.isListed && !added.addItemList.empty())
        co_yield Question::In<DialogItemAcquisitionDialog>([=](DialogItemAcquisitionDialog& dialog) {
            dialog.SetCheckReturnTitle(flow.isCheckReturnTitle);
            dialog.SetupAddItem(flow.itemResultTag, added.addItemList, flow.customDialogMessage, flow.subSe);
            dialog.SetDecideButton(flow.toPresents);
        });
    if (!flow.isKnown)
        gains->ResetItemInsList(flow.itemResultTag);

    if (!characters.empty())
        co_yield RankBonuses::Refresh();
    co_yield CelebrateAll(characters, flow.isKnown);
    std::map<std::pair<std::int32_t, std::int32_t>, std::vector<ItemInsAdd::ChangeItem>> changed; // by what has come
    for (const ItemInsAdd::ChangeItem& change : added.changeItemList)
        changed[{change.category, change.itemId}].push_back(change);
    for (const auto& kind : changed)
        co_yield Question::In<GachaCharaMedalDialog>(
            [changes = kind.second](GachaCharaMedalDialog& dialog) { dialog.Setup(changes); });
    if (!flow.extras.empty())
        co_yield Question::In<GachaBonusGetDialog>([=](GachaBonusGetDialog& dialog) { dialog.Setup(flow.extras); });
    for (const Zephyk::Api::RewardResult& extra : flow.extras)
        added.Update(extra, false);
    if (flow.isRecivedFailure)
        co_yield Question::Error(Localized("PRB_0203"));
    if (!added.sendItemList.empty()) {
        co_yield Tell(Localized("STR_0700"), flow.isCheckReturnTitle);
        co_yield ClientRequest::GetNotificationStatus();
    }
    std::set<std::string> told; // the reasons name no items
    for (const ItemInsAdd::OverFlowItem& item : added.overflowItemList)
        if (const std::string reason = WhyItDidNotFit(item.resultCode); told.insert(reason).second)
            co_yield Tell(reason, flow.isCheckReturnTitle);
}
