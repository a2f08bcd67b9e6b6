#include "graphics/stage/PrepareModels.hpp"
#include "scenes/demo/StoryDemoEventNotice.hpp"
#include "scenes/demo/StoryDemoPlace.hpp"
#include "scenes/demo/StoryDemoTitle.hpp"
#include "scenes/demo/StoryDemoToBeContinued.hpp"
#include "scenes/demo/commands/CustomCommands.hpp"

namespace {

constexpr const char* SCREEN = "Screen";  // the layer before all others
constexpr std::uint32_t PLACE_SOUND = 91; // a custom id

/// What is drawn anew each time, from the template of its name.
template <class T>
T& Begin(StoryDemoManager& scene, const std::string& name) {
    if (AdvGraphicObject* const last = scene.graphics->Find(name))
        last->FadeOut(0);
    return dynamic_cast<T&>(scene.graphics->Draw(name, {.fileType = name}, SCREEN, 0));
}

/// A picture of the place, with its own sound.
class CustomAdvCommandSetBg : public CustomCommand {
public:
    explicit CustomAdvCommandSetBg(const AdvRow& row) : CustomCommand(row), label(row.Need("Arg1")) {}

    Routine Act(Ref<AdvEngine> engine) override {
        StoryDemoManager& scene = Scene(engine);
        const std::string layer = row.Get("Arg3", "Bg");
        const bool isStage = scene.place->shown->GetGameObject().Active();
        const float fadeTime = isStage ? 0 : row.Number("Arg6", 0.2f); // no older picture shows in between
        scene.ShowStage(false);
        for (AdvGraphicObject* const last : scene.graphics->All(layer))
            last->FadeOut(0, fadeTime); // under the new one
        scene.graphics->Draw(label, {.fileType = "Bg", .id = "demo/bg/" + label}, layer, fadeTime);
        scene.sounds->StopCustomId(PLACE_SOUND);
        if (row.Get("Arg2") != "false")
            scene.sounds->Play(AdvSounds::AMBIENCE, "BGS-" + label, PLACE_SOUND);
        co_return;
    }

private:
    const std::string label;
};

/// The same place in space. A battle has a stage already, and it stays.
class CustomAdvCommandSetStage : public CustomCommand {
public:
    explicit CustomAdvCommandSetStage(const AdvRow& row) : CustomCommand(row), name(row.Need("Arg1")) {}

    Routine Act(Ref<AdvEngine> engine) override {
        const Ref<StoryDemoManager> scene = &Scene(engine);
        if (scene->IsSet("already_stage"))
            co_return;
        co_yield PrepareModelsOf({}, name);
        scene->place->stage->Dispose();
        Answer built;
        scene->place->stage->CreateBgByDemo3D(name, false, built.Hand());
        co_yield built;
        scene->placeAngle = row.Vector("Arg3");
        scene->ShowStage(true);
    }

private:
    const std::string name;
};

class CustomAdvCommandStageOff : public CustomCommand {
public:
    using CustomCommand::CustomCommand;

    Routine Act(Ref<AdvEngine> engine) override {
        Scene(engine).ShowStage(false);
        co_return;
    }
};

/// Something that "graphics" describes, under a name of its own.
class AdvCommandSprite : public CustomCommand {
public:
    explicit AdvCommandSprite(const AdvRow& row)
        : CustomCommand(row), name(row.Need("Arg1")), label(row.Get("Arg2", name)) {}

    Routine Act(Ref<AdvEngine> engine) override {
        StoryDemoManager& scene = Scene(engine);
        AdvGraphic graphic = scene.Graphic(label);
        graphic.color = row.Get("Color", graphic.color);
        const float fadeTime = row.Number("Arg6", 0.2f);
        AdvGraphicObject* const last = scene.graphics->Find(name);
        if (last && last->Resource().color != graphic.color)
            last->FadeOut(fadeTime); // into the new one
        scene.graphics->Draw(name, graphic, row.Get("Arg3"), fadeTime).SetCommandArg(row);
        co_return;
    }

private:
    const std::string name, label;
};

class AdvCommandSpriteOff : public CustomCommand {
public:
    explicit AdvCommandSpriteOff(const AdvRow& row) : CustomCommand(row), name(row.Need("Arg1")) {}

    Routine Act(Ref<AdvEngine> engine) override {
        if (AdvGraphicObject* const object = Scene(engine).graphics->Find(name))
            object->FadeOut(row.Number("Arg6", 0.2f));
        co_return;
    }

private:
    const std::string name;
};

/// The name of the place; nothing hides it.
class CustomAdvCommandPlace : public CustomCommand {
public:
    using CustomCommand::CustomCommand;

    Routine Act(Ref<AdvEngine> engine) override {
        StoryDemoManager& scene = Scene(engine);
        const std::string name = row.Get("Arg1");
        if (!name.empty())
            Begin<StoryDemoPlace>(scene, "Place").Show(engine->language.LocalizeText(name));
        else if (auto* const place = scene.graphics->Find<StoryDemoPlace>("Place"))
            place->Hide();
        co_return;
    }
};

class CustomAdvCommandTitle : public CustomCommand {
public:
    using CustomCommand::CustomCommand;

    Routine Act(Ref<AdvEngine> engine) override {
        const Ref<StoryDemoTitle> title = &Begin<StoryDemoTitle>(Scene(engine), "Title");
        co_yield title->Play(engine->TextOf(row.Get("Text")), row.Number("Arg6", 1));
        if (title)
            title->FadeOut(0);
    }
};

class CustomAdvCommandToBeContinued : public CustomCommand {
public:
    using CustomCommand::CustomCommand;

    Routine Act(Ref<AdvEngine> engine) override {
        auto& card = Begin<StoryDemoToBeContinued>(Scene(engine), "ToBeContinued");
        co_yield card.Play(engine->TextOf(row.Get("Text", "STR_0110")), row.Number("Arg6", 0.5f));
    }
};

class CustomAdvCommandEventNotice : public CustomCommand {
public:
    using CustomCommand::CustomCommand;

    Routine Act(Ref<AdvEngine> engine) override {
        StoryDemoManager& scene = Scene(engine);
        const Ref<StoryDemoEventNotice> notice = &Begin<StoryDemoEventNotice>(scene, "EventNotice");
        co_yield notice->Play(engine->language.LocalizeText("STR_0111"), scene.sounds, row.Get("Voice"));
        if (notice)
            notice->FadeOut(0);
    }
};

}

void AddScreenCommands(CustomCommands& commands) {
    commands["EventNotice"] = MakeCommand<CustomAdvCommandEventNotice>;
    commands["Place"] = MakeCommand<CustomAdvCommandPlace>;
    commands["SetBg"] = MakeCommand<CustomAdvCommandSetBg>;
    commands["SetStage"] = MakeCommand<CustomAdvCommandSetStage>;
    commands["Sprite"] = MakeCommand<AdvCommandSprite>;
    commands["SpriteOff"] = MakeCommand<AdvCommandSpriteOff>;
    commands["StageOff"] = MakeCommand<CustomAdvCommandStageOff>;
    commands["Title"] = MakeCommand<CustomAdvCommandTitle>;
    commands["ToBeContinued"] = MakeCommand<CustomAdvCommandToBeContinued>;
}
