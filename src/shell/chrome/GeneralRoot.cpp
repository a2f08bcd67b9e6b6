#include "shell/chrome/GeneralRoot.hpp"

#include "shell/chrome/CanvasOrder.hpp"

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

void GeneralRoot::PlayBgm(BgmState state) {
    if (state != BgmState::Skip)
        bgmState = state;
}
