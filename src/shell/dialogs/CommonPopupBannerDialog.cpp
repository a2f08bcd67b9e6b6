#include "shell/dialogs/CommonPopupBannerDialog.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "shell/widgets/ShowPicture.hpp"

Routine CommonPopupBannerDialog::Load() {
    Answer loaded;
    AssetHolderRoot::Instance()->commonHolder->AddPopupBannerAsset(mBannerName, loaded.Hand());
    co_yield loaded;
    ShowPicture(*Banner, AssetHolderRoot::Instance()->commonHolder->GetPopupBannerAsset(mBannerName));
}

void CommonPopupBannerDialog::Dispose() {
    AssetHolderRoot::Instance()->commonHolder->DisposeHolder(CommonHolder::AssetTags::CommonPopupBanner);
    DialogBase::Dispose();
}
