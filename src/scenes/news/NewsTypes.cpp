#include "scenes/news/NewsTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/news/InformationDetail.hpp"
#include "scenes/news/MaintenanceInformation.hpp"

void AddNewsTypes(TypeTable& types) {
    types.Add<InformationDetail, InformationList, MaintenanceInformation>();
}
