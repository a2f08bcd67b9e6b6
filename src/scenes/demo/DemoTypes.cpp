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
    types.Add<AdvEngine>("AdvEngine");
    types.Add<AdvEngineStarterOrigin>("AdvEngineStarterOrigin");
    types.Add<AdvExtraPageController>("AdvExtraPageController");
    types.Add<AdvGraphicObject>("AdvGraphicObject");
    types.Add<AdvGraphicObjectCharacter>("AdvGraphicObjectCharacter");
    types.Add<AdvGraphicObjectCutin>("AdvGraphicObjectCutin");
    types.Add<AdvGraphicObjectMask>("AdvGraphicObjectMask");
    types.Add<AdvGraphicObjectProduction>("AdvGraphicObjectProduction");
    types.Add<AdvGraphics>("AdvGraphics");
    types.Add<AdvMessageWindow>("AdvMessageWindow");
    types.Add<AdvSounds>("AdvSounds");
    types.Add<DemoProduction>("DemoProduction");
    types.Add<EventDemo>("EventDemo");
    types.Add<EventNoticeDemoScene>("EventNoticeDemoScene");
    types.Add<MainDemoPlay>("MainDemoPlay");
    types.Add<NovirStoryDemo>("NovirStoryDemo");
    types.Add<RunningText>("RunningText");
    types.Add<StoryDemoBackLog>("StoryDemoBackLog");
    types.Add<StoryDemoBackLogManager>("StoryDemoBackLogManager");
    types.Add<StoryDemoCutinBase>("StoryDemoCutinBase");
    types.Add<StoryDemoCutinImage>("StoryDemoCutinImage");
    types.Add<StoryDemoEmotion>("StoryDemoEmotion");
    types.Add<StoryDemoEventNotice>("StoryDemoEventNotice");
    types.Add<StoryDemoManager>("StoryDemoManager");
    types.Add<StoryDemoMessageWindowController>("StoryDemoMessageWindowController");
    types.Add<StoryDemoPlace>("StoryDemoPlace");
    types.Add<StoryDemoTitle>("StoryDemoTitle");
    types.Add<StoryDemoToBeContinued>("StoryDemoToBeContinued");

    types.AddData<StoryDemoMasterData>("StoryDemoMasterData");
    types.AddData<StoryDemoScenarioData>("StoryDemoScenarioData");
}
