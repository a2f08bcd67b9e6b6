#include "scenes/startup/StartupTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/startup/Attention.hpp"
#include "scenes/startup/InitialLoad.hpp"
#include "scenes/startup/LocalizeLoad.hpp"
#include "scenes/startup/Title.hpp"
#include "scenes/startup/TitleLoad.hpp"
#include "scenes/startup/TitleSpriteData.hpp"

void AddStartupTypes(TypeTable& types) {
    types.Add<InitialLoad>("InitialLoad");
    types.Add<LocalizeLoad>("LocalizeLoad");
    types.Add<Attention>("Attention");
    types.Add<Title>("Title");
    types.Add<TitleLoad>("TitleLoad");
    types.AddData<TitleSpriteData>("TitleSpriteData");
}
