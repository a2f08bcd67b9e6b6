#include "assets/sound/CueSheetWrapper.hpp"

#include "engine/Application.hpp"
#include "engine/sound/Sound.hpp"

void CueSheetWrapper::RegisterCueSheet(const std::string& cueSheetName, const std::string& cueSheetPath,
                                       const std::string& awbPath, bool isStreamingAsset) {
    Sound& sound = Application::Current().GetSound();
    if (sound.HasCueSheet(cueSheetName))
        return;
    if (!isStreamingAsset)
        sound.AddCueSheet(cueSheetName, cueSheetPath, awbPath);
    else
        sound.AddCueSheet(cueSheetName, "Buildin/" + cueSheetName + ".acb",
                          awbPath.empty() ? "" : "Buildin/" + BankOf(cueSheetName) + ".awb");
}

void CueSheetWrapper::UnregisterCueSheet(const std::string& cueSheetName) {
    Application::Current().GetSound().RemoveCueSheet(cueSheetName);
}
