#include "scenes/battle/BattleSceneTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/battle/BattleResultChallengeComplete.hpp"
#include "scenes/battle/BattleResultStory.hpp"
#include "scenes/battle/BattleScene.hpp"
#include "scenes/battle/BeforeBattleLoad.hpp"
#include "scenes/battle/GetFriendshipRewardDialog.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "scenes/battle/StoryBattlePauseDialog.hpp"

void AddBattleSceneTypes(TypeTable& types) {
    types.Add<BattleCutin, OpponentPanel, OnlineSelect, Select6_3, BeforeBattleLoad, Battle, BattleResultStory,
              BattleResultChallengeComplete, StoryResultCharacterItem, StoryResultRewardItem, StoryResultChallengeItem,
              StoryBattlePauseDialog, GetFriendshipRewardDialog>();
}
