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
    types.Add<BattleCutin>("BattleCutin");
    types.Add<OpponentPanel>("OpponentPanel");
    types.Add<OnlineSelect>("OnlineSelect");
    types.Add<Select6_3>("Select6_3");
    types.Add<BeforeBattleLoad>("BeforeBattleLoad");
    types.Add<Battle>("Battle");
    types.Add<BattleResultStory>("BattleResultStory");
    types.Add<BattleResultChallengeComplete>("BattleResultChallengeComplete");
    types.Add<StoryResultCharacterItem>("StoryResultCharacterItem");
    types.Add<StoryResultRewardItem>("StoryResultRewardItem");
    types.Add<StoryResultChallengeItem>("StoryResultChallengeItem");
    types.Add<StoryBattlePauseDialog>("StoryBattlePauseDialog");
    types.Add<GetFriendshipRewardDialog>("GetFriendshipRewardDialog");
}
