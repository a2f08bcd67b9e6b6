#include "shell/dialogs/CommonPopupBannerDialog.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "shell/widgets/ShowPicture.hpp"

void CommonPopupBannerDialog::BeforeLoad(Callback loadEvent) {
    StartCoroutine(LoadBanner(std::move(loadEvent)));
}

Routine CommonPopupBannerDialog::LoadBanner(Callback loadEvent) {
    Answer loaded;
    AssetHolderRoot::Instance()->commonHolder->AddPopupBannerAsset(mBannerName, loaded.Hand());
    co_yield loaded;
    ShowPicture(*Banner, AssetHolderRoot::Instance()->commonHolder->GetPopupBannerAsset(mBannerName));
    DialogBase::BeforeLoad(std::move(loadEvent));
}

void CommonPopupBannerDialog::Dispose() {
    AssetHolderRoot::Instance()->commonHolder->DisposeHolder(CommonHolder::AssetTags::CommonPopupBanner);
    DialogBase::Dispose();
}
