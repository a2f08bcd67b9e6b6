#include "scenes/demo/DemoTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/demo/AdvEngineStarterOrigin.hpp"
#include "scenes/demo/AdvExtraPageController.hpp"
#include "scenes/demo/AdvGraphicObjectCharacter.hpp"
#include "scenes/demo/AdvGraphicObjectCutin.hpp"
#include "scenes/demo/AdvGraphicObjectMask.hpp"
#include "scenes/demo/AdvGraphicObjectProduction.hpp"
#include "scenes/demo/DemoProduction.hpp"
#include "scenes/demo/EventNoticeDemoScene.hpp"
#include "scenes/demo/MainDemoPlay.hpp"
#include "scenes/demo/NovirStoryDemo.hpp"
#include "scenes/demo/StoryDemoBackLogManager.hpp"
#include "scenes/demo/StoryDemoEmotion.hpp"
#include "scenes/demo/StoryDemoEventNotice.hpp"
#include "scenes/demo/StoryDemoMessageWindowController.hpp"
#include "scenes/demo/StoryDemoPlace.hpp"
#include "scenes/demo/StoryDemoTitle.hpp"
#include "scenes/demo/StoryDemoToBeContinued.hpp"

void AddDemoTypes(TypeTable& types) {
    types.Add<AdvEngine, AdvEngineStarterOrigin, AdvExtraPageController, AdvGraphicObject, AdvGraphicObjectCharacter,
              AdvGraphicObjectCutin, AdvGraphicObjectMask, AdvGraphicObjectProduction, AdvGraphics, AdvMessageWindow,
              AdvSounds, DemoProduction, EventDemo, EventNoticeDemoScene, MainDemoPlay, NovirStoryDemo, RunningText,
              StoryDemoBackLog, StoryDemoBackLogManager, StoryDemoCutinBase, StoryDemoCutinImage, StoryDemoEmotion,
              StoryDemoEventNotice, StoryDemoManager, StoryDemoMessageWindowController, StoryDemoPlace, StoryDemoTitle,
              StoryDemoToBeContinued>();

    types.AddData<StoryDemoMasterData, StoryDemoScenarioData>();
}
