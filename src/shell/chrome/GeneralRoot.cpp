#include "shell/chrome/GeneralRoot.hpp"

#include "assets/sound/CueSheetWrapper.hpp"
#include "shell/chrome/CanvasOrder.hpp"

namespace {

/// The music that comes with the app.
std::string CueSheetOf(BgmState state) {
    return state == BgmState::Title ? "bgm_title" : state == BgmState::Menu ? "bgm_home" : "";
}

}

void GeneralRoot::MadeUp() {
    UIBackground_->SetCanvasOrder(CanvasOrder::BACKGROUND);
    backgroundControl_->GetGameObject().SetParent(*UIBackground_->panelObject);
    PlaceMenuParts(0);
}

void GeneralRoot::PlaceMenuParts(int sceneOrder) {
    const int order = sceneOrder + CanvasOrder::MENU_PARTS;
    for (UIPanel* part : std::initializer_list<UIPanel*>{UIFooter_.Get(), UIHeader_.Get(), HomePanel_.Get(),
                                                         UISceneTitle_.Get(), UIBackButton_.Get()})
        part->SetCanvasOrder(order);
}

void GeneralRoot::Start() {
    for (const std::string& sheet :
         {sysSoundPlayer_->SysCueSheetName, CueSheetOf(BgmState::Title), CueSheetOf(BgmState::Menu)})
        CueSheetWrapper::RegisterCueSheet(sheet, "", "", true);
}

void GeneralRoot::PlayBgm(BgmState state) {
    if (state == BgmState::Skip || state == bgmState)
        return;
    bgmState = state;
    soundPlayer_->StopSound(playBackBgmId, false);
    const std::string cueSheet = CueSheetOf(state);
    playBackBgmId = cueSheet.empty() ? -1 : soundPlayer_->PlaySound(cueSheet, 0);
}
