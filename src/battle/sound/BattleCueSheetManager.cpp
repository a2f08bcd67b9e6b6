#include "battle/sound/BattleCueSheetManager.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/sound/CueSheetWrapper.hpp"
#include "engine/Application.hpp"
#include "engine/sound/Sound.hpp"

void BattleCueSheetManager::Register(const std::string& cueSheet, bool withAwb) {
    if (!cueSheet.empty())
        cueSheetNames.try_emplace(cueSheet, withAwb);
}

Routine BattleCueSheetManager::RegisterCueSheets() {
    for (const auto& [name, withAwb] : std::map(cueSheetNames))
        if (!Application::Current().GetSound().HasCueSheet(name)) {
            co_yield AssetHolderRoot::Instance()->AddCueSheetProc(name, withAwb);
            registered.insert(name);
        }
}

void BattleCueSheetManager::OnDestroy() {
    for (const std::string& name : registered)
        CueSheetWrapper::UnregisterCueSheet(name);
}
