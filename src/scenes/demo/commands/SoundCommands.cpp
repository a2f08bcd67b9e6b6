#include "scenes/demo/commands/CustomCommands.hpp"

namespace {

class CustomAdvCommandPlaySound : public CustomCommand {
public:
    explicit CustomAdvCommandPlaySound(const AdvRow& row) : CustomCommand(row), label(row.Need("Arg1")) {}

    Routine Act(Ref<AdvEngine> engine) override {
        Scene(engine).sounds->Play(AdvSounds::SE, label);
        co_return;
    }

private:
    const std::string label;
};

}

void AddSoundCommands(CustomCommands& commands) {
    commands["PlaySound"] = MakeCommand<CustomAdvCommandPlaySound>;
}
