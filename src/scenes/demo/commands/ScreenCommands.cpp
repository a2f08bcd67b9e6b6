#include "data/texts/LanguageMasterData.hpp"
#include "engine/Application.hpp"
#include "engine/animation/Tweens.hpp"
#include "scenes/demo/StoryDemoPlace.hpp"
#include "scenes/demo/commands/CustomCommands.hpp"

namespace {

/// The name of the place; nothing hides it.
class CustomAdvCommandPlace : public CustomCommand {
public:
    using CustomCommand::CustomCommand;

    Routine Act(Ref<AdvEngine> engine) override {
        AdvGraphics& graphics = *Scene(engine).graphics;
        const std::string name = row.Get("Arg1");
        if (!name.empty())
            graphics.Draw("Place", {.fileType = "Place"}, "Screen");
        if (auto* const place = graphics.Find<StoryDemoPlace>("Place"))
            name.empty() ? place->Hide() : place->Show(Localized(name));
        co_return;
    }
};

class CustomAdvCommandSetStage : public CustomCommand {
public:
    explicit CustomAdvCommandSetStage(const AdvRow& row) : CustomCommand(row), name(row.Need("Arg1")) {}

    Routine Act(Ref<AdvEngine> engine) override {
        GeneralStage& stage = *Scene(engine).place->stage;
        stage.Dispose();
        Answer built;
        stage.CreateBgByDemo3D(name, false, built.Hand());
        co_yield built;
    }

private:
    const std::string name;
};

class ShakeCommand : public CustomCommand {
public:
    using CustomCommand::CustomCommand;

    Routine Act(Ref<AdvEngine> engine) override {
        const auto held = engine->HoldInput();
        Tweens& tweens = Application::Current().GetTweens();
        const StoryDemoManager& scene = Scene(engine);
        tweens.Start(Shake(scene.graphics->GetTransform(), 26, 0.45f));
        co_yield tweens.Start(Shake(scene.place->shown->GetTransform(), 26, 0.45f));
    }
};

}

void AddScreenCommands(CustomCommands& commands) {
    commands["Place"] = MakeCommand<CustomAdvCommandPlace>;
    commands["SetStage"] = MakeCommand<CustomAdvCommandSetStage>;
    commands["Shake"] = MakeCommand<ShakeCommand>;
}
