#include "scenes/account/Advertising.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageExtension.hpp"
#include "engine/text/Ascii.hpp"
#include "protocol/messages/account/AccountMessages.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/DeviceCodes.hpp"
#include "requests/HttpCode.hpp"
#include "requests/NetworkConfig.hpp"
#include "scenes/account/AccountCooperationDialog.hpp"
#include "scenes/account/AccountSave.hpp"
#include "scenes/account/CapyDialog.hpp"
#include "scenes/account/TermsDialogs.hpp"
#include "shell/chrome/BackdropHold.hpp"
#include "shell/chrome/WaitingSign.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/downloads/NvAssetBundleManager.hpp"
#include "shell/framework/SceneRoot.hpp"

namespace {

struct RegionInformation {
    std::string region;
    FIELDS(region)
};

/// A title, a text, and a button for each answer. The right one says yes.
Question Ask(const char* title, const char* text, const char* left, const char* right) {
    return Question::In([=](CommonDialog& dialog) {
        dialog.Setting(title, text);
        dialog.SetupLeftButton(Localized(left));
        dialog.SetupRightButton(Localized(right));
    });
}

}

void Advertising::DoneStart() {
    SceneBase::DoneStart();
    StartCoroutine(UpdateFlow());
}

void Advertising::BackToTitle() {
    SceneRoot::Instance()->ForceTitleBack();
}

Routine Advertising::UpdateFlow() {
    const BackdropHold backdrop;
    Answer accepted, created;
    co_yield TermsOfServiceDialog::Open(accepted.Hand());
    if (!accepted.HasCome())
        co_return BackToTitle();
    const Question agreed = Ask("TIT_0800", "TIT_0801", "CMN_0196", "CMN_0195");
    co_yield agreed;
    if (!agreed.IsYes())
        co_return BackToTitle();
    co_yield QuaritySelectProc();
    co_yield CreateUserSelectProc(created.Hand());
    if (!created.HasCome())
        co_return BackToTitle(); // also with an account of another device: the start begins anew with it
    CloseScene(this);
}

Routine Advertising::QuaritySelectProc() {
    using Quality = NvAssetBundleManager::QualityKind;
    const Question isCompact = Question::In<SubSelectDialog>([](SubSelectDialog& dialog) {
        dialog.Setting("TIT_0901", "TIT_0900");
        dialog.SetupButtonText("CMN_0536", "CMN_0537");
    });
    co_yield isCompact;
    const Quality quality = isCompact.IsYes() ? Quality::Compact : Quality::Quality;
    Saves().common.SetCharaIllustQuality(std::int32_t(quality));
    NvAssetBundleManager::Instance()->SetQuality(quality);
}

/// Whoever doesn't get his old game may choose again.
Routine Advertising::CreateUserSelectProc(Callback created) {
    Answer arrived;
    co_yield AccountCooperationDialog::RecaptureAgain(arrived.Hand());
    if (arrived.HasCome())
        co_return;
    if (!AccountCooperationDialog::IsOffered()) {
        co_yield CreateUserProc(created);
        co_return;
    }
    for (;;) {
        const Question isNew = Ask("TIT_0950", "TIT_0951", "CMN_0546", "CMN_0198");
        co_yield isNew;
        if (isNew.IsYes()) {
            co_yield CreateUserProc(created);
            co_return;
        }
        const Ref<SceneRoot> root = SceneRoot::Instance();
        root->SetAccountCooperation(true);
        const Finally ended([root] { // also when an error leads back to the title
            if (root)
                root->SetAccountCooperation(false);
        });
        Answer taken;
        co_yield AccountCooperationDialog::RecaptureOpen(taken.Hand());
        if (taken.HasCome())
            co_return;
    }
}

/// The account's name is saved before the server learns it, and used again when the game ends in between: so that no
/// account is lost, or made twice.
Routine Advertising::CreateUserProc(Callback created) {
    const Language language = LanguageMasterData::ViewLanguage();
    const bool isNamed =
        !Saves().userData.Guid().empty() && !Saves().userData.Key().empty(); // a name is of no use without its key
    const std::string guid = isNamed ? Saves().userData.Guid() : DeviceCodes::GuidText(DeviceCodes::NewGuid());
    const std::string key = isNamed ? Saves().userData.Key() : DeviceCodes::GuidText(DeviceCodes::NewGuid());
    Answer passed, known;
    co_yield CapyDialog::Open(guid, passed.Hand());
    if (!passed.HasCome())
        co_return;
    const WaitingSign sign(this);
    co_yield RegionProc(known.Hand());
    if (!known.HasCome())
        co_return;

    Saves().userData.UpdateGuidAndKey(guid, key);
    Saves().userData.UpdateLoginLanguage(ToUpper(Languages::Of(language).code));
    co_yield SaveAccountProc();
    co_yield ClientRequest::CreateUser();
    co_yield SaveAccountProc();
    co_yield ClientRequest::GetUserCode();
    co_yield ClientRequest::SetOptions(
        {.userSetting = {.languageId = LanguageExtension::ToAdvertiseLanguageId(language)}});
    co_yield SaveAccountProc();
    if (Saves().userData.IsCreateUser())
        created();
}

/// Where the player lives. A reply that makes no sense leaves it open.
Routine Advertising::RegionProc(Callback known) {
    const auto file = NvAssetBundleManager::Instance()->DownloadNote(NetworkConfig::Instance()->regionPage);
    while (!file->IsDone())
        co_yield NextFrame;
    if (file->Error().empty()) {
        Guard("region", [&] { Saves().userData.UpdateRegion(FromJsonText<RegionInformation>(file->Body()).region); });
        co_return known();
    }
    const std::string code = Format("GR{0:D6}", {std::int64_t(HttpCodeOf(*file))});
    co_yield Question::Error(Localized("GEN_0301", {code}), Localized("GEN_1000"));
}
