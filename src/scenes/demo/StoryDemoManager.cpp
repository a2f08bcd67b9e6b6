#include "scenes/demo/StoryDemoManager.hpp"

#include "scenes/demo/commands/CustomCommands.hpp"

void StoryDemoManager::Awake() {
    engine->AddCommands(CreateCustomCommand);
}
