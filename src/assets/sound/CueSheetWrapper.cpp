#include "assets/sound/CueSheetWrapper.hpp"

#include "assets/OnWorker.hpp"
#include "engine/Application.hpp"
#include "engine/sound/Sound.hpp"

namespace {

Sound& TheSound() {
    return Application::Current().GetSound();
}

}

void CueSheetWrapper::RegisterCueSheet(const std::string& cueSheetName, const std::string& cueSheetPath,
                                       const std::string& awbPath, bool isStreamingAsset) {
    Sound& sound = TheSound();
    if (sound.HasCueSheet(cueSheetName))
        return;
    if (!isStreamingAsset)
        sound.AddCueSheet(cueSheetName, cueSheetPath, awbPath);
    else
        sound.AddCueSheet(cueSheetName, "Buildin/" + cueSheetName + ".acb",
                          awbPath.empty() ? "" : "Buildin/" + BankOf(cueSheetName) + ".awb");
}

Routine CueSheetWrapper::LoadCueSheet(std::string cueSheetName, std::string cueSheetPath, std::string awbPath) {
    if (TheSound().HasCueSheet(cueSheetName))
        co_return;
    const auto sheet = std::make_shared<std::shared_ptr<CueSheet>>();
    co_yield OnWorker(cueSheetPath, [&sound = TheSound(), sheet, cueSheetPath, awbPath] {
        *sheet = sound.ReadCueSheet(cueSheetPath, awbPath);
    });
    if (*sheet && !TheSound().HasCueSheet(cueSheetName)) // somebody else may have asked for it, too
        TheSound().AddCueSheet(cueSheetName, *sheet);
}

void CueSheetWrapper::UnregisterCueSheet(const std::string& cueSheetName) {
    TheSound().RemoveCueSheet(cueSheetName);
}
