#include "scenes/GameTypes.hpp"

#include "battle/BattleTypes.hpp"
#include "data/DataTypes.hpp"
#include "engine/ui/ToolkitTypes.hpp"
#include "graphics/illustration/Illustrations.hpp"
#include "scenes/characters/CharacterTypes.hpp"
#include "scenes/home/HomeTypes.hpp"
#include "scenes/items/ItemTypes.hpp"
#include "scenes/menu/MenuTypes.hpp"
#include "scenes/presents/PresentTypes.hpp"
#include "scenes/rewards/RewardTypes.hpp"
#include "scenes/startup/StartupTypes.hpp"
#include "scenes/story/StoryTypes.hpp"
#include "scenes/tour/TourTypes.hpp"
#include "shell/ShellTypes.hpp"

TypeTable GameTypes() {
    TypeTable types;
    AddToolkitTypes(types);
    AddDataTypes(types);
    AddBattleTypes(types);
    AddShellTypes(types);
    AddIllustrationTypes(types);
    AddHomeTypes(types);
    AddItemTypes(types);
    AddCharacterTypes(types);
    AddMenuTypes(types);
    AddPresentTypes(types);
    AddRewardTypes(types);
    AddStartupTypes(types);
    AddStoryTypes(types);
    AddTourTypes(types);
    return types;
}

Content GameContent(const std::filesystem::path& folder) {
    Content content(folder);
    AddIllustrations(content);
    return content;
}
