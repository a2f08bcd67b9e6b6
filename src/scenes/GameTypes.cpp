#include "scenes/GameTypes.hpp"

#include "data/DataTypes.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "engine/ui/ToolkitTypes.hpp"
#include "scenes/startup/InitialLoad.hpp"
#include "scenes/tour/TourScreen.hpp"
#include "shell/ShellTypes.hpp"

TypeTable GameTypes() {
    TypeTable types;
    AddToolkitTypes(types);
    AddDataTypes(types);
    AddShellTypes(types);
    types.Add<InitialLoad>("InitialLoad");
    types.Add<TourScreen>("TourScreen");
    return types;
}
