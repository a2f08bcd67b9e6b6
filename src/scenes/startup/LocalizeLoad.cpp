#include "scenes/startup/LocalizeLoad.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/LanguageMasterData.hpp"
#include "data/DataBaseRoot.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "protocol/messages/account/AccountMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/NetworkConfig.hpp"
#include "scenes/startup/TitleLoad.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/util/Define.hpp"

void LocalizeLoad::DoneStart() {
    SceneBase::DoneStart();
    StartCoroutine(LoadingProc());
}

Routine LocalizeLoad::LoadingProc() {
    constexpr const char* FIRST_TAG = "Attention";
    const Ref<MasterDataManager> tables = DataBaseRoot::Instance()->MasterData;
    const Ref<UILoading> overlay = GeneralRoot::Instance()->GetUILoading();
    overlay->Initialize();
    co_yield tables->loader->LoadMaintenanceJsonProc();
    if (UserDataRoot::Instance()->userData->maintenance.andJp) {
        co_yield TellOfMaintenance();
        SceneRoot::Instance()->ForceTitleBack({}, false, Define::titleSceneTag);
        co_return;
    }
    {
        const InputHold hold;
        overlay->Active(true);
        const Finally loaded([overlay] { overlay->Disable(); });
        co_yield KnowPlayerProc();
        co_yield NetworkConfig::Instance()->Initialize();
        const Ref<AssetHolderRoot> assets = AssetHolderRoot::Instance();
        Answer catalogue, versions, settings;
        assets->loader->InitializeAssetBundleManager(catalogue.Hand());
        co_yield catalogue;
        if (!catalogue.HasCome())
            co_return; // the player gave up: the start begins anew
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
    if (!nextTag.empty())
        co_yield TitleLoad::EnterProc();
    SceneRoot::Instance()->ChangeInstantScene(nextTag.empty() ? FIRST_TAG : nextTag, {}, {},
                                              SceneRoot::SceneChangeProductionType::Fade);
}

/// Whoever closes the notice asks again.
Routine LocalizeLoad::TellOfMaintenance() {
    const bool isPlanned = UserDataRoot::Instance()->userData->maintenance.maintenanceMode == 0;
    co_yield Question::In(
        [isPlanned](CommonDialog& dialog) {
            dialog.Setting(isPlanned ? "TIT_0201" : "TIT_0202", isPlanned ? "TIT_0203" : "TIT_0204");
            dialog.SetupCenterButton(LanguageMasterData::GetLocalizeText("TIT_0209"), {});
        },
        CommonDialog::ERROR_TAG);
}

/// A player who was cut off while the account was made still gets the id that other players see.
Routine LocalizeLoad::KnowPlayerProc() {
    const Ref<LocalSaveData> saved = UserDataRoot::Instance()->localSaveData;
    if (!saved->userData.IsCreateUser())
        co_return;
    co_yield ClientRequest::Instance()->Hello({}, true);
    if (!saved->userData.PlayerId().empty() && !saved->userData.FriendCode().empty())
        co_return;
    co_yield ClientRequest::GetUserCode();
    co_yield saved->userData.SaveProc();
}
