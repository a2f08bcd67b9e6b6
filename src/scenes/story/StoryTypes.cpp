#include "scenes/story/StoryTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/story/RecoveryMethodDialogs.hpp"

void AddStoryTypes(TypeTable& types) {
    types.Add<RecoveryMethodCountDialog>("RecoveryMethodCountDialog");
    types.Add<RecoveryMethodSelectDialog>("RecoveryMethodSelectDialog");
    types.Add<RecoveryMethodSelectItem>("RecoveryMethodSelectItem");
}
