#include "scenes/startup/StartupTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/startup/InitialLoad.hpp"
#include "scenes/startup/TitleSpriteData.hpp"

void AddStartupTypes(TypeTable& types) {
    types.Add<InitialLoad>("InitialLoad");
    types.AddData<TitleSpriteData>("TitleSpriteData");
}
