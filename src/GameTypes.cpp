#include "GameTypes.hpp"

#include "assets/AssetTypes.hpp"
#include "battle/BattleTypes.hpp"
#include "content/Tales.hpp"
#include "data/DataTypes.hpp"
#include "devtools/DeveloperTypes.hpp"
#include "engine/ui/ToolkitTypes.hpp"
#include "graphics/GraphicsTypes.hpp"
#include "graphics/character/CharacterAssets.hpp"
#include "graphics/illustration/Illustrations.hpp"
#include "hud/HudTypes.hpp"
#include "requests/RequestTypes.hpp"
#include "scenes/account/AccountTypes.hpp"
#include "scenes/battle/BattleSceneTypes.hpp"
#include "scenes/boards/BoardTypes.hpp"
#include "scenes/characters/CharacterTypes.hpp"
#include "scenes/demo/DemoTypes.hpp"
#include "scenes/equipment/EquipmentTypes.hpp"
#include "scenes/events/EventTypes.hpp"
#include "scenes/friends/FriendTypes.hpp"
#include "scenes/gacha/GachaTypes.hpp"
#include "scenes/home/HomeTypes.hpp"
#include "scenes/items/ItemTypes.hpp"
#include "scenes/menu/MenuTypes.hpp"
#include "scenes/missions/MissionTypes.hpp"
#include "scenes/news/NewsTypes.hpp"
#include "scenes/online/OnlineTypes.hpp"
#include "scenes/presents/PresentTypes.hpp"
#include "scenes/rewards/RewardTypes.hpp"
#include "scenes/shops/ShopTypes.hpp"
#include "scenes/startup/StartupTypes.hpp"
#include "scenes/story/StoryTypes.hpp"
#include "scenes/tour/TourTypes.hpp"
#include "scenes/tutorial/TutorialTypes.hpp"
#include "shell/ShellTypes.hpp"

TypeTable GameTypes() {
    TypeTable types;
    AddToolkitTypes(types);
    AddDataTypes(types);
    AddAssetTypes(types);
    AddRequestTypes(types);
    AddBattleTypes(types);
    AddHudTypes(types);
    AddShellTypes(types);
    AddGraphicsTypes(types);
    AddAccountTypes(types);
    AddDemoTypes(types);
    AddEventTypes(types);
    AddGachaTypes(types);
    AddHomeTypes(types);
    AddItemTypes(types);
    AddBoardTypes(types);
    AddCharacterTypes(types);
    AddMenuTypes(types);
    AddMissionTypes(types);
    AddNewsTypes(types);
    AddPresentTypes(types);
    AddRewardTypes(types);
    AddEquipmentTypes(types);
    AddFriendTypes(types);
    AddOnlineTypes(types);
    AddShopTypes(types);
    AddStartupTypes(types);
    AddStoryTypes(types);
    AddBattleSceneTypes(types);
    AddTourTypes(types);
    AddTutorialTypes(types);
    AddDeveloperTypes(types);
    return types;
}

Content GameContent(const std::filesystem::path& folder) {
    return GameContent(folder, [](const std::string& mistakes) { throw std::runtime_error(mistakes); });
}

Content GameContent(const std::filesystem::path& folder, const TellMistake& tell) {
    Content content(folder);
    AddIllustrations(content);
    AddCharacterModels(content);
    try {
        AddTales(content);
    } catch (const std::exception& error) {
        tell(error.what());
    }
    return content;
}
