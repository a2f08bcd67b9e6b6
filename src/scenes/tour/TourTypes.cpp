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
#include "scenes/tour/TourPieces.hpp"
#include "scenes/tour/TourScreen.hpp"
#include "scenes/tour/TourSounds.hpp"
#include "scenes/tour/TourTexts.hpp"
#include "scenes/tour/TourTouch.hpp"

void AddTourTypes(TypeTable& types) {
    types.Add<TourButtons, TourCard, TourCast, TourDialogs, TourIllustration, TourItemCell, TourItems, TourLists,
              TourMenu, TourNameDialog, TourNumbers, TourPieces, TourRow, TourScreen, TourSounds, TourTexts,
              TourTouch>();
}
