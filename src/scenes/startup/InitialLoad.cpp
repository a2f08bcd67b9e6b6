#include "scenes/startup/InitialLoad.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/DataBaseRoot.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageExtension.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "engine/loading/Scenes.hpp"
#include "protocol/tls/CertStore.hpp"
#include "requests/CustomMessage.hpp"
#include "requests/NetworkConfig.hpp"
#include "scenes/account/RefundDialog.hpp"
#include "scenes/startup/LanguageSelectFlow.hpp"
#include "scenes/startup/LocalizeLoad.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/downloads/MasterDataLoader.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/platform/QvLocalPush.hpp"

namespace {

/// Whoever has none yet chooses one once the servers have answered, and sees no words before.
bool HasLanguage() {
    return Saves().userData.IsCreateUser() || Saves().common.GetOther().isLanguageChosen_;
}

}

void InitialLoad::ForgetTrial() {
    Guard("trial version", [] {
        const std::filesystem::path dataFolder = Application::Current().GetDevice().dataFolder;
        if (!std::filesystem::exists(dataFolder / "obt"))
            return;
        for (const auto& entry : std::filesystem::directory_iterator(dataFolder))
            std::filesystem::remove_all(entry);
    });
}

void InitialLoad::DoneStart() {
    SceneBase::DoneStart();
    StartCoroutine(LoadingProc());
}

/// On a device that has no options yet, whoever plays. What couldn't be written is still the player's choice.
void InitialLoad::BeginWithGoodPicture() {
    Saved::Common& options = Saves().common;
    if (options.GetFileState() == SaveBase::FileState::Read || options.HasSaveFailed())
        return;
    options.UpdateDrawQuality(Saved::ScreenQuality::High);
    options.UpdatePowerSaving(PowerSaving::Performance);
}

Routine InitialLoad::LoadingProc() {
    const InputHold hold;
    Guard("trusted authorities", [] { CALoader::load(Application::Current().GetScenes().GetContent()); });
    ForgetTrial();
    co_yield Saves().latestAttentionVersion.LoadProc();
    if (!Saves().userData.HasLeft())
        co_yield Saves().userData.LoadProc();
    co_yield Saves().Load();
    BeginWithGoodPicture();
    if (Saves().common.GetFileState() == SaveBase::FileState::Damaged && !Saves().common.HasSaveFailed())
        Saves().common.GuessViewLanguage(LanguageExtension::OfCulture(Application::Current().GetDevice().culture));
    if (wantedLanguage != Language::None && wantedLanguage != LanguageMasterData::ViewLanguage())
        CustomMessage::Forget();
    if (wantedLanguage != Language::None)
        Saves().common.UpdateViewLanguage(wantedLanguage);
    co_yield AssetHolderRoot::Instance()->commonHolder->AddLocalLanguageProc(LanguageMasterData::ViewLanguage());
    if (HasLanguage())
        UpdateLocalizeText(); // the screen came before its words
    co_yield FindAccountProc();
    if (Saves().userData.HasLeft())
        Saves().ForgetPlayer();
    QvLocalPush::Instance()->UpdateNotification(); // so that what is taken back later goes, too

    const Ref<NetworkConfig> servers = NetworkConfig::Instance();
    co_yield servers->GetServiceStatus();
    if (SceneRoot::Instance()->IsForceTitleBack())
        co_return; // it couldn't be learned, and the player has been told
    if (servers->ServiceStatus() == NetworkConfig::ServiceStatusType::End && Saves().userData.IsCreateUser()) {
        co_yield GoTo(RefundDialog::TAG);
        co_return;
    }
    if (servers->ServiceStatus() != NetworkConfig::ServiceStatusType::InOperation) {
        co_yield Question::Error(Localized("GEN_0301", {"SS009999"}), Localized("GEN_1000"));
        SceneRoot::Instance()->ForceTitleBack();
        co_return;
    }
    co_yield servers->CheckReview();

    GeneralRoot::Instance()->SetupOption(true);
    DataBaseRoot::Instance()->MasterData->loader->Initialize();
    if (!HasLanguage()) {
        co_yield GoTo<LanguageSelectFlow>([tag = nextTag](LanguageSelectFlow& next) { next.nextTag = tag; });
        co_return;
    }
    co_yield GoTo<LocalizeLoad>([tag = nextTag](LocalizeLoad& next) { next.nextTag = tag; });
}

/// A file that can't be read may still hold the account, and a key that opens nothing now may do so later: so only the
/// player decides to go on without them.
Routine InitialLoad::FindAccountProc() {
    Saved::UserData& account = Saves().userData;
    while (!account.HasLeft() && (account.IsLocked() || (!account.IsCreateUser() && !account.MayCreateUser()))) {
        const Question again = Question::In(
            [](CommonDialog& dialog) {
                const Language language = LanguageMasterData::ViewLanguage();
                dialog.SettingDirect("", Localized("GEN_0307"));
                dialog.SetupRightButton(LanguageSelectFlow::Say(language, LanguageSelectFlow::Yes));
                dialog.SetupLeftButton(LanguageSelectFlow::Say(language, LanguageSelectFlow::No));
            },
            CommonDialog::ERROR_TAG);
        co_yield again;
        if (!again.IsYes())
            co_return account.Leave();
        co_yield account.LoadProc();
    }
}
