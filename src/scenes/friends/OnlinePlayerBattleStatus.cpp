#include "scenes/friends/OnlinePlayerBattleStatus.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/FriendFunction.hpp"
#include "requests/OnlineFunction.hpp"
#include "rules/battle/CharacterMasterProxy.hpp"
#include "rules/equipment/BoostFunction.hpp"
#include "scenes/characters/NvCharacterParty.hpp"
#include "scenes/equipment/PartyEquipDetailDialog.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/framework/WayBack.hpp"
#include "shell/util/Utility.hpp"

using namespace Zephyk::Api;

namespace {

std::int64_t OwnId() {
    return Saves().userData.Uid();
}

}

void OnlinePlayerBattleStatus::Setup(std::int32_t newSeasonId, std::int64_t newUserId) {
    seasonId = newSeasonId;
    userId = newUserId;
}

Routine OnlinePlayerBattleStatus::Load() {
    SetBack(Free(&WayBack::GoBack));
    co_yield ClientRequest::GetPlayerBattleStatus(
        {.userId = userId != 0 ? userId : OwnId(), .seasonId = seasonId},
        Bound(this, [this](const GetPlayerBattleStatusResponse& reply) { response = reply; }));
    const bool isOwn = response.userId == OwnId();
    const bool isFriend = Player().friends.IsFriend(response.userId);
    loginText->GetGameObject().SetActive(!isOwn);
    friendButton->GetGameObject().SetActive(!isOwn && !isFriend);
    loginText->SetText(OnlineFunction::GetLoginInfo(response.lastAccess));
    nameText->SetText(response.playerName.Text());
    levelText->SetText(std::to_string(response.zlv));
    rankIcon->Setup(response.playerRank);
    rankText->SetText(OnlineFunction::GetRankName(response.playerRank));
    rpText->SetText(Localized("ONL_0008", {Utility::NumberText(response.ratingPoint)}));
    ShowParty();
}

void OnlinePlayerBattleStatus::ShowParty() {
    std::vector<BattleCharacterInfo> party = response.battleCharacterList;
    std::erase_if(party, [](const BattleCharacterInfo& member) { return member.characterId < 0; });
    std::vector<std::optional<CharacterMasterProxy>> characters;
    icons.Show(iconItem, party, [&](NvCharacterIcon& icon, const BattleCharacterInfo& member) {
        icon.Setting(member.characterId, member.charaRank,
                     BoostFunction::GetBoostRank(member.characterId, member.charaLevel), false, false);
        icon.ViewLevel(member.charaLevel, false);
        characters.emplace_back(std::in_place, member.characterId, -1,
                                CharacterMasterProxy::Growth{.level = member.charaLevel, .rank = member.charaRank});
    });
    NvCharacterPartyNodeBase::ShowCosmos(cosmoTexts, OnlineFunction::GetCosmos(characters));
}

/// The ranking is kept for the way back. Whoever goes elsewhere doesn't need it any more.
void OnlinePlayerBattleStatus::DoneEnd() {
    if (const std::string ranking = WayBack::Instance()->Behind(); SceneRoot::Instance()->NextSceneTag() != ranking)
        SceneRoot::Instance()->AddDeleteReservationScene(ranking);
    SceneBase::DoneEnd();
}

void OnlinePlayerBattleStatus::OnClickEquip() {
    OpenDialog<PartyEquipDetailDialog>(
        [party = response.battleCharacterList](PartyEquipDetailDialog& dialog) { dialog.Setting(party); });
}

void OnlinePlayerBattleStatus::OnClickFriend() {
    Act(FriendFunction::RequestFriend({response.userId, response.playerName.Text()}, Bound(this, [this](bool isAsked) {
                                          if (!isAsked)
                                              return;
                                          friendButtonText->UpdateLocalize("FRI_0008");
                                          friendButton->Disable(true);
                                      })));
}
