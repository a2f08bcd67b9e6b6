#include "scenes/presents/PresentTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/presents/PresentBoxHistoryDialog.hpp"
#include "scenes/presents/PresentBoxScene.hpp"

void AddPresentTypes(TypeTable& types) {
    types.Add<PresentBoxHistoryDialog, PresentBoxItem, PresentBoxScene, PresentHistoryItem>();
}
