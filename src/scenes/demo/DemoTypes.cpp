#include "scenes/demo/DemoTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/demo/AdvGraphicObjectCharacter.hpp"
#include "scenes/demo/DemoProduction.hpp"
#include "scenes/demo/NovirStoryDemo.hpp"
#include "scenes/demo/StoryDemoEmotion.hpp"
#include "scenes/demo/StoryDemoPlace.hpp"

void AddDemoTypes(TypeTable& types) {
    types.Add<AdvEngine>("AdvEngine");
    types.Add<AdvGraphicObjectCharacter>("AdvGraphicObjectCharacter");
    types.Add<AdvGraphics>("AdvGraphics");
    types.Add<AdvSounds>("AdvSounds");
    types.Add<DemoProduction>("DemoProduction");
    types.Add<NovirStoryDemo>("NovirStoryDemo");
    types.Add<RunningText>("RunningText");
    types.Add<StoryDemoEmotion>("StoryDemoEmotion");
    types.Add<StoryDemoManager>("StoryDemoManager");
    types.Add<StoryDemoPlace>("StoryDemoPlace");

    types.AddData<StoryDemoMasterData>("StoryDemoMasterData");
    types.AddData<StoryDemoScenarioData>("StoryDemoScenarioData");
}
