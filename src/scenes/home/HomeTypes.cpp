#include "scenes/home/HomeTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/home/EventBanner.hpp"
#include "scenes/home/Home.hpp"

void AddHomeTypes(TypeTable& types) {
    types.Add<EventBannerItem>("EventBannerItem");
    types.Add<Home>("Home");
}
