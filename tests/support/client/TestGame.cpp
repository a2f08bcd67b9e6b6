#include "support/client/TestGame.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/NvAssetBundleManager.hpp"
#include "engine/device/Device.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/Startup.hpp"
#include "standin/data/Bundles.hpp"

TestGame::TestGame(TypeTable types, Content content) : TestEngine(std::move(types), std::move(content)) {
    Startup::Initialize();
    Run(2);
    const auto bundles = std::make_shared<StandIn::Bundles>(GetApplication().GetScenes().GetContent());
    NvAssetBundleManager::Instance()->UseWritten(bundles->Names(), [bundles](const std::string& name) {
        Content files;
        for (const auto& [path, text] : bundles->FilesIn(name))
            files.Add(path, text);
        return files;
    });
    Finish(AssetHolderRoot::Instance()->LoadLanguageProc());
    Finish(AssetHolderRoot::Instance()->LoadCommonAssetsProc());
    GeneralRoot::Instance()->UpdateGeneralLocalizeText();
    RunSeconds(0.2); // until the loading overlay has gone
}

void TestGame::Finish(Routine routine) {
    const RoutineHandle running = AssetHolderRoot::Instance()->StartCoroutine(std::move(routine));
    RunUntil([&running] { return !running->KeepWaiting(); });
}

void TestGame::PressBackKey(double seconds) {
    GetApplication().GetDevice().backKey.Press();
    RunSeconds(seconds);
}

void TestGame::Speak(Language language) {
    if (GetApplication().GetDevice().dataFolder.empty())
        GetApplication().GetDevice().dataFolder = folder.emplace().Path();
    Finish(AssetHolderRoot::Instance()->ChangeLanguageProc(language));
    RunSeconds(0.2);
}
