#include "shell/chrome/StoneView.hpp"

#include "shell/chrome/Footer.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/util/Utility.hpp"

void StoneView::UpdateStone(std::int32_t stoneNum) {
    countText->SetText(stoneNum > disp_stone_max ? Utility::NumberText(disp_stone_max) + "+"
                                                 : Utility::NumberText(stoneNum));
}

void StoneView::OpenShop() {
    GeneralRoot::Instance()->UIFooter()->ChangeInstantScene("Shop");
}
