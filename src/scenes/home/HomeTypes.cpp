#include "scenes/home/HomeTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/home/EventBanner.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/home/LoginBonusBoard.hpp"
#include "scenes/home/LoginBonusFlow.hpp"
#include "scenes/home/SpecialLoginBonus.hpp"

void AddHomeTypes(TypeTable& types) {
    types.Add<EventBannerItem, Home, LoginBonusBoard, LoginBonusFlow, LoginBonusGetDialog, SpecialLoginBonus>();
}
