#include "engine/Application.hpp"
#include "engine/assets/AssetSource.hpp"
#include "engine/loading/Template.hpp"
#include "scenes/demo/AdvExtraPageController.hpp"
#include "scenes/demo/AdvGraphicObjectCharacter.hpp"
#include "scenes/demo/StoryDemoEmotion.hpp"
#include "scenes/demo/commands/CustomCommands.hpp"

#include <sstream>
#include <stdexcept>

namespace {

/// Does something to somebody. Nothing happens when he isn't there.
class PersonCommand : public CustomCommand {
public:
    explicit PersonCommand(const AdvRow& row) : CustomCommand(row), name(row.Need("Arg1")) {}

    Routine Act(Ref<AdvEngine> engine) override {
        StoryDemoManager& scene = Scene(engine);
        if (auto* const person = scene.graphics->Find<AdvGraphicObjectCharacter>(name))
            Do(scene, *person);
        co_return;
    }

protected:
    virtual void Do(StoryDemoManager&, AdvGraphicObjectCharacter&) {}

    const std::string name;
};

/// Somebody comes in at a layer, or only looks different.
class CustomAdvCommandCharacter : public PersonCommand {
public:
    using PersonCommand::PersonCommand;

    Routine Act(Ref<AdvEngine> engine) override {
        StoryDemoManager& scene = Scene(engine);
        const std::string layer = row.Get("Arg3"), face = row.Get("Arg2", "calm");
        Ref<AdvGraphicObjectCharacter> person = scene.graphics->Find<AdvGraphicObjectCharacter>(name);
        if (!person && layer.empty())
            throw std::runtime_error(name + " isn't here");
        if (!layer.empty())
            person = dynamic_cast<AdvGraphicObjectCharacter*>(
                &scene.graphics->Draw(name, {.fileType = "Character", .id = name}, layer, row.Number("Arg6", 0.3f)));
        if (!person->figure->twin)
            person->figure->twin = scene.Painted(name);
        if (const AdvFace* const known = FindSetting(scene.master->faces, face))
            person->SetFace(*known);
        while (person && !person->IsReady())
            co_yield NextFrame;
    }
};

class CustomAdvCommandCharacterOff : public PersonCommand {
    using PersonCommand::PersonCommand;
    void Do(StoryDemoManager&, AdvGraphicObjectCharacter& person) override { person.FadeOut(row.Number("Arg6", 0.3f)); }
};

class CustomAdvCommandSetCharacterScale : public PersonCommand {
    using PersonCommand::PersonCommand;
    void Do(StoryDemoManager&, AdvGraphicObjectCharacter& person) override {
        person.SetCharaTextureScale(row.Vector("Arg2", {1, 1, 1}).Flat(), row.Vector("Arg3").Flat());
    }
};

class CustomAdvCommandResetCharacterScale : public PersonCommand {
    using PersonCommand::PersonCommand;
    void Do(StoryDemoManager&, AdvGraphicObjectCharacter& person) override { person.ResetCharaTextureScale(); }
};

class CustomAdvCommandSetCharacterFrame : public PersonCommand {
public:
    explicit CustomAdvCommandSetCharacterFrame(const AdvRow& row) : PersonCommand(row), maskName(row.Need("Arg2")) {}

private:
    void Do(StoryDemoManager&, AdvGraphicObjectCharacter& person) override { person.SetFrameTexture(maskName); }

    const std::string maskName;
};

class CustomAdvCommandResetCharacterFrame : public PersonCommand {
    using PersonCommand::PersonCommand;
    void Do(StoryDemoManager&, AdvGraphicObjectCharacter& person) override { person.ResetFrameTexture(); }
};

/// Takes a mark from "graphics" over somebody's head: the template "demo/<mark>" or, without one, its picture in a
/// bubble.
class CustomAdvCommandPlayEmotion : public PersonCommand {
public:
    explicit CustomAdvCommandPlayEmotion(const AdvRow& row) : PersonCommand(row), label(row.Need("Arg2")) {}

    Routine Act(Ref<AdvEngine> engine) override {
        StoryDemoManager& scene = Scene(engine);
        auto* const person = scene.graphics->Find<AdvGraphicObjectCharacter>(name);
        if (!person)
            co_return;
        const bool isOwn = Application::Current().GetAssets()->Has("templates/demo/" + label + ".json");
        auto& emotion =
            Instantiate(Template<StoryDemoEmotion>{isOwn ? "demo/" + label : "demo/Emotion"}, person->GetGameObject());
        if (!isOwn)
            emotion.sign->sprite = scene.Graphic(label).id;
        person->SetEmotion(emotion);
        scene.pages->UpdateCharacterLayer(name, true);
        co_yield emotion.Play();
    }

private:
    const std::string label;
};

/// The layer of somebody, or a named one.
class LayerCommand : public CustomCommand {
public:
    explicit LayerCommand(const AdvRow& row) : CustomCommand(row), name(row.Get("Arg1")) {
        if (name.empty())
            row.Need("Arg3");
    }

    Routine Act(Ref<AdvEngine> engine) override {
        AdvGraphics& graphics = *Scene(engine).graphics;
        const AdvGraphicObject* const person = graphics.Find(name);
        if (person || name.empty())
            Do(graphics, person ? person->LayerName() : row.Get("Arg3"));
        co_return;
    }

private:
    virtual void Do(AdvGraphics& graphics, const std::string& layer) = 0;

    const std::string name;
};

class CustomAdvCommandSetCanvasOrder : public LayerCommand {
public:
    explicit CustomAdvCommandSetCanvasOrder(const AdvRow& row) : LayerCommand(row) { row.Need("Arg2"); }

private:
    void Do(AdvGraphics& graphics, const std::string& layer) override {
        graphics.SetOrder(layer, int(row.Number("Arg2")));
    }
};

class CustomAdvCommandResetCanvasOrder : public LayerCommand {
    using LayerCommand::LayerCommand;
    void Do(AdvGraphics& graphics, const std::string& layer) override { graphics.ResetOrder(layer); }
};

class CustomAdvCommandResetCharacterFocus : public CustomCommand {
public:
    using CustomCommand::CustomCommand;

    Routine Act(Ref<AdvEngine> engine) override {
        Scene(engine).pages->ResetFocus();
        co_return;
    }
};

/// Who is lit whoever speaks: only these, or these, too.
template <bool IS_ADDING>
class CustomAdvCommandSetTalkCharacter : public CustomCommand {
public:
    explicit CustomAdvCommandSetTalkCharacter(const AdvRow& row) : CustomCommand(row) {
        std::istringstream all(row.Get("Arg1"));
        for (std::string name; std::getline(all, name, ',');)
            names.push_back(name);
    }

    Routine Act(Ref<AdvEngine> engine) override {
        AdvExtraPageController& pages = *Scene(engine).pages;
        if (!IS_ADDING)
            pages.SetTalkCharacters({});
        pages.AddTalkCharacters(names);
        co_return;
    }

private:
    std::vector<std::string> names;
};

}

void AddCharacterCommands(CustomCommands& commands) {
    commands["AddTalkCharacter"] = MakeCommand<CustomAdvCommandSetTalkCharacter<true>>;
    commands["Character"] = MakeCommand<CustomAdvCommandCharacter>;
    commands["CharacterFrame"] = MakeCommand<CustomAdvCommandSetCharacterFrame>;
    commands["CharacterOff"] = MakeCommand<CustomAdvCommandCharacterOff>;
    commands["CharacterScale"] = MakeCommand<CustomAdvCommandSetCharacterScale>;
    commands["PlayEmotion"] = MakeCommand<CustomAdvCommandPlayEmotion>;
    commands["ResetCanvasOrder"] = MakeCommand<CustomAdvCommandResetCanvasOrder>;
    commands["ResetCharacterFocus"] = MakeCommand<CustomAdvCommandResetCharacterFocus>;
    commands["ResetCharacterFrame"] = MakeCommand<CustomAdvCommandResetCharacterFrame>;
    commands["ResetCharacterScale"] = MakeCommand<CustomAdvCommandResetCharacterScale>;
    commands["SetCanvasOrder"] = MakeCommand<CustomAdvCommandSetCanvasOrder>;
    commands["SetTalkCharacter"] = MakeCommand<CustomAdvCommandSetTalkCharacter<false>>;
}
