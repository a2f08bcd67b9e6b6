#include "data/records/SettingRecords.hpp"

#include "engine/Application.hpp"
#include "engine/device/Device.hpp"

namespace Saved {

std::string UserData::Key() const {
    if (!KeyStore::IsSealed(key_.value))
        return key_.value;
    std::string key;
    Guard("the account's key", [&] { key = Application::Current().GetDevice().GetKeyStore().Open(key_.value); });
    return key;
}

std::string UserData::ToText() const {
    UserData sealed = *this;
    if (!key_.value.empty() && !KeyStore::IsSealed(key_.value))
        sealed.key_ = Application::Current().GetDevice().GetKeyStore().Seal(key_.value);
    return sealed.LocalRecord::ToText();
}

/// Of files from before keys were sealed none is whole, so the newest is taken.
bool UserData::IsWhole() const {
    return IsCreateUser() && KeyStore::IsSealed(key_.value) && !Key().empty();
}

void VersionCash::UpdateVersion(std::int32_t version, Type type) {
    if (type == Type::Term)
        termsofservice_ = version;
    if (type == Type::Private)
        privatepolicy_ = version;
    SetDirty();
}

}
