#include "scenes/tour/TourTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/tour/TourButtons.hpp"
#include "scenes/tour/TourCast.hpp"
#include "scenes/tour/TourDialogs.hpp"
#include "scenes/tour/TourIllustration.hpp"
#include "scenes/tour/TourItems.hpp"
#include "scenes/tour/TourLists.hpp"
#include "scenes/tour/TourMenu.hpp"
#include "scenes/tour/TourNumbers.hpp"
#include "scenes/tour/TourScreen.hpp"
#include "scenes/tour/TourSounds.hpp"
#include "scenes/tour/TourTexts.hpp"
#include "scenes/tour/TourTouch.hpp"

void AddTourTypes(TypeTable& types) {
    types.Add<TourButtons>("TourButtons");
    types.Add<TourCard>("TourCard");
    types.Add<TourCast>("TourCast");
    types.Add<TourDialogs>("TourDialogs");
    types.Add<TourIllustration>("TourIllustration");
    types.Add<TourItemCell>("TourItemCell");
    types.Add<TourItems>("TourItems");
    types.Add<TourLists>("TourLists");
    types.Add<TourMenu>("TourMenu");
    types.Add<TourNameDialog>("TourNameDialog");
    types.Add<TourNumbers>("TourNumbers");
    types.Add<TourRow>("TourRow");
    types.Add<TourScreen>("TourScreen");
    types.Add<TourSounds>("TourSounds");
    types.Add<TourTexts>("TourTexts");
    types.Add<TourTouch>("TourTouch");
}
