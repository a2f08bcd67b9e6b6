#include "support/client/SmallGame.hpp"

#include "data/UserDataRoot.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "support/client/DataBase.hpp"
#include "support/client/SmallScreen.hpp"
#include "support/engine/ContentFolder.hpp"

namespace {

TypeTable Types() {
    TypeTable types = GameTypes();
    types.Add<SmallScreen>();
    return types;
}

Content SceneFiles(SmallGame::Screens screens) {
    Content content = GameContent(CONTENT_FOLDER);
    if (screens == SmallGame::Screens::Real)
        return content;
    const auto addScreen = [&content](const std::string& tag, const std::string& values) {
        content.Add("scenes/" + tag + ".json", R"({
            "component": "SmallScreen",
            "next.onClick": "OnNext",
            "ask.onClick": "OnAsk",
            "openSub.onClick": "OnOpenSub",
        )" + values + "}");
    };
    addScreen("Home", R"("nextTag": "Slow")");
    addScreen("Slow", R"("nextTag": "Asking", "replyFrames": 40, "animationContller": null)");
    addScreen("Asking", R"("nextTag": "Home", "asksOnLeave": true)");
    addScreen("Sub", R"("nextTag": "Home", "sceneType": 2, "isServerDown": true)");
    addScreen("Shop", R"("nextTag": "Home")");
    addScreen("Flow", R"("nextTag": "Slow", "sceneType": 8, "animationContller": null)");
    addScreen("InitialLoad", R"("nextTag": "Home")");
    addScreen("Advertising", R"("nextTag": "Home", "sceneType": 8)");
    for (const std::string step :
         {"SetUpScene", "BeforeLoad", "DoneStart", "DoneEnd", "Dispose", "ChangeSceneCheckProc"})
        addScreen("Broken" + step, R"("nextTag": "Home", "throwsIn": ")" + step + '"');
    return content;
}

}

SmallGame::SmallGame(Screens screens) : TestGame(Types(), SceneFiles(screens)) {
    LoadWrittenTables(*DataBaseRoot::Instance()->MasterData);
    UserDataRoot::Instance()->runState.isCommonAssetsReady = true;
}
