#include "scenes/story/StoryTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/story/RecoveryMethodDialogs.hpp"
#include "scenes/story/StoryDetail.hpp"
#include "scenes/story/StoryList.hpp"
#include "scenes/story/StorySkipTicketDialog.hpp"
#include "scenes/story/StoryTop.hpp"

void AddStoryTypes(TypeTable& types) {
    types.Add<RecoveryMethodCountDialog, RecoveryMethodSelectDialog, RecoveryMethodSelectItem, StorySkipTicketDialog,
              StoryDetail, StoryList, StoryTop>();
}
