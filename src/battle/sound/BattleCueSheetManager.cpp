#include "battle/sound/BattleCueSheetManager.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/sound/CueSheetWrapper.hpp"
#include "engine/Application.hpp"
#include "engine/files/Content.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/sound/Sound.hpp"

void BattleCueSheetManager::Register(const std::string& cueSheet, bool withAwb) {
    if (!cueSheet.empty())
        cueSheetNames.try_emplace(cueSheet, withAwb);
}

Routine BattleCueSheetManager::RegisterCueSheets(bool isOfApp) {
    const Content& content = Application::Current().GetScenes().GetContent();
    std::vector<RoutineHandle> loading; // side by side, as downloads are
    for (const auto& [name, withAwb] : cueSheetNames)
        if (!Application::Current().GetSound().HasCueSheet(name)) {
            AssetHolderRoot& assets = *AssetHolderRoot::Instance();
            const bool isInApp = isOfApp && content.Has("sound/" + name + ".acb"); // not all that developers let fight
            loading.push_back(
                StartCoroutine(isInApp ? assets.AddCueSheetOfAppProc(name) : assets.AddCueSheetProc(name, withAwb)));
            registered.insert(name);
        }
    for (const RoutineHandle& sheet : loading)
        co_yield sheet;
}

void BattleCueSheetManager::OnDestroy() {
    for (const std::string& name : registered)
        CueSheetWrapper::UnregisterCueSheet(name);
}
