#include "assets/AssetTypes.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/BgSettingData.hpp"
#include "assets/ScreenHolders.hpp"
#include "assets/bundles/AssetBundleCatalog.hpp"
#include "assets/data/BattleCharacterData.hpp"
#include "assets/data/DetailedData.hpp"
#include "assets/data/StageData.hpp"
#include "assets/sound/BgmPlayer.hpp"
#include "assets/sound/ProductionBgmPlayers.hpp"
#include "data/texts/ItemSpriteData.hpp"
#include "engine/loading/SceneFiller.hpp"

void AddAssetTypes(TypeTable& types) {
    types.Add<AssetHolderRoot, AssetLoader, BattleHolder, CacheHolder, CharacterDetailedHolder, CharacterOnePicHolder,
              CommonHolder, DemoHolder, DemoProductionBgmPlayer, EventBannerHolder, ExchangeShopHolder, GachaBgmPlayer,
              GachaHolder, HonorHolder, MissionHolder, PictureHolder, RankupHolder, ScreenHolders, SoundPlayer,
              StoryDemoHolder, StoryDemoLoader, TitleHolder, TutorialHolder, WWWTextureHolder>();
    types.AddData<AssetBundleCatalog, BattleCharacterData, BgSettingData, DemoProductionData, DetailedData,
                  GachaProductionData, GeneralData, ItemSpriteData, LanguageData, LocalizeBattleSpriteData,
                  LocalizeFontData, LocalizeSpriteData, MenuIconData, ModelListData, ModelListWithColorData,
                  ModelOrderData, MultiNodeModelListData, RankupData, SkillIconData, SpriteData, StageData,
                  TitleSpriteData>();
}
