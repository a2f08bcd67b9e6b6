#include "shell/ShellTypes.hpp"

#include "assets/sound/BgmPlayer.hpp"
#include "data/DataBaseRoot.hpp"
#include "engine/drawing/Camera.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "engine/ui/Image.hpp"
#include "requests/MissionManager.hpp"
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
#include "shell/widgets/RowFitter.hpp"
#include "shell/widgets/ScrollBanner.hpp"
#include "shell/widgets/ScrollRectChecker.hpp"
#include "shell/widgets/SurroundDrawOutline.hpp"
#include "shell/widgets/TextCountUp.hpp"
#include "shell/widgets/TextExpansion.hpp"
#include "shell/widgets/UIFont.hpp"
#include "shell/widgets/UIMaterial.hpp"
#include "shell/widgets/WordImage.hpp"

void AddShellTypes(TypeTable& types) {
    types.Add<AnimationContller, AnimatorLayerWeightChanger, AnimatorWaiter, ButtonExpansion, CanvasLayerSetting,
              CircleButton, CommonDialog, CommonErrorDialog, CommonPopupBannerDialog, CommonRewardDialog,
              CommonTextDialog, CommonTextScrollDialog, CountUpPlayer, DataBaseRoot, EmptyScene, ErrorDialog,
              FillingShadow, WordImage, LoadingImage, FilterPopup, Footer, FooterSubView, GeneralRoot, GradationMesh,
              Header, ImageMask, InfiniteScroll, InputFieldDialog, ItemConfirmationDialog, ItemController, LoadProgress,
              MasterDataLoader, MasterDataManager, NameInputDialog, NoticeMessageDialog, NvAssetBundleManager,
              NvTmpData, NwPushManager>();
    types.Add<QUIVA::GradationMesh>("QUIVA.GradationMesh");
    types.Add<QvLocalPush, QvLogManager, RuleFade, RuleTransition, SceneRoot, WayBack, SceneUpdating, ScrollBannerItem,
              ScrollRectChecker, SortItem, SortPopup, SubSelectDialog, ListPanel, RowFitter, SurroundDrawOutline,
              TextCountUpPlayer, TextExpansion, TextExpansionOption, WebViewPopup>();

    types.AddData<SDKSettings>();

    types.AddBehaviour<AnimationNotifier, AutoDisableAnimator>();
}
