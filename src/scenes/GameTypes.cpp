#include "scenes/GameTypes.hpp"

#include "battle/BattleTypes.hpp"
#include "data/DataTypes.hpp"
#include "engine/ui/ToolkitTypes.hpp"
#include "scenes/startup/StartupTypes.hpp"
#include "scenes/tour/TourTypes.hpp"
#include "shell/ShellTypes.hpp"

TypeTable GameTypes() {
    TypeTable types;
    AddToolkitTypes(types);
    AddDataTypes(types);
    AddBattleTypes(types);
    AddShellTypes(types);
    AddStartupTypes(types);
    AddTourTypes(types);
    return types;
}
