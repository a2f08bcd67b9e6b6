#include "scenes/startup/InitialDownload.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/sound/CueSheetWrapper.hpp"
#include "data/DataBaseRoot.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/downloads/AssetDownloadFlow.hpp"
#include "shell/downloads/MasterDataLoader.hpp"

#include <array>

InitialDownload InitialDownload::Measure() {
    constexpr const char* FILM = "VFX_Opning01";
    constexpr std::array MUSIC{"bgm_result_win", "bgm_result_lose", "bgm_mode_senki", "bgm_result_loop"};
    const AssetLoader& loader = *AssetHolderRoot::Instance()->loader;
    const AssetBundleManager& manager = *AssetBundleManager::Instance();
    InitialDownload missing;
    std::vector<std::string> needed; // several bundles need the same one
    const auto add = [&](const File& file) {
        if (loader.isCashAssetBundle(file.path, file.isStreaming))
            return;
        missing.files.push_back(file);
        needed.push_back(file.isStreaming ? AssetLoader::StreamingName(file.path) : file.path);
    };
    add({.path = FILM, .isStreaming = true});
    for (const char* const sheet : MUSIC)
        for (const std::string& path : {std::string(sheet), CueSheetWrapper::BankOf(sheet)})
            add({.path = path, .isStreaming = true});
    for (const std::string& path : CacheHolder::NeedInitialPaths())
        add({.path = path});
    for (const std::string& path : CommonHolder::NeedInitialPaths())
        add({.path = path, .isKept = true});
    missing.assetSize = manager.GetDownloadSize(needed);
    missing.masterSize = DataBaseRoot::Instance()->MasterData->loader->GetDLSize();
    return missing;
}

Routine InitialDownload::AskProc(std::shared_ptr<SelectType> answer) const {
    *answer = SelectType::NoNeedUpdate;
    if (Size() <= 0)
        co_return;
    *answer = SelectType::NotSelectUpdate;
    const Question download = Question::YesNo(Localized("GEN_1104", {AssetDownloadFlow::GetSizeFormatText(Size())}));
    co_yield download;
    if (download.IsYes())
        *answer = SelectType::SelectUpdate;
}
