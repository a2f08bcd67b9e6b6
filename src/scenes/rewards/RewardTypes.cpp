#include "scenes/rewards/RewardTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/rewards/DialogItemAcquisitionDialog.hpp"
#include "scenes/rewards/GachaCharaMedalDialog.hpp"
#include "scenes/rewards/GetOrRankUp.hpp"
#include "scenes/rewards/ItemListDialog.hpp"

void AddRewardTypes(TypeTable& types) {
    types.Add<DialogItemAcquisitionDialog, GachaCharaMedalDialog, GetOrRankUp, ItemListDialog, ItemListDialogIcon,
              PresentItemListItem>();
}
