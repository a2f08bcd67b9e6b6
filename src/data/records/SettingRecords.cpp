#include "data/records/SettingRecords.hpp"

#include "engine/Application.hpp"
#include "engine/device/Device.hpp"

namespace Saved {

std::string UserData::Open(const Secret<std::string>& key) {
    if (!KeyStore::IsSealed(key.value))
        return key.value;
    std::string open;
    Guard("the account's key", [&] { open = Application::Current().GetDevice().GetKeyStore().Open(key.value); });
    return open;
}

std::string UserData::ToText() const {
    UserData sealed = *this;
    for (Secret<std::string>* const key : {&sealed.key_, &sealed.takeOver.key})
        if (!key->value.empty() && !KeyStore::IsSealed(key->value))
            *key = Application::Current().GetDevice().GetKeyStore().Seal(key->value);
    return sealed.LocalRecord::ToText();
}

void UserData::Leave() {
    std::string text = IsCreateUser() ? ToText() : "";
    *this = {};
    hasLeft = true;
    left = std::move(text);
}

bool UserData::HasLeft(std::int64_t uid) const {
    UserData before;
    if (!left.empty())
        before.Setting(left);
    return hasLeft && before.IsCreateUser() && before.Uid() == uid;
}

/// Nothing has come of another account: the one that was left is still the player's.
void UserData::Take(const SaveBase& parsed) {
    LocalRecord::Take(parsed);
    if (!left.empty() && guid_.empty() && takeOver.guid.empty())
        Setting(std::string(left));
}

/// Of files from before keys were sealed none is whole, so the newest is taken. One without the account that the player
/// has left lacks nothing.
bool UserData::IsWhole() const {
    return hasLeft || (IsCreateUser() && KeyStore::IsSealed(key_.value) && !Key().empty());
}

void VersionCash::UpdateVersion(std::int32_t version, Type type) {
    if (type == Type::Term)
        termsofservice_ = version;
    if (type == Type::Private)
        privatepolicy_ = version;
    SetDirty();
}

}
