#include "shell/ShellTypes.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/ScreenHolders.hpp"
#include "assets/bundles/AssetBundleCatalog.hpp"
#include "assets/sound/BgmPlayer.hpp"
#include "assets/sound/ProductionBgmPlayers.hpp"
#include "data/DataBaseRoot.hpp"
#include "data/texts/ItemSpriteData.hpp"
#include "engine/drawing/Camera.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "engine/ui/Image.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/MissionManager.hpp"
#include "requests/NetworkConfig.hpp"
#include "rules/story/NvTmpData.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/BackgroundControl.hpp"
#include "shell/chrome/CanvasLayerSetting.hpp"
#include "shell/chrome/FinalCamera.hpp"
#include "shell/chrome/Footer.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/Header.hpp"
#include "shell/chrome/PictureSettings.hpp"
#include "shell/chrome/RuleFade.hpp"
#include "shell/chrome/UIBackButton.hpp"
#include "shell/chrome/UIDialogFade.hpp"
#include "shell/chrome/UIFade.hpp"
#include "shell/chrome/UILoading.hpp"
#include "shell/chrome/UIMenuMask.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/chrome/UISceneTitle.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/dialogs/CommonPopupBannerDialog.hpp"
#include "shell/dialogs/CommonRewardDialog.hpp"
#include "shell/dialogs/CommonTextDialog.hpp"
#include "shell/dialogs/DialogParts.hpp"
#include "shell/dialogs/FilterPopup.hpp"
#include "shell/dialogs/ItemNamePopup.hpp"
#include "shell/dialogs/LoadProgress.hpp"
#include "shell/dialogs/NameInputDialog.hpp"
#include "shell/dialogs/SortPopup.hpp"
#include "shell/downloads/MasterDataLoader.hpp"
#include "shell/downloads/NvAssetBundleManager.hpp"
#include "shell/framework/EmptyScene.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/framework/SceneUpdating.hpp"
#include "shell/framework/WayBack.hpp"
#include "shell/platform/NwPushManager.hpp"
#include "shell/platform/QvLocalPush.hpp"
#include "shell/platform/QvLogManager.hpp"
#include "shell/touch/ExtraTouchInputModule.hpp"
#include "shell/touch/TapEffect.hpp"
#include "shell/util/UIParameter.hpp"
#include "shell/web/WebViewPopup.hpp"
#include "shell/widgets/AnimationNotifier.hpp"
#include "shell/widgets/AnimatorLayerWeightChanger.hpp"
#include "shell/widgets/AnimatorWaiter.hpp"
#include "shell/widgets/AutoDisableAnimator.hpp"
#include "shell/widgets/CircleButton.hpp"
#include "shell/widgets/CountUp.hpp"
#include "shell/widgets/FillingShadow.hpp"
#include "shell/widgets/GradationMesh.hpp"
#include "shell/widgets/GradationTint.hpp"
#include "shell/widgets/ImageMask.hpp"
#include "shell/widgets/ItemController.hpp"
#include "shell/widgets/ListPanel.hpp"
#include "shell/widgets/LoadingImage.hpp"
#include "shell/widgets/ScrollBanner.hpp"
#include "shell/widgets/ScrollRectChecker.hpp"
#include "shell/widgets/SurroundDrawOutline.hpp"
#include "shell/widgets/TextCountUp.hpp"
#include "shell/widgets/TextExpansion.hpp"
#include "shell/widgets/UIFont.hpp"
#include "shell/widgets/UIMaterial.hpp"
#include "shell/widgets/WordImage.hpp"

void AddShellTypes(TypeTable& types) {
    types.Add<AnimationContller>("AnimationContller");
    types.Add<AnimatorLayerWeightChanger>("AnimatorLayerWeightChanger");
    types.Add<AnimatorWaiter>("AnimatorWaiter");
    types.Add<AssetHolderRoot>("AssetHolderRoot");
    types.Add<AssetLoader>("AssetLoader");
    types.Add<BattleHolder>("BattleHolder");
    types.Add<ButtonExpansion>("ButtonExpansion");
    types.Add<CacheHolder>("CacheHolder");
    types.Add<CanvasLayerSetting>("CanvasLayerSetting");
    types.Add<ClientRequest>("ClientRequest");
    types.Add<CharacterDetailedHolder>("CharacterDetailedHolder");
    types.Add<CircleButton>("CircleButton");
    types.Add<CommonDialog>("CommonDialog");
    types.Add<CommonErrorDialog>("CommonErrorDialog");
    types.Add<CommonHolder>("CommonHolder");
    types.Add<CommonPopupBannerDialog>("CommonPopupBannerDialog");
    types.Add<CommonRewardDialog>("CommonRewardDialog");
    types.Add<CommonTextDialog>("CommonTextDialog");
    types.Add<CommonTextScrollDialog>("CommonTextScrollDialog");
    types.Add<CountUpPlayer>("CountUpPlayer");
    types.Add<DataBaseRoot>("DataBaseRoot");
    types.Add<EmptyScene>("EmptyScene");
    types.Add<ErrorDialog>("ErrorDialog");
    types.Add<EventBannerHolder>("EventBannerHolder");
    types.Add<FillingShadow>("FillingShadow");
    types.Add<GachaHolder>("GachaHolder");
    types.Add<ExchangeShopHolder>("ExchangeShopHolder");
    types.Add<MissionHolder>("MissionHolder");
    types.Add<CharacterOnePicHolder>("CharacterOnePicHolder");
    types.Add<DemoHolder>("DemoHolder");
    types.Add<HonorHolder>("HonorHolder");
    types.Add<RankupHolder>("RankupHolder");
    types.Add<StoryDemoHolder>("StoryDemoHolder");
    types.Add<StoryDemoLoader>("StoryDemoLoader");
    types.Add<TutorialHolder>("TutorialHolder");
    types.Add<ScreenHolders>("ScreenHolders");
    types.Add<PictureHolder>("PictureHolder");
    types.Add<WWWTextureHolder>("WWWTextureHolder");
    types.Add<WordImage>("WordImage");
    types.Add<LoadingImage>("LoadingImage");
    types.Add<FilterPopup>("FilterPopup");
    types.Add<Footer>("Footer");
    types.Add<FooterSubView>("FooterSubView");
    types.Add<GeneralRoot>("GeneralRoot");
    types.Add<GradationMesh>("GradationMesh");
    types.Add<Header>("Header");
    types.Add<ImageMask>("ImageMask");
    types.Add<InfiniteScroll>("InfiniteScroll");
    types.Add<InputFieldDialog>("InputFieldDialog");
    types.Add<ItemConfirmationDialog>("ItemConfirmationDialog");
    types.Add<ItemController>("ItemController");
    types.Add<LoadProgress>("LoadProgress");
    types.Add<MasterDataLoader>("MasterDataLoader");
    types.Add<MasterDataManager>("MasterDataManager");
    types.Add<NameInputDialog>("NameInputDialog");
    types.Add<NetworkConfig>("NetworkConfig");
    types.Add<NoticeMessageDialog>("NoticeMessageDialog");
    types.Add<NvAssetBundleManager>("NvAssetBundleManager");
    types.Add<NvTmpData>("NvTmpData");
    types.Add<NwPushManager>("NwPushManager");
    types.Add<QUIVA::GradationMesh>("QUIVA.GradationMesh");
    types.Add<QvLocalPush>("QvLocalPush");
    types.Add<QvLogManager>("QvLogManager");
    types.Add<RuleFade>("RuleFade");
    types.Add<RuleTransition>("RuleTransition");
    types.Add<SceneRoot>("SceneRoot");
    types.Add<WayBack>("WayBack");
    types.Add<SceneUpdating>("SceneUpdating");
    types.Add<ScrollBannerItem>("ScrollBannerItem");
    types.Add<ScrollRectChecker>("ScrollRectChecker");
    types.Add<SortItem>("SortItem");
    types.Add<SortPopup>("SortPopup");
    types.Add<SoundPlayer>("SoundPlayer");
    types.Add<DemoProductionBgmPlayer>("DemoProductionBgmPlayer");
    types.Add<GachaBgmPlayer>("GachaBgmPlayer");
    types.Add<SubSelectDialog>("SubSelectDialog");
    types.Add<ListPanel>("ListPanel");
    types.Add<SurroundDrawOutline>("SurroundDrawOutline");
    types.Add<TextCountUpPlayer>("TextCountUpPlayer");
    types.Add<TextExpansion>("TextExpansion");
    types.Add<TextExpansionOption>("TextExpansionOption");
    types.Add<TitleHolder>("TitleHolder");
    types.Add<WebViewPopup>("WebViewPopup");

    types.AddData<AssetBundleCatalog>("AssetBundleCatalog");
    types.AddData<BgSettingData>("BgSettingData");
    types.AddData<GeneralData>("GeneralData");
    types.AddData<ItemSpriteData>("ItemSpriteData");
    types.AddData<LanguageData>("LanguageData");
    types.AddData<LocalizeFontData>("LocalizeFontData");
    types.AddData<SDKSettings>("SDKSettings");
    types.AddData<LocalizeBattleSpriteData>("LocalizeBattleSpriteData");
    types.AddData<LocalizeSpriteData>("LocalizeSpriteData");
    types.AddData<MenuIconData>("MenuIconData");
    types.AddData<SkillIconData>("SkillIconData");
    types.AddData<SpriteData>("SpriteData");

    types.AddBehaviour<AnimationNotifier>("AnimationNotifier");
    types.AddBehaviour<AutoDisableAnimator>("AutoDisableAnimator");
}
