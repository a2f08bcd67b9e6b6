#include "scenes/startup/DownloadScreens.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/DataBaseRoot.hpp"
#include "scenes/startup/TitleLoad.hpp"
#include "shell/chrome/LoadHold.hpp"
#include "shell/chrome/OwnProgress.hpp"
#include "shell/downloads/MasterDataLoader.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/widgets/ShowProgress.hpp"

#include <algorithm>

void DownloadScreen::BeforeLoad(Callback loadEvent) {
    UpdateTips();
    UpdateGage(0);
    SceneBase::BeforeLoad(std::move(loadEvent));
}

void DownloadScreen::DoneStart() {
    SceneBase::DoneStart();
    StartCoroutine(Loading());
}

/// A player who is asked about an error reads that.
void DownloadScreen::UpdateTips() {
    if (!SceneRoot::Instance()->IsOpenErrorDialog())
        tips.ShowNext(*tipsTitle, *tipsText);
}

Routine DownloadScreen::Loading() {
    const Ref<AssetLoader> loader = AssetHolderRoot::Instance()->loader;
    const LoadHold load;
    const OwnProgress own;
    doneRate = 0;
    co_yield loader->UnloadAsset();
    co_yield DLProc();
    UpdateGage(1);
    co_yield loader->UnloadAsset();
    CloseScene(this);
}

Routine DownloadScreen::WaitForAssets(std::vector<Answer> loaded, float share) {
    while (std::ranges::any_of(loaded, &Answer::KeepWaiting)) {
        UpdateGage(doneRate + share * AssetHolderRoot::Instance()->loader->DownloadProgress());
        co_yield NextFrame;
    }
    doneRate += share;
}

Routine DownloadScreen::MasterProc(float share) {
    const Ref<MasterDataLoader> loader = DataBaseRoot::Instance()->MasterData->loader;
    Answer loaded;
    if (loader->GetDLSize() > 0)
        loader->LoadAllMasterData({}, loaded.Hand(), true);
    while (loaded.KeepWaiting()) {
        UpdateGage(doneRate + share * loader->DlProgress());
        co_yield NextFrame;
    }
    doneRate += share;
}

Routine DownloadScreen::TitleLoadProc(float share) {
    const auto load = std::make_shared<Ref<TitleLoad>>();
    Answer closed;
    const auto hide = [load](TitleLoad& scene) {
        *load = &scene;
        scene.Hide();
    };
    while (!OpenDialog<TitleLoad>(hide, closed.Hand()))
        co_yield NextFrame;
    while (closed.KeepWaiting()) {
        if (*load)
            UpdateGage(doneRate + share * (*load)->PlayerProgress());
        co_yield NextFrame;
    }
    doneRate += share;
}

void DownloadScreen::UpdateGage(float rate) {
    ShowProgress(*playerGage, *progressText, rate);
}

Routine InitialAssetDownload::DLProc() {
    const Ref<AssetHolderRoot> assets = AssetHolderRoot::Instance();
    std::vector<Answer> loaded(missing.files.size());
    for (std::size_t i = 0; i < loaded.size(); i++) {
        const auto& [path, isStreaming, isKept] = missing.files[i];
        StartCoroutine(isStreaming ? assets->StreamingLoading(path, loaded[i].Hand())
                                   : assets->loader->DownloadAssetBundle(path, loaded[i].Hand(), !isKept));
    }
    co_yield WaitForAssets(std::move(loaded), 0.6f);
    co_yield MasterProc(0.1f);
    co_yield TitleLoadProc(0.3f);
}

Routine AllAssetBundleDownloader::DLProc() {
    const Ref<AssetHolderRoot> assets = AssetHolderRoot::Instance();
    std::vector<InitialDownload::File> sounds = InitialDownload::Measure().files;
    std::erase_if(sounds, [](const InitialDownload::File& file) { return !file.isStreaming; });
    std::vector<Answer> loaded(1 + sounds.size());
    assets->loader->LoadAllAssetBundles(loaded.back().Hand());
    for (std::size_t i = 0; i < sounds.size(); i++)
        StartCoroutine(assets->StreamingLoading(sounds[i].path, loaded[i].Hand()));
    co_yield WaitForAssets(std::move(loaded), isInitLoad ? 0.75f : 0.9f);
    co_yield MasterProc(isInitLoad ? 0.05f : 0.1f);
    if (std::exchange(isInitLoad, false))
        co_yield TitleLoadProc(0.2f);
}
