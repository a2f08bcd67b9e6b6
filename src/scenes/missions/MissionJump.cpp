#include "rules/missions/MissionFunction.hpp"

#include "data/UserDataRoot.hpp"
#include "data/master/ExpectRow.hpp"
#include "data/master/StoryGroup.hpp"
#include "data/player/UserData.hpp"
#include "engine/Application.hpp"
#include "engine/loading/Scenes.hpp"
#include "requests/MissionManager.hpp"
#include "scenes/account/AccountCooperationDialog.hpp"
#include "scenes/battle/BattleExit.hpp"
#include "scenes/characters/CharacterDetailed.hpp"
#include "scenes/characters/CharacterTop.hpp"
#include "scenes/menu/PlayerInfo.hpp"
#include "scenes/news/InformationList.hpp"
#include "shell/framework/OpenScenes.hpp"

#include <algorithm>

namespace {

/// By type. The game has no dispatches, avatars or drop modes.
constexpr std::array SCENE_TAGS{"Home",
                                "StoryTop",
                                "OnlineBattleTop",
                                "FriendBattleTop",
                                "DispatchTop",
                                "TrainingCategoryList",
                                "CharacterTop",
                                "CharacterSelect",
                                "EquipChange",
                                "EquipPowerup",
                                "SoulBoostBoardScene",
                                "SoulBoostCharacterSelect",
                                "GachaTop",
                                "Shop",
                                "PlayerInfo",
                                "FriendList",
                                "InformationList",
                                "AvatorCustomize",
                                "ExchangeShop",
                                "MissionListAll",
                                "StoryList",
                                "StoryDetail",
                                "ItemDropMode",
                                "SNS",
                                "EquipCreate"};

/// Of the party, -1 when nobody is in it. What trains somebody at home would be missing to those who fight.
std::int32_t FirstFighter() {
    const Mirror::Party& parties = Player().party;
    const auto& members = parties.partyInfo.at(std::size_t(parties.activePartyIndex)).characters;
    const auto id = &Mirror::Party::PartyInfo::PartyCharacter::characterId;
    const auto first = std::ranges::find_if(members, [](std::int32_t member) { return member >= 0; }, id);
    return first == members.end() ? -1 : first->characterId;
}

}

bool MissionFunction::HasScene(std::int32_t type) {
    const std::string tag = type >= 0 && type < std::int32_t(SCENE_TAGS.size()) ? SCENE_TAGS[std::size_t(type)] : "";
    return type == LINK_ACCOUNT ? AccountCooperationDialog::IsOffered()
                                : Application::Current().GetScenes().HasFile(tag);
}

void MissionFunction::SceneJump(std::int32_t type, std::int32_t value) {
    const std::string tag = SCENE_TAGS.at(std::size_t(type));
    if (tag == InformationList::TAG || tag == PlayerInfo::TAG) { // they lie over other screens
        OpenDialog(tag);
        return;
    }
    if (tag == "StoryDetail") // the list in which the battle stands
        return BattleExit::Go(ExpectRow<story_master>(value, "想定外のstory_master_id:{0}")->story_master_id);
    if (tag == CharacterTop::TAG)
        if (const std::int32_t friendId = value == 0 ? FirstFighter() : value; friendId > 0)
            return CharacterDetailed::Open(friendId);
    if (tag == "MissionListAll")
        MissionManager::Instance()->currentMissionType = MissionType(value);
    TapTo(tag);
}
