#include "support/client/SmallGame.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "shell/ShellTypes.hpp"
#include "support/client/SmallScreen.hpp"

namespace {

TypeTable GameTypes() {
    TypeTable types;
    AddShellTypes(types);
    types.Add<SmallScreen>("SmallScreen");
    return types;
}

Content SceneFiles() {
    const std::string dialog = R"({
        "component": "CommonDialog",
        "buttons": ["@buttonLeft", "@buttonCenter", "@buttonRight"],
        "leftButtonText.in": "@buttonLeft",
        "centerButtonText.in": "@buttonCenter",
        "rightButtonText.in": "@buttonRight",
        "buttonLeft.onClick": "OnLeftButtonPressed",
        "buttonCenter.onClick": "OnCenterButtonPressed",
        "buttonRight.onClick": "OnRightButtonPressed"
    })";
    const auto screen = [](const std::string& values) {
        return R"({
            "component": "SmallScreen",
            "next.onClick": "OnNext",
            "ask.onClick": "OnAsk",
            "openSub.onClick": "OnOpenSub",
        )" + values +
               "}";
    };
    const std::map<std::string, std::string> scenes{
        {"GeneralRoot", R"({
            "component": "GeneralRoot",
            "objects": {"data": {"add": {"UserDataRoot": {}, "AssetHolderRoot": {}, "ClientRequest": {}}}}
        })"},
        {"SceneRoot", R"({"component": "SceneRoot", "MenuPoolSceneTags": ["CommonDialog"]})"},
        {"EmptyScene", R"({"component": "EmptyScene", "animationContller": null})"},
        {"CommonDialog", dialog},
        {"CommonErrorDialog", dialog},
        {"Home", screen(R"("nextTag": "Slow")")},
        {"Slow", screen(R"("nextTag": "Asking", "replyFrames": 40, "animationContller": null)")},
        {"Asking", screen(R"("nextTag": "Home", "asksOnLeave": true)")},
        {"Sub", screen(R"("nextTag": "Home", "sceneType": 2, "isServerDown": true)")},
        {"Flow", screen(R"("nextTag": "Slow", "sceneType": 8, "animationContller": null)")},
    };
    Content content;
    for (const std::string step :
         {"SetUpScene", "BeforeLoad", "DoneStart", "DoneEnd", "Dispose", "ChangeSceneCheckProc"})
        content.Add("scenes/Broken" + step + ".json", screen(R"("nextTag": "Home", "throwsIn": ")" + step + '"'));
    for (const auto& [name, text] : scenes)
        content.Add("scenes/" + name + ".json", text);
    return content;
}

}

SmallGame::SmallGame() : application(GameTypes(), SceneFiles()) {
    application.GetScenes().Load("GeneralRoot");
    application.GetScenes().Load("SceneRoot");
    Run(1);
}

void SmallGame::Run(int frames) {
    constexpr float FRAME_SECONDS = 1 / 60.0f;
    for (int frame = 0; frame < frames; frame++)
        application.Step(FRAME_SECONDS);
}
