#include "scenes/startup/StartupTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/startup/Attention.hpp"
#include "scenes/startup/BlankScene.hpp"
#include "scenes/startup/DownloadScreens.hpp"
#include "scenes/startup/InitialLoad.hpp"
#include "scenes/startup/LanguageSelectFlow.hpp"
#include "scenes/startup/LocalizeLoad.hpp"
#include "scenes/startup/SelectInitDownload.hpp"
#include "scenes/startup/Title.hpp"
#include "scenes/startup/TitleLoad.hpp"

void AddStartupTypes(TypeTable& types) {
    types.Add<BlankScene, InitialLoad, LocalizeLoad, Attention, Title, TitleLoad, LanguageSelectFlow,
              SelectInitDownload, SelectInitialLoadDialog, InitialAssetDownload, AllAssetBundleDownloader>();
}
