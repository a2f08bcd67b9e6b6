#include "support/client/TestGame.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/device/Device.hpp"
#include "engine/drawing/Window.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "engine/sound/Sound.hpp"
#include "requests/ClientRequest.hpp"
#include "scenes/startup/Startup.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "support/client/WrittenBundles.hpp"
#include "support/engine/TemporaryFolder.hpp"

#include <cstdlib>
#include <stdexcept>

namespace {

TypeTable WithoutDataServer(TypeTable types) {
    types.Add<WrittenBundles>("NvAssetBundleManager");
    return types;
}

}

TestGame::TestGame(TypeTable types, const Content& content, const Content& olderContent)
    : TestEngine(WithoutDataServer(std::move(types)), Bundles(olderContent).AppContent()) {
    GetApplication().GetFiles().worksAtOnce = true;
    GetApplication().GetSound().Mute("BGM"); // few listen
    if (const char* const height = std::getenv("SCREEN_HEIGHT"))
        GetApplication().GetDevice().screen.size = Window::ScreenOf({1080, float(std::atoi(height))});
    Startup::Initialize();
    Run(2);
    WrittenBundles& bundles = dynamic_cast<WrittenBundles&>(*NvAssetBundleManager::Instance());
    bundles.Use(content);
    RunUntil([&bundles] { return bundles.Catalog() != nullptr; });
    Finish(AssetHolderRoot::Instance()->LoadLanguageProc());
    Finish(AssetHolderRoot::Instance()->LoadCommonAssetsProc());
    GeneralRoot::Instance()->UpdateGeneralLocalizeText();
    RunSeconds(0.2); // until the loading overlay has gone
}

bool TestGame::Finish(Routine routine) {
    const RoutineHandle running = AssetHolderRoot::Instance()->StartCoroutine(std::move(routine));
    return RunUntil([&running] { return !running->KeepWaiting(); });
}

bool TestGame::Download() {
    return Finish(SceneRoot::Instance()->DownloadUserData({}));
}

CommonDialog& TestGame::ErrorDialog() {
    const bool hasCome = RunUntil([] {
        const Ref<SceneBase> front = PiledScene();
        return front && front->SceneTag() == CommonDialog::ERROR_TAG && front->IsSceneEnable() &&
               !SceneRoot::Instance()->IsCloseSceneNow();
    });
    return hasCome ? TopDialog() : throw std::runtime_error("no error is shown");
}

/// Whoever calls it before that scene opens is the first to hear of its end: what follows then meets the dialog.
void TestGame::TellErrorAfter(const std::string& sceneTag) {
    const auto tell = [] {
        OpenDialog<CommonDialog>([](CommonDialog& dialog) { dialog.SetupNotice("Lost"); }, {}, CommonDialog::ERROR_TAG);
    };
    SceneRoot::Instance()->AddAdditubeSceneEvent(sceneTag, {}, Free(tell));
}

bool TestGame::Lasts(const std::function<bool()>& isOver) {
    constexpr int MOST = 20;
    for (int i = 0; i < MOST; i++)
        if (RunUntil(isOver))
            return true;
    return false;
}

void TestGame::PressBackKey(double seconds) {
    GetApplication().GetDevice().backKey.Press();
    RunSeconds(seconds);
}

void TestGame::Speak(Language language) {
    const TemporaryFolder folder; // for the option, so that the next scene change has nothing to save
    const auto before = std::exchange(GetApplication().GetDevice().dataFolder, folder.Path());
    Finish(GeneralRoot::Instance()->ChangeLanguageProc(language));
    Finish(Saves().Save());
    GetApplication().GetDevice().dataFolder = before;
    RunSeconds(0.2);
}

Routine WinUntold() {
    co_yield ClientRequest::GetRatingBattleInfo({});
    co_yield ClientRequest::PlayRatingBattle({.sessionInfo = UserDataRoot::Instance()->sessionInfo, .enemyUid = 9});
    Saves().onlineData.SetSession(UserDataRoot::Instance()->sessionInfo);
    Saves().onlineData.SetResult({.battleResult = Zephyk::Api::BattleResultForZephykApi::Win, .nonce = 77}, {});
}
