#include "scenes/characters/CharacterTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "rules/characters/MasterCharacterId.hpp"
#include "rules/characters/NvCharacterTempData.hpp"
#include "scenes/characters/BuffController.hpp"
#include "scenes/characters/CharacterBonusDialog.hpp"
#include "scenes/characters/CharacterDetailPopup.hpp"
#include "scenes/characters/CharacterDetailed.hpp"
#include "scenes/characters/CharacterListScene.hpp"
#include "scenes/characters/CharacterLvupDone.hpp"
#include "scenes/characters/CharacterLvupScene.hpp"
#include "scenes/characters/CharacterModelViewer.hpp"
#include "scenes/characters/CharacterRankList.hpp"
#include "scenes/characters/CharacterSearchPopup.hpp"
#include "scenes/characters/CharacterSelect.hpp"
#include "scenes/characters/CharacterSkillDetailPopup.hpp"
#include "scenes/characters/CharacterSkillLvupScene.hpp"
#include "scenes/characters/CharacterTop.hpp"
#include "scenes/characters/FriendsNode.hpp"
#include "scenes/characters/NvCharacterList.hpp"
#include "scenes/characters/NvCharacterParty.hpp"
#include "scenes/characters/RankUpStatusUpDetailDialog.hpp"
#include "scenes/characters/ScrollContent.hpp"
#include "scenes/characters/TeamSkillDetailPopup.hpp"
#include "scenes/characters/TeamingPopup.hpp"
#include "scenes/characters/UICharacterCircle.hpp"

void AddCharacterTypes(TypeTable& types) {
    types.Add<BuffController>("BuffController");
    types.Add<CharacterBonusBodyNode>("CharacterBonusBodyNode");
    types.Add<CharacterBonusDialog>("CharacterBonusDialog");
    types.Add<CharacterBonusLabelNode>("CharacterBonusLabelNode");
    types.Add<CharacterCard>("CharacterCard");
    types.Add<CharacterDetailPopup>("CharacterDetailPopup");
    types.Add<CharacterDetailed>("CharacterDetailed");
    types.Add<CharacterDetailedNomal>("CharacterDetailedNomal");
    types.Add<CharacterDetailedPickUp>("CharacterDetailedPickUp");
    types.Add<CharacterIntroduction>("CharacterIntroduction");
    types.Add<CharacterListScene>("CharacterListScene");
    types.Add<CharacterLvupDone>("CharacterLvupDone");
    types.Add<CharacterLvupScene>("CharacterLvupScene");
    types.Add<CharacterModelViewer>("CharacterModelViewer");
    types.Add<CharacterRankList>("CharacterRankList");
    types.Add<CharacterRankListNode>("CharacterRankListNode");
    types.Add<CharacterSearchPopup>("CharacterSearchPopup");
    types.Add<CharacterSelect>("CharacterSelect");
    types.Add<CharacterSkillDetailPopup>("CharacterSkillDetailPopup");
    types.Add<CharacterSkillLvupConfirmation>("CharacterSkillLvupConfirmation");
    types.Add<CharacterSkillLvupNode>("CharacterSkillLvupNode");
    types.Add<CharacterSkillLvupScene>("CharacterSkillLvupScene");
    types.Add<CharacterTop>("CharacterTop");
    types.Add<EnemySkillDetailPopup>("EnemySkillDetailPopup");
    types.Add<FriendsNode>("FriendsNode");
    types.Add<NvCharacterList>("NvCharacterList");
    types.Add<NvCharacterListL>("NvCharacterListL");
    types.Add<NvCharacterListIcon>("NvCharacterListIcon");
    types.Add<NvCharacterParty>("NvCharacterParty");
    types.Add<NvCharacterSelectPartyNode>("NvCharacterSelectPartyNode");
    types.Add<NvCharacterTopPartyNode>("NvCharacterTopPartyNode");
    types.Add<NvFriendBattleLobbyPartyNode>("NvFriendBattleLobbyPartyNode");
    types.Add<NvCharacterTempData>("NvCharacterTempData");
    types.Add<NvStoryDetailPartyNode>("NvStoryDetailPartyNode");
    types.Add<ParameterBox>("ParameterBox");
    types.Add<RankUpStatusUpDetailDialog>("RankUpStatusUpDetailDialog");
    types.Add<ScrollContent>("ScrollContent");
    types.Add<TeamSkillDetailPopup>("TeamSkillDetailPopup");
    types.Add<TeamSkillDetailPopupItemNode>("TeamSkillDetailPopupItemNode");
    types.Add<TeamingPopup>("TeamingPopup");
    types.Add<UICharacterCircle>("UICharacterCircle");
    types.AddData<MasterCharacterId>("MasterCharacterId");
}
