#include "scenes/demo/commands/CustomCommands.hpp"

std::shared_ptr<AdvCommand> CreateCustomCommand(const AdvRow& row) {
    static const CustomCommands COMMANDS = [] {
        CustomCommands commands;
        AddCharacterCommands(commands);
        AddCutinCommands(commands);
        AddFilmCommands(commands);
        AddGuiCommands(commands);
        AddScreenCommands(commands);
        AddSoundCommands(commands);
        return commands;
    }();
    const auto found = COMMANDS.find(row.command);
    return found == COMMANDS.end() ? nullptr : found->second(row);
}
