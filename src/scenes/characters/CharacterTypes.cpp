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
    types
        .Add<BuffController, CharacterBonusBodyNode, CharacterBonusDialog, CharacterBonusLabelNode, CharacterCard,
             CharacterDetailPopup, CharacterDetailed, CharacterDetailedNomal, CharacterDetailedPickUp,
             CharacterIntroduction, CharacterListScene, CharacterLvupDone, CharacterLvupScene, CharacterModelViewer,
             CharacterRankList, CharacterRankListNode, CharacterSearchPopup, CharacterSelect, CharacterSkillDetailPopup,
             CharacterSkillLvupConfirmation, CharacterSkillLvupNode, CharacterSkillLvupScene, CharacterTop,
             EnemySkillDetailPopup, FriendsNode, NvCharacterList, NvCharacterListL, NvCharacterListIcon,
             NvCharacterParty, NvCharacterSelectPartyNode, NvCharacterTopPartyNode, NvFriendBattleLobbyPartyNode,
             NvCharacterTempData, NvStoryDetailPartyNode, ParameterBox, RankUpStatusUpDetailDialog, ScrollContent,
             TeamSkillDetailPopup, TeamSkillDetailPopupItemNode, TeamingPopup, UICharacterCircle>();
    types.AddData<MasterCharacterId>();
}
