#include "scenes/startup/InitialLoad.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/DataBaseRoot.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "protocol/messages/account/LoginBonusMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/NetworkConfig.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/platform/TimeFunction.hpp"

void InitialLoad::DoneStart() {
    SceneBase::DoneStart();
    StartCoroutine(LoadingProc());
}

Routine InitialLoad::LoadingProc() {
    const Ref<LocalSaveData> saved = UserDataRoot::Instance()->localSaveData;
    co_yield saved->latestAttentionVersion.LoadProc();
    co_yield saved->userData.LoadProc();
    co_yield saved->Load();
    if (wantedLanguage != Language::None)
        saved->common.UpdateViewLanguage(wantedLanguage);
    GeneralRoot::Instance()->SetupOption(true);

    const Ref<AssetHolderRoot> assets = AssetHolderRoot::Instance();
    co_yield NetworkConfig::Instance()->Initialize();
    Answer catalogue;
    assets->loader->InitializeAssetBundleManager(catalogue.Hand());
    co_yield catalogue;
    if (!catalogue.HasCome())
        co_return; // the player gave up: this scene begins anew
    co_yield assets->LoadLanguageProc();
    GeneralRoot::Instance()->UpdateGeneralLocalizeText();

    const Ref<MasterDataManager> tables = DataBaseRoot::Instance()->MasterData;
    tables->Initialize();
    tables->loader->Initialize();
    Answer versions, loaded;
    tables->loader->LoadVersion(versions.Hand());
    co_yield versions;
    if (!versions.HasCome())
        co_return;
    tables->loader->LoadAllMasterData({}, loaded.Hand(), false);
    co_yield loaded;
    if (!loaded.HasCome())
        co_return;
    co_yield assets->LoadCommonAssetsProc();
    if (UserDataRoot::Instance()->localSaveData->userData.IsCreateUser()) {
        co_yield ClientRequest::Instance()->CheckNewDay({.nonce = TimeFunction::NowUnixTime()});
        co_yield SceneRoot::Instance()->DownloadUserData({});
    }
    UserDataRoot::Instance()->runState.isCommonAssetsReady = true;
    SceneRoot::Instance()->ChangeInstantScene(nextTag, {}, {}, SceneRoot::SceneChangeProductionType::Fade);
}
