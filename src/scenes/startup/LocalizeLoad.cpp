#include "scenes/startup/LocalizeLoad.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/DataBaseRoot.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageExtension.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/text/Ascii.hpp"
#include "protocol/messages/account/AccountMessages.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/DeviceCodes.hpp"
#include "requests/NetworkConfig.hpp"
#include "scenes/account/AccountSave.hpp"
#include "scenes/home/HomeInfo.hpp"
#include "scenes/news/MaintenanceInformation.hpp"
#include "scenes/startup/TitleLoad.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UILoading.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/downloads/MasterDataLoader.hpp"
#include "shell/downloads/NvAssetBundleManager.hpp"
#include "shell/framework/OpenScenes.hpp"

/// It looks as the screen before, and is seen from the moment that it is loaded: so the logo stays.
void LocalizeLoad::SceneActive(bool isActive, bool isAdditube) {
    SceneBase::SceneActive(isActive, isAdditube);
    if (!isAdditube)
        ViewActive(true, false);
}

void LocalizeLoad::DoneStart() {
    SceneBase::DoneStart();
    StartCoroutine(LoadingProc());
}

/// The overlay says more, as soon as something is downloaded.
void LocalizeLoad::Update() {
    SceneBase::Update();
    loading->SetActive(!GeneralRoot::Instance()->GetUILoading()->Display());
}

Routine LocalizeLoad::LoadingProc() {
    constexpr const char* FIRST_TAG = "Attention";
    const Ref<MasterDataManager> tables = DataBaseRoot::Instance()->MasterData;
    GeneralRoot::Instance()->GetUILoading()->Initialize();
    co_yield tables->loader->LoadMaintenanceJsonProc();
    if (Player().maintenance.andJp) {
        co_yield GoTo(MaintenanceInformation::TAG);
        co_return;
    }
    {
        const InputHold hold; // without the loading overlay, which would hide what the player is asked
        co_yield KnowPlayerProc();
        co_yield NetworkConfig::Instance()->Initialize();
        const Ref<AssetHolderRoot> assets = AssetHolderRoot::Instance();
        Answer catalogue, versions, settings;
        NvAssetBundleManager::Instance()->Initialize(catalogue.Hand());
        co_yield catalogue;
        if (!catalogue.HasCome())
            co_return; // the player gave up: the start begins anew
        if (Saves().common.GetScreen()._charaIllustQuarity_clear_ == 1)
            GeneralRoot::Instance()->ClearCache(); // the other quality has files of its own
        co_yield assets->LoadLanguageProc();
        tables->Initialize();
        tables->loader->LoadVersion(versions.Hand());
        co_yield versions;
        if (!versions.HasCome())
            co_return;
        tables->loader->LoadMasterData("SettingGroup", settings.Hand());
        co_yield settings;
        if (!settings.HasCome())
            co_return;
        GeneralRoot::Instance()->UpdateGeneralLocalizeText();
    }
    if (!nextTag.empty()) {
        const bool isKnown = Saves().userData.IsCreateUser();
        if (isKnown)
            co_yield TitleLoad::SyncProc();
        co_yield TitleLoad::OpenProc();
        if (isKnown)
            co_yield UpdateHomeInfo();
    }
    const Callback arrive = Free([isDirect = !nextTag.empty()] {
        if (isDirect)
            ActiveScene()->SetDirectOpen();
    });
    co_yield GoTo(nextTag.empty() ? FIRST_TAG : nextTag, arrive, {}, SceneChangeProductionType::Fade);
}

/// A player who was cut off while the account was made, or took his game over from another device, still gets the id
/// that other players see. Each is written to in the language of this device, whatever the server missed when it was
/// chosen. Who goes past the title, where players get their account, gets one here.
Routine LocalizeLoad::KnowPlayerProc() {
    Saved::UserData& account = Saves().userData;
    if (account.HasLeft() || (!account.IsCreateUser() && nextTag.empty()))
        co_return; // who has left his account may want it back, and finds all as it was
    if (!account.IsCreateUser()) {
        if (account.Guid().empty() || account.Key().empty()) // else the game ended while it was made
            account.UpdateGuidAndKey(DeviceCodes::GuidText(DeviceCodes::NewGuid()),
                                     DeviceCodes::GuidText(DeviceCodes::NewGuid()));
        account.UpdateLoginLanguage(ToUpper(Languages::Of(LanguageMasterData::ViewLanguage()).code));
        co_yield SaveAccountProc();
        co_yield ClientRequest::CreateUser();
    }
    co_yield ClientRequest::Instance()->Hello({}, {.RescanVersion = true});
    if (Saves().userData.PlayerId().empty() || Saves().userData.FriendCode().empty())
        co_yield ClientRequest::GetUserCode();
    co_yield ClientRequest::SetOptions(
        {.userSetting = {.languageId = LanguageExtension::ToAdvertiseLanguageId(LanguageMasterData::ViewLanguage())}},
        {},
        Free([](const Zephyk::Api::SetOptionsResponse&) { return AfterRefusal::GoOn; })); // nobody is kept out for it
    co_yield Saves().userData.SaveProc();
}
