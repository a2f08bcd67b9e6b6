#include "scenes/GameTypes.hpp"

#include "battle/BattleTypes.hpp"
#include "data/DataTypes.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "engine/ui/ToolkitTypes.hpp"
#include "scenes/startup/InitialLoad.hpp"
#include "scenes/startup/TitleSpriteData.hpp"
#include "scenes/tour/TourBattle.hpp"
#include "scenes/tour/TourButtons.hpp"
#include "scenes/tour/TourDialogs.hpp"
#include "scenes/tour/TourMenu.hpp"
#include "scenes/tour/TourScreen.hpp"
#include "scenes/tour/TourSounds.hpp"
#include "scenes/tour/TourTexts.hpp"
#include "scenes/tour/TourTouch.hpp"
#include "shell/ShellTypes.hpp"

TypeTable GameTypes() {
    TypeTable types;
    AddToolkitTypes(types);
    AddDataTypes(types);
    AddBattleTypes(types);
    AddShellTypes(types);
    types.Add<InitialLoad>("InitialLoad");
    types.Add<TourBattle>("TourBattle");
    types.Add<TourButtons>("TourButtons");
    types.Add<TourDialogs>("TourDialogs");
    types.Add<TourMenu>("TourMenu");
    types.Add<TourNameDialog>("TourNameDialog");
    types.Add<TourScreen>("TourScreen");
    types.Add<TourSounds>("TourSounds");
    types.Add<TourTexts>("TourTexts");
    types.Add<TourTouch>("TourTouch");
    types.AddData<TitleSpriteData>("TitleSpriteData");
    return types;
}
