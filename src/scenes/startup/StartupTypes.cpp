#include "scenes/startup/StartupTypes.hpp"

#include "assets/data/TitleSpriteData.hpp"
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
    types.Add<BlankScene>("BlankScene");
    types.Add<InitialLoad>("InitialLoad");
    types.Add<LocalizeLoad>("LocalizeLoad");
    types.Add<Attention>("Attention");
    types.Add<Title>("Title");
    types.Add<TitleLoad>("TitleLoad");
    types.Add<LanguageSelectFlow>("LanguageSelectFlow");
    types.Add<SelectInitDownload>("SelectInitDownload");
    types.Add<SelectInitialLoadDialog>("SelectInitialLoadDialog");
    types.Add<InitialAssetDownload>("InitialAssetDownload");
    types.Add<AllAssetBundleDownloader>("AllAssetBundleDownloader");
    types.AddData<TitleSpriteData>("TitleSpriteData");
}
