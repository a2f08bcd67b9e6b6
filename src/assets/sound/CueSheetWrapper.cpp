#include "assets/sound/CueSheetWrapper.hpp"

#include "assets/AssetLoader.hpp"
#include "assets/OnWorker.hpp"
#include "assets/bundles/AssetBundleManager.hpp"
#include "engine/Application.hpp"
#include "engine/assets/Archive.hpp"
#include "engine/core/Within.hpp"
#include "engine/device/Device.hpp"
#include "engine/files/SafeFile.hpp"
#include "engine/sound/Sound.hpp"

namespace {

Sound& TheSound() {
    return Application::Current().GetSound();
}

/// A download that isn't as the data server has sent it goes: the next start misses it, and fetches it anew.
void DropDamaged(const std::string& cueSheetName, const std::string& cueSheetPath, const std::string& awbPath) {
    const Ref<AssetBundleManager> bundles = AssetBundleManager::Instance();
    const auto catalog = bundles ? bundles->Catalog() : nullptr;
    const std::string downloads = Application::Current().GetDevice().dataFolder.string();
    if (!catalog || downloads.empty())
        return;
    for (const auto& [name, path] :
         {std::pair(cueSheetName, cueSheetPath), std::pair(CueSheetWrapper::BankOf(cueSheetName), awbPath)}) {
        const std::string file = bundles->ApplyVariantName(AssetLoader::StreamingName(name));
        if (!path.starts_with(downloads) || !catalog->GetAssetBundleHash(file).IsValid())
            continue;
        const auto check = [path, file, crc = catalog->GetAssetBundleCrc(file)] {
            const auto bytes = SafeFile(path).Read();
            if (bytes && Crc32(*bytes) != crc) {
                Log("cue sheet", "damaged: " + file);
                std::filesystem::remove(path);
            }
        };
        OnWorker(path, check, {});
    }
}

}

void CueSheetWrapper::RegisterCueSheet(const std::string& cueSheetName, const std::string& cueSheetPath,
                                       const std::string& awbPath, bool isStreamingAsset) {
    Sound& sound = TheSound();
    if (sound.HasCueSheet(cueSheetName))
        return;
    if (isStreamingAsset)
        return sound.AddCueSheet(cueSheetName, "Buildin/" + cueSheetName + ".acb",
                                 awbPath.empty() ? "" : "Buildin/" + BankOf(cueSheetName) + ".awb");
    sound.AddCueSheet(cueSheetName, cueSheetPath, awbPath);
    DropDamaged(cueSheetName, cueSheetPath, awbPath);
}

Routine CueSheetWrapper::LoadCueSheet(std::string cueSheetName, std::string cueSheetPath, std::string awbPath) {
    if (TheSound().HasCueSheet(cueSheetName))
        co_return;
    const auto sheet = std::make_shared<std::shared_ptr<CueSheet>>();
    co_yield OnWorker(cueSheetPath, [&sound = TheSound(), sheet, cueSheetName, cueSheetPath, awbPath] {
        const auto read = [&] {
            *sheet = sound.ReadCueSheet(cueSheetPath, awbPath);
            (*sheet)->PrepareMusic();
        };
        Within("cue sheet " + cueSheetName, read); // downloads have other names
    });
    if (*sheet && !TheSound().HasCueSheet(cueSheetName)) // somebody else may have asked for it, too
        TheSound().AddCueSheet(cueSheetName, *sheet);
    DropDamaged(cueSheetName, cueSheetPath, awbPath);
}

Routine CueSheetWrapper::PrepareMusic(std::string cueSheetName) {
    const std::shared_ptr<const CueSheet> known = TheSound().FindCueSheet(cueSheetName);
    if (!known)
        co_return;
    const auto prepared = std::make_shared<CueSheet>(*known);
    co_yield OnWorker(cueSheetName, [prepared] { prepared->PrepareMusic(); });
    if (TheSound().FindCueSheet(cueSheetName) == known)
        TheSound().AddCueSheet(cueSheetName, prepared);
}

void CueSheetWrapper::UnregisterCueSheet(const std::string& cueSheetName) {
    TheSound().RemoveCueSheet(cueSheetName);
}
