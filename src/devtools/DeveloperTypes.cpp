#include "devtools/DeveloperTypes.hpp"

#include "devtools/AssetLoadProfile.hpp"
#include "devtools/BattleChecker.hpp"
#include "devtools/BattleDummyForOutgame.hpp"
#include "devtools/DebugBattleRecord.hpp"
#include "devtools/DebugCharacterSelectViewer.hpp"
#include "devtools/DebugEquipSelectorScene.hpp"
#include "devtools/DebugTop.hpp"
#include "devtools/GachaProductionOrvel.hpp"
#include "devtools/overlay/DebugRoot.hpp"
#include "devtools/samples/Samples.hpp"
#include "devtools/viewers/CardIllustTest.hpp"
#include "devtools/viewers/DebugCharacterModelViewer.hpp"
#include "devtools/viewers/DebugDemoProductionViewer.hpp"
#include "devtools/viewers/ImageChangeTest.hpp"
#include "devtools/viewers/ResolutionTest.hpp"
#include "devtools/viewers/SoundTests.hpp"
#include "devtools/viewers/StoryDemoTest.hpp"
#include "engine/loading/SceneFiller.hpp"

void AddDeveloperTypes(TypeTable& types) {
    types.Add<AssetLoadProfile, BattleChecker, BattleCheckerStoryItem, BattleDummyForOutgame, CardIllustTest,
              Samples::CharaInfoTest, Samples::ComponetSample, CueSteps, DebugAssetLoadHistoryView, DebugBattleRecord,
              DebugCharacterIcon, DebugCharacterModelViewer, DebugCharacterSelectViewer, DebugDemoProductionViewer,
              DebugEquipSelectorScene, DebugErrorHistoryView, DebugFrameValueVisualizer, DebugLPLoadKeeper,
              DebugMemoryGage, DebugRoot, DebugSceneWatch, DebugTop, EtcSoundTest, GachaProductionOrvel, GashaSoundTest,
              ImageChangeTest, Samples::LimitedInfiniteScrollTest, Samples::LimitedInfiniteScrollTestItem,
              ModelCharacterCard, ResolutionTest, ScreenCapture, Samples::ScreenTest, StatisticsDrawer, StoryDemoTest,
              Samples::TakeoverTest>();
}
