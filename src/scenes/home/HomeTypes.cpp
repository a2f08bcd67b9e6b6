#include "scenes/home/HomeTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/home/EventBanner.hpp"

void AddHomeTypes(TypeTable& types) {
    types.Add<EventBannerItem>("EventBannerItem");
}
