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
    types.Add<AssetLoadProfile>("AssetLoadProfile");
    types.Add<BattleChecker>("BattleChecker");
    types.Add<BattleCheckerStoryItem>("BattleCheckerStoryItem");
    types.Add<BattleDummyForOutgame>("BattleDummyForOutgame");
    types.Add<CardIllustTest>("CardIllustTest");
    types.Add<Samples::CharaInfoTest>("CharaInfoTest");
    types.Add<Samples::ComponetSample>("ComponetSample");
    types.Add<CueSteps>("CueSteps");
    types.Add<DebugAssetLoadHistoryView>("DebugAssetLoadHistoryView");
    types.Add<DebugBattleRecord>("DebugBattleRecord");
    types.Add<DebugCharacterIcon>("DebugCharacterIcon");
    types.Add<DebugCharacterModelViewer>("DebugCharacterModelViewer");
    types.Add<DebugCharacterSelectViewer>("DebugCharacterSelectViewer");
    types.Add<DebugDemoProductionViewer>("DebugDemoProductionViewer");
    types.Add<DebugEquipSelectorScene>("DebugEquipSelectorScene");
    types.Add<DebugErrorHistoryView>("DebugErrorHistoryView");
    types.Add<DebugFrameValueVisualizer>("DebugFrameValueVisualizer");
    types.Add<DebugLPLoadKeeper>("DebugLPLoadKeeper");
    types.Add<DebugMemoryGage>("DebugMemoryGage");
    types.Add<DebugRoot>("DebugRoot");
    types.Add<DebugSceneWatch>("DebugSceneWatch");
    types.Add<DebugTop>("DebugTop");
    types.Add<EtcSoundTest>("EtcSoundTest");
    types.Add<GachaProductionOrvel>("GachaProductionOrvel");
    types.Add<GashaSoundTest>("GashaSoundTest");
    types.Add<ImageChangeTest>("ImageChangeTest");
    types.Add<Samples::LimitedInfiniteScrollTest>("LimitedInfiniteScrollTest");
    types.Add<Samples::LimitedInfiniteScrollTestItem>("LimitedInfiniteScrollTestItem");
    types.Add<ModelCharacterCard>("ModelCharacterCard");
    types.Add<ResolutionTest>("ResolutionTest");
    types.Add<ScreenCapture>("ScreenCapture");
    types.Add<Samples::ScreenTest>("ScreenTest");
    types.Add<StatisticsDrawer>("StatisticsDrawer");
    types.Add<StoryDemoTest>("StoryDemoTest");
    types.Add<Samples::TakeoverTest>("TakeoverTest");
}
