#include "scenes/GameTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "engine/ui/ToolkitTypes.hpp"
#include "scenes/startup/TitleSpriteData.hpp"
#include "scenes/tour/TourScreen.hpp"
#include "shell/ShellTypes.hpp"

TypeTable GameTypes() {
    TypeTable types;
    AddToolkitTypes(types);
    AddShellTypes(types);
    types.Add<TourScreen>("TourScreen");
    types.AddData<TitleSpriteData>("TitleSpriteData");
    return types;
}
