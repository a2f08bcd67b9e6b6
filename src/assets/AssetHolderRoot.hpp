#pragma once

#include "assets/AssetLoader.hpp"
#include "assets/holders/BattleHolder.hpp"
#include "assets/holders/CacheHolder.hpp"
#include "assets/holders/CharacterDetailedHolder.hpp"
#include "assets/holders/CommonHolder.hpp"
#include "assets/holders/EventBannerHolder.hpp"
#include "assets/holders/PictureHolder.hpp"
#include "assets/holders/TitleHolder.hpp"
#include "assets/holders/WWWTextureHolder.hpp"

#include <set>

/// Holds what screens have loaded, until they let go of it.
class AssetHolderRoot : public SingletonComponent<AssetHolderRoot> {
public:
    Ref<AssetLoader> loader;
    Ref<BattleHolder> battleHolder;
    Ref<CommonHolder> commonHolder;
    Ref<CacheHolder> cacheHolder;
    Ref<CharacterDetailedHolder> characterDetailedHolder, homeHolder; // home keeps who is shown there
    Ref<TitleHolder> titleHolder;
    Ref<EventBannerHolder> eventBannerHolder;
    Ref<GachaHolder> gachaHolder;
    Ref<::ExchangeShopHolder> ExchangeShopHolder;
    Ref<MissionHolder> missionHolder;
    Ref<PictureHolder> loginBounsHolder, shopHolder, vipHolder, RankEventHolder;
    Ref<WWWTextureHolder> infoTextureHolder; // of the news
    FIELDS(loader, battleHolder, commonHolder, cacheHolder, characterDetailedHolder, homeHolder, titleHolder,
           eventBannerHolder, gachaHolder, loginBounsHolder, missionHolder, shopHolder, vipHolder, ExchangeShopHolder,
           RankEventHolder, infoTextureHolder)

    /// Texts, fonts and pictures with words, in the language of the options. Other ones are dropped.
    Routine LoadLanguageProc();
    /// What all screens behind the title share.
    Routine LoadCommonAssetsProc();

    void DisposeAllHolder();
    /// As before the first download, but for what lies on the device and for the fonts.
    Routine ResetProc();
    /// What is on its way for a holder never comes.
    void StopLoadCoroutine();

    /// Brings a sound bank or a film onto the device. One that comes with the app is there already.
    Routine StreamingLoading(std::string path, Callback onFinish = {}, bool isStreamingAsset = false);
    /// The same for a cue sheet, with its waves when they lie apart. All players know it then; one that can't be had
    /// stays silent.
    Routine AddCueSheetProc(std::string cueSheet, bool withAwb);
    /// The same for one that the app brings along, as it was when the app was built.
    Routine AddCueSheetOfAppProc(std::string cueSheet);
    /// Where it lies. Empty, and logged, when it was never fetched.
    static std::string GetDownloadingStreamingPath(const std::string& path, bool isStreamingAsset = false);

private:
    std::set<std::string> cueSheets; // brought since the last reset; some are gone already
};
