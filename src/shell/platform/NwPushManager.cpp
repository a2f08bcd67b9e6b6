#include "shell/platform/NwPushManager.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "requests/NetworkConfig.hpp"

void NwPushManager::Initialize() {
    const auto& options = Saves().common.GetOther();
    if (!options.isEventNotice_)
        return;
    PushService& service = Application::Current().GetDevice().push;
    service.application = SNSUtility::Decrypto(settings->PUSHAppId);
    service.credential = SNSUtility::Decrypto(settings->PUSHCredentialId);
    service.sender = SNSUtility::Decrypto(settings->PUSHSenderId);
    SetTag("LanguageCode", Languages::Of(options.viewLanguage_).code);
    SetTag("RomType", NetworkConfig::Instance()->IsReview() ? "Cert" : "PRODUCT");
    SetTag("Active", "True");
}

void NwPushManager::SetTag(const std::string& key, const std::string& value) {
    Application::Current().GetDevice().push.tags[key] = value;
}
