#include "data/UserDataRoot.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/Application.hpp"
#include "engine/animation/Tweens.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/records/EnumNames.hpp"
#include "engine/text/ParseNumber.hpp"
#include "hud/ConditionStatusViewManager.hpp"
#include "hud/ToggleButtonViewManager.hpp"
#include "scenes/demo/AdvEngineStarterOrigin.hpp"
#include "scenes/demo/NovirStoryDemo.hpp"
#include "scenes/demo/commands/CustomCommands.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <set>
#include <sstream>
#include <stdexcept>

namespace {

/// Something of the told scene, by its name or path.
GameObject* FindGui(const StoryDemoManager& scene, const std::string& name) {
    const AdvGraphicObject* const object = scene.graphics->Find(name);
    return object ? &object->GetGameObject() : scene.graphics->GetGameObject().Parent()->Find(name);
}

Ref<SceneBase> FindScene(const std::string& tag) {
    const auto& scenes = SceneRoot::Instance()->LoadSceneList();
    const auto found = scenes.find(tag);
    return found == scenes.end() ? Ref<SceneBase>() : found->second;
}

/// Leaves something of the screens below free, until the player has tapped it.
class CustomAdvCommandTranslucent : public CustomCommand {
public:
    using CustomCommand::CustomCommand;

    Routine Act(Ref<AdvEngine> engine) override {
        NovirStoryDemo& told = *engine->GetGameObject().GetInParent<NovirStoryDemo>();
        if (row.Get("Arg1") != "On") {
            told.StopPointing();
            co_return;
        }
        GameObject *const object = FindObject("Arg5"), *const place = FindObject("Text");
        if (!object)
            told.Darken(ActiveScene(), true);
        else
            told.PointAt(*object, place ? *place : *object, row.Get("Arg2") == "Arrow",
                         {row.Vector("Arg6").Flat(), row.Vector("PageCtrl").Flat(),
                          TryParseNumber<float>(row.Get("WaitType")).value_or(0)});
    }

private:
    /// "Home/sceneObject/next": a scene, and the way to an object in it. Nothing for an empty column.
    GameObject* FindObject(const std::string& column) const {
        const std::string path = row.Get(column);
        const std::size_t slash = path.find('/');
        const Ref<SceneBase> scene = FindScene(path.substr(0, slash));
        GameObject* const object =
            scene && slash != std::string::npos ? scene->GetGameObject().Find(path.substr(slash + 1)) : nullptr;
        if (!object && !path.empty())
            Log("scenario", "there is nothing to point at: " + path);
        return object;
    }
};

/// Somebody who explains, at the edge of the screen.
class CustomAdvCommandNaviChara : public CustomCommand {
public:
    using CustomCommand::CustomCommand;

    Routine Act(Ref<AdvEngine> engine) override {
        constexpr const char* NAME = "NaviChara";
        const StoryDemoManager& scene = Scene(engine);
        AdvGraphicObject* const shown = scene.graphics->Find(NAME);
        if (row.Get("Arg1") == "On") {
            scene.graphics->Draw(NAME, scene.Graphic("guide " + row.Get("Arg2", "1")), "Screen");
            if (!shown)
                GeneralRoot::Instance()->PlaySe(SystemSound::PopUp);
        } else if (shown) {
            shown->FadeOut(0.2f);
        }
        co_return;
    }
};

/// Gives the player of a guided battle his switches.
class CustomAdvCommandControlUI : public CustomCommand {
public:
    using CustomCommand::CustomCommand;

    Routine Act(Ref<AdvEngine>) override {
        if (row.Number("Arg1", 1) != 1)
            co_return;
        if (ToggleButtonViewManager::IsExist())
            for (const auto* const toggle :
                 {&ToggleButtonViewManager::Instance()->autoPlay, &ToggleButtonViewManager::Instance()->fastForward})
                toggle->button->GetGameObject().SetActive(true);
        if (ConditionStatusViewManager::IsExist())
            ConditionStatusViewManager::Instance()->SetVisibleConditionStatus();
    }
};

/// Goes on once a screen is there.
class CustomAdvCommandWaitScene : public CustomCommand {
public:
    explicit CustomAdvCommandWaitScene(const AdvRow& row) : CustomCommand(row), tag(row.Need("Arg1")) {}

    Routine Act(Ref<AdvEngine>) override {
        if (const Ref<SceneBase> scene = FindScene(tag); scene && scene->GetSceneState() == SceneState::Wait)
            co_return;
        std::string& waiting = UserDataRoot::Instance()->runState.storyDemoWaitsForScene;
        waiting = tag;
        const Finally over([] { UserDataRoot::Instance()->runState.storyDemoWaitsForScene.clear(); });
        while (!UserDataRoot::Instance()->runState.storyDemoWaitsForScene.empty())
            co_yield NextFrame;
    }

private:
    const std::string tag;
};

/// What follows is read in another language, such as "French".
class CustomAdvCommandChangeLanguage : public CustomCommand {
public:
    explicit CustomAdvCommandChangeLanguage(const AdvRow& row)
        : CustomCommand(row), language(EnumNames<Language>::Parse(row.Need("Arg1"))) {}

    Routine Act(Ref<AdvEngine> engine) override {
        Scene(engine).starter->Speak(language);
        co_return;
    }

private:
    const Language language;
};

class CustomAdvCommandRotate : public CustomCommand {
public:
    explicit CustomAdvCommandRotate(const AdvRow& row) : CustomCommand(row), name(row.Need("Arg1")) {}

    Routine Act(Ref<AdvEngine> engine) override {
        GameObject* const object = FindGui(Scene(engine), name);
        if (!object) {
            Log("scenario", "nothing to turn is called " + name);
            co_return;
        }
        Quaternion& rotation = object->GetTransform().localRotation;
        const Vector3 now = rotation.Angles();
        rotation = Quaternion::Euler({row.Number("Arg2", now.x), row.Number("Arg3", now.y), row.Number("Arg4", now.z)});
    }

private:
    const std::string name;
};

/// Moves something: "MoveTo", with "x=100 y=0 time=0.5".
class CustomAdvCommandTweenGui : public CustomCommand {
public:
    explicit CustomAdvCommandTweenGui(const AdvRow& row)
        : CustomCommand(row), type(row.Need("Arg2") == "RotateTo" ? "TurnTo" : row.Need("Arg2")) { // as panels say it
        if (!std::set<std::string>{"MoveTo", "ScaleTo", "TurnTo", "Shake", "Stop"}.contains(type))
            throw std::runtime_error("nothing can move by " + type);
        std::istringstream all(row.Get("Arg3"));
        std::string place;
        for (std::string part; all >> part;)
            if (part.starts_with("time="))
                time = ParseVector(part.substr(5)).x;
            else
                place += part + ' ';
        to = ParseVector(place, type == "ScaleTo" ? Vector3{1, 1, 1} : Vector3());
        ease = EnumNames<Ease>::Parse(row.Get("Arg4", "Linear"));
        loop = EnumNames<TweenLoop>::Parse(row.Get("Arg5", "None"));
    }

    Routine Act(Ref<AdvEngine> engine) override {
        Tweens& tweens = Application::Current().GetTweens();
        GameObject* const object = FindGui(Scene(engine), row.Get("Arg1"));
        if (!object)
            co_return;
        Transform& moved = object->GetTransform();
        if (type == "Stop") {
            tweens.StopAll(moved);
            co_return;
        }
        Tween tween = type == "MoveTo"    ? MoveTo(moved, to, time)
                      : type == "ScaleTo" ? ScaleTo(moved, to, time)
                      : type == "TurnTo"  ? TurnTo(moved, to.z, time)
                                          : Shake(moved, to.x, time);
        tween.name = type == "Shake" ? "MoveTo" : type; // both change its place; meanwhile it may turn
        tweens.StopAll(moved, tween.name);
        tween.ease = ease;
        tween.loop = loop;
        const TweenHandle running = tweens.Start(tween);
        if (loop == TweenLoop::None)
            co_yield running;
    }

private:
    const std::string type;
    Vector3 to;
    float time = 0.3f;
    Ease ease;
    TweenLoop loop;
};

}

void AddGuiCommands(CustomCommands& commands) {
    commands["ChangeLanguage"] = MakeCommand<CustomAdvCommandChangeLanguage>;
    commands["ControlUI"] = MakeCommand<CustomAdvCommandControlUI>;
    commands["GuiRotate"] = MakeCommand<CustomAdvCommandRotate>;
    commands["NaviChara"] = MakeCommand<CustomAdvCommandNaviChara>;
    commands["Translucent"] = MakeCommand<CustomAdvCommandTranslucent>;
    commands["TweenGui"] = MakeCommand<CustomAdvCommandTweenGui>;
    commands["WaitScene"] = MakeCommand<CustomAdvCommandWaitScene>;
}
