#pragma once

#include "scenes/demo/StoryDemoManager.hpp"

/// A command of the game's own. Each has a class in one of the files of this folder.
class CustomCommand : public AdvCommand {
public:
    explicit CustomCommand(const AdvRow& row) : AdvCommand(row), row(row) {}

protected:
    static StoryDemoManager& Scene(const Ref<AdvEngine>& engine) { return StoryDemoManager::Of(*engine); }

    const AdvRow row;
};

/// By the names of their rows.
using CustomCommands = std::map<std::string, std::shared_ptr<AdvCommand> (*)(const AdvRow& row)>;

template <class Command>
std::shared_ptr<AdvCommand> MakeCommand(const AdvRow& row) {
    return std::make_shared<Command>(row);
}

// A function for each file
void AddCharacterCommands(CustomCommands& commands);
void AddCutinCommands(CustomCommands& commands);
void AddFilmCommands(CustomCommands& commands);
void AddGuiCommands(CustomCommands& commands);
void AddScreenCommands(CustomCommands& commands);
void AddSoundCommands(CustomCommands& commands);

/// Nothing when there is no such command. Throws when the row doesn't say what the command needs.
std::shared_ptr<AdvCommand> CreateCustomCommand(const AdvRow& row);
