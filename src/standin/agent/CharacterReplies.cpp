#include "protocol/messages/account/PossessionMessages.hpp"
#include "protocol/messages/growth/PartyMessages.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Characters.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Page.hpp"

namespace StandIn {

using namespace Zephyk::Api;

Characters::Characters() {
    for (std::int16_t characterId = 1; characterId <= 6; characterId++)
        Add(characterId);
}

void Characters::Add(std::int16_t characterId) {
    CharacterInfo info;
    info.characterId = characterId;
    info.charaLevel = 1;
    info.boostList = {{.boostBoardId = 1}};
    info.friendshipLapNum = 1;
    owned.push_back(info);

    CharacterSkillInfo skill;
    skill.characterId = characterId;
    skill.chargeSkillALevel = skill.chargeSkillBLevel = skill.chargeSkillCLevel = 1;
    skill.passiveSkillLevel1 = skill.teamSkillLevel = 1;
    skills.push_back(skill);
}

CharacterInfo& Characters::Find(std::int32_t characterId) {
    const auto found = std::ranges::find(owned, characterId, &CharacterInfo::characterId);
    if (found == owned.end())
        throw Refusal{StatusCode::USER_CHARACTER_NOTFOUND};
    return *found;
}

namespace {

CharacterBoostInfo& FindBoard(CharacterInfo& character, std::int32_t boardId) {
    const auto found = std::ranges::find(character.boostList, boardId, &CharacterBoostInfo::boostBoardId);
    if (found == character.boostList.end())
        throw Refusal{StatusCode::BOOSTBOAD_LOCKED};
    return *found;
}

/// Boosting costs nothing here.
template <class Reply>
Reply Boosted(Player& player) {
    Reply reply;
    reply.currentZeny = player.Get<Items>().zeny;
    reply.currentVzpt = player.Get<Items>().vzpt;
    return reply;
}

}

void AddCharacterReplies(Replies& replies) {
    replies.On([](Player& player, const GetUserCharacterRequest& request) {
        return PageOf(player.Get<Characters>().owned, request.page, &GetUserCharacterResponse::items);
    });
    replies.On([](Player& player, const GetUserCharacterSkillRequest& request) {
        return PageOf(player.Get<Characters>().skills, request.page, &GetUserCharacterSkillResponse::items);
    });
    replies.On([](Player& player, const UnlockBoostPanelRequest& request) {
        CharacterBoostInfo& board = FindBoard(player.Get<Characters>().Find(request.characterId), request.classId);
        for (const std::int32_t panel : request.panelIdList)
            board.boostFlag |= std::int64_t(1) << (panel & 63);
        return Boosted<UnlockBoostPanelResponse>(player);
    });
    replies.On([](Player& player, const UnlockBoostBoardRequest& request) {
        CharacterInfo& character = player.Get<Characters>().Find(request.characterId);
        FindBoard(character, request.boardId - 1).boostFlag |= 1; // the panel that leads to the next board
        character.boostList.push_back({.boostBoardId = static_cast<std::uint8_t>(request.boardId)});
        return Boosted<UnlockBoostBoardResponse>(player);
    });
}

}
