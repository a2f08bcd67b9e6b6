#include "engine/loading/Template.hpp"
#include "scenes/demo/StoryDemoEmotion.hpp"
#include "scenes/demo/commands/CustomCommands.hpp"

#include <stdexcept>

namespace {

/// Somebody comes in at a layer, or only looks different.
class CustomAdvCommandCharacter : public CustomCommand {
public:
    explicit CustomAdvCommandCharacter(const AdvRow& row) : CustomCommand(row), name(row.Need("Arg1")) {}

    Routine Act(Ref<AdvEngine> engine) override {
        AdvGraphics& graphics = *Scene(engine).graphics;
        const std::string layer = row.Get("Arg3");
        Ref<AdvGraphicObject> person = graphics.Find(name);
        if (!person && layer.empty())
            throw std::runtime_error(name + " isn't here");
        if (!person || !layer.empty())
            person = &graphics.Draw(name, {.fileType = "Character", .id = name}, layer, row.Number("Arg6", 0.3f));
        person->SetCommandArg(row);
        while (person && !person->IsReady())
            co_yield NextFrame;
    }

private:
    const std::string name;
};

class CustomAdvCommandCharacterOff : public CustomCommand {
public:
    explicit CustomAdvCommandCharacterOff(const AdvRow& row) : CustomCommand(row), name(row.Need("Arg1")) {}

    Routine Act(Ref<AdvEngine> engine) override {
        if (AdvGraphicObject* const person = Scene(engine).graphics->Find(name))
            person->FadeOut(row.Number("Arg6", 0.3f));
        co_return;
    }

private:
    const std::string name;
};

/// A mark over a head.
class CustomAdvCommandPlayEmotion : public CustomCommand {
public:
    explicit CustomAdvCommandPlayEmotion(const AdvRow& row)
        : CustomCommand(row), name(row.Need("Arg1")), emotion(row.Need("Arg2")) {}

    Routine Act(Ref<AdvEngine> engine) override {
        const AdvGraphicObject* const person = Scene(engine).graphics->Find(name);
        if (!person)
            co_return;
        auto& mark = Instantiate(Template<StoryDemoEmotion>{"demo/Emotion"}, person->GetGameObject());
        mark.Init(emotion, {person->GetTransform().Parent()->anchoredPosition.x > 0 ? 70.0f : 230.0f, 710});
        co_yield mark.Play();
    }

private:
    const std::string name, emotion;
};

}

void AddCharacterCommands(CustomCommands& commands) {
    commands["Character"] = MakeCommand<CustomAdvCommandCharacter>;
    commands["CharacterOff"] = MakeCommand<CustomAdvCommandCharacterOff>;
    commands["PlayEmotion"] = MakeCommand<CustomAdvCommandPlayEmotion>;
}
