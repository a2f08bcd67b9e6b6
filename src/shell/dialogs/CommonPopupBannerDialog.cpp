#include "shell/dialogs/CommonPopupBannerDialog.hpp"

#include "assets/AssetHolderRoot.hpp"

void CommonPopupBannerDialog::BeforeLoad(Callback loadEvent) {
    StartCoroutine(LoadBanner(std::move(loadEvent)));
}

Routine CommonPopupBannerDialog::LoadBanner(Callback loadEvent) {
    Answer loaded;
    AssetHolderRoot::Instance()->commonHolder->AddPopupBannerAsset(mBannerName, loaded.Hand());
    co_yield loaded;
    Banner->sprite = AssetHolderRoot::Instance()->commonHolder->GetPopupBannerAsset(mBannerName);
    Banner->SetEnabled(!Banner->sprite.empty()); // else it would be a white field
    DialogBase::BeforeLoad(std::move(loadEvent));
}

void CommonPopupBannerDialog::Dispose() {
    AssetHolderRoot::Instance()->commonHolder->DisposeHolder(CommonHolder::AssetTags::CommonPopupBanner);
    DialogBase::Dispose();
}
