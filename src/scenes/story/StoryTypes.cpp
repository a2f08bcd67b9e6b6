#include "scenes/story/StoryTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/story/RecoveryMethodDialogs.hpp"
#include "scenes/story/StorySkipTicketDialog.hpp"

void AddStoryTypes(TypeTable& types) {
    types.Add<RecoveryMethodCountDialog>("RecoveryMethodCountDialog");
    types.Add<RecoveryMethodSelectDialog>("RecoveryMethodSelectDialog");
    types.Add<RecoveryMethodSelectItem>("RecoveryMethodSelectItem");
    types.Add<StorySkipTicketDialog>("StorySkipTicketDialog");
}
