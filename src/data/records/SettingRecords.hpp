#pragma once

#include "data/records/LocalSaveBase.hpp"
#include "data/records/PowerSaving.hpp"
#include "data/texts/LanguageMasterData.hpp"

#include <cstdint>

// What the device remembers about its owner.

namespace Saved {

enum class ScreenQuality { Highest, High, Middle, Low };

/// The options.
class Common : public LocalRecord<Common> {
public:
    static constexpr const char* TYPE_NAME = "LocalSaveData+Common";

    /// Levels, not percentages.
    struct Sound {
        bool isSilence_ = false;
        std::int32_t bgmVolume_ = 2, seVolume_ = 2, voiceVolume_ = 2, environmentalSoundVolume_ = 2;
        FIELDS(isSilence_, bgmVolume_, seVolume_, voiceVolume_, environmentalSoundVolume_)
    };
    struct Screen {
        ScreenQuality drawQuarity_ = ScreenQuality::Middle;
        std::int32_t _charaIllustQuarity_ = 0;
        std::uint8_t _charaIllustQuarity_clear_ = 0; // 1 asks the next start to clear the caches
        PowerSaving powerSaving_ = PowerSaving::Save;
        bool isTapEffectView_ = true, isCardCharaAnimePlay_ = true;
        FIELDS(drawQuarity_, _charaIllustQuarity_, _charaIllustQuarity_clear_, powerSaving_, isTapEffectView_,
               isCardCharaAnimePlay_)
    };
    struct Other {
        Language viewLanguage_ = Language::Japanese, voiceLanguage_ = Language::Japanese;
        bool isLanguageChosen_ = false; // until then the game speaks Japanese
        bool isEventNotice_ = true, isStaminaNotice_ = true;
        FIELDS(viewLanguage_, voiceLanguage_, isLanguageChosen_, isEventNotice_, isStaminaNotice_)
    };
    FIELDS(sound_, screen_, other_, name_)

    const Sound& GetSound() const { return sound_; }
    const Screen& GetScreen() const { return screen_; }
    const Other& GetOther() const { return other_; }
    const std::string& Name() const { return name_; }

    void SetName(const std::string& name) { Change(name_, name); }
    void UpdateIsSilence(bool value) { Change(sound_.isSilence_, value); }
    void UpdateBgmVolume(std::int32_t value) { Change(sound_.bgmVolume_, value); }
    void UpdateSeVolume(std::int32_t value) { Change(sound_.seVolume_, value); }
    void UpdateVoiceVolume(std::int32_t value) { Change(sound_.voiceVolume_, value); }
    void UpdateEnvironmentalSoundVolume(std::int32_t value) { Change(sound_.environmentalSoundVolume_, value); }
    void UpdateDrawQuality(ScreenQuality value) { Change(screen_.drawQuarity_, value); }
    void UpdatePowerSaving(PowerSaving value) { Change(screen_.powerSaving_, value); }
    void UpdateIsTapEffectView(bool value) { Change(screen_.isTapEffectView_, value); }
    void UpdateIsCharaAnimPlay(bool value) { Change(screen_.isCardCharaAnimePlay_, value); }
    void UpdateViewLanguage(Language kind) {
        Change(other_.viewLanguage_, kind);
        Change(other_.isLanguageChosen_, true);
    }
    /// Until the player has chosen one.
    void GuessViewLanguage(Language kind) { Change(other_.viewLanguage_, kind); }
    void UpdateVoiceLanguage(Language kind) { Change(other_.voiceLanguage_, kind); }
    void UpdateIsEventNotice(bool value) { Change(other_.isEventNotice_, value); }
    void UpdateIsStaminaNotice(bool value) { Change(other_.isStaminaNotice_, value); }

    /// The choice at the first launch: there are no caches yet.
    void SetCharaIllustQuality(std::int32_t value) { Change(screen_._charaIllustQuarity_, value); }
    void UpdateCharaIllustQuality(std::int32_t value) {
        SetCharaIllustQuality(value);
        Change(screen_._charaIllustQuarity_clear_, 1);
    }
    void ClearQuarityClearFlg() { Change(screen_._charaIllustQuarity_clear_, 0); }

private:
    Sound sound_;
    Screen screen_;
    Other other_;
    std::string name_;
};

/// The account of this device. Whoever changes it writes it at once.
class UserData : public LocalRecord<UserData> {
public:
    static constexpr const char* TYPE_NAME = "LocalSaveData+UserData";

    /// The account of another device that is to move here. Until it has, this device only knows how it will log in.
    struct TakeOver {
        std::string guid, playerId;
        Secret<std::string> key; // as that of the account
        FIELDS(guid, playerId, key)
    };
    FIELDS(guid_, key_, region_, loginLanguage_, uid_, playerId_, friendCode_, ViewUniEquipeIdList_, takeOver, hasLeft,
           left)

    const std::string& Guid() const { return guid_; }
    /// The login key. Empty, and logged, when this device can't open it.
    std::string Key() const { return Open(key_); }
    /// There is an account, but nothing on this device opens it any more.
    bool IsLocked() const { return IsCreateUser() && !key_.value.empty() && Key().empty(); }
    const std::string& Region() const { return region_; }
    const std::string& LoginLanguage() const { return loginLanguage_; }
    std::int64_t Uid() const { return uid_; }
    /// As players see it.
    static std::string Shown(const std::string& playerId) { return playerId.empty() ? "" : "JP" + playerId; }
    std::string PlayerId() const { return Shown(playerId_); }
    const std::string& FriendCode() const { return friendCode_; }
    const std::vector<std::int64_t>& ViewUniEquipeIdList() const { return ViewUniEquipeIdList_; }
    bool IsCreateUser() const { return uid_ != 0; }
    /// Never over an account that can't be read, or wasn't yet: it may still be there.
    bool MayCreateUser() const {
        return !IsCreateUser() && GetFileState() != FileState::Damaged && GetFileState() != FileState::Unread;
    }

    void UpdateGuidAndKey(const std::string& guid, const std::string& key) {
        Change(guid_, guid);
        Change(key_, key);
    }
    void UpdateRegion(const std::string& region) { Change(region_, region); }
    void UpdateLoginLanguage(const std::string& language) { Change(loginLanguage_, language); }
    void UpdateUid(std::int64_t uid) {
        Change(uid_, uid);
        hasLeft = false;
        left.clear();
    }
    void UpdateUserCode(const std::string& playerId, const std::string& friendCode) {
        Change(playerId_, playerId);
        Change(friendCode_, friendCode);
    }

    /// The player goes on without the account. It stays in the file until he fetches or makes another one.
    void Leave();
    bool HasLeft() const { return hasLeft; }
    /// It is this one that he has left.
    bool HasLeft(std::int64_t uid) const;

    /// Empty when there is none.
    const std::string& TakeOverGuid() const { return takeOver.guid; }
    std::string TakeOverKey() const { return Open(takeOver.key); }
    /// The id that players see.
    const std::string& TakeOverPlayerId() const { return takeOver.playerId; }
    void SetTakeOver(const TakeOver& wanted) { Change(takeOver, wanted); }

    /// Keeps the list when the player owns no equipment.
    void UpdateViewUniEquipeIdList(const std::vector<std::int64_t>& owned) {
        if (!owned.empty())
            Change(ViewUniEquipeIdList_, owned);
    }

    /// Keys leave this record only sealed.
    std::string ToText() const override;

protected:
    void Take(const SaveBase& parsed) override;
    bool IsWhole() const override;

private:
    static std::string Open(const Secret<std::string>& key);

    std::string guid_;
    Secret<std::string> key_; // sealed when it came from a file, unless the file is an old one
    std::string region_, loginLanguage_;
    std::int64_t uid_ = 0; // 0: no account
    std::string playerId_, friendCode_;
    std::vector<std::int64_t> ViewUniEquipeIdList_;
    TakeOver takeOver;
    bool hasLeft = false; // until there is another account
    std::string left;     // the record of the one that the player has left
};

/// The accepted versions of the terms of service and the privacy policy.
class VersionCash : public LocalRecord<VersionCash> {
public:
    static constexpr const char* TYPE_NAME = "LocalSaveData+VersionCash";
    enum class Type { Term, Private };
    FIELDS(termsofservice_, privatepolicy_)

    std::int32_t Termsofservice() const { return termsofservice_; }
    std::int32_t Privatepolicy() const { return privatepolicy_; }
    void UpdateVersion(std::int32_t version, Type type);

private:
    std::int32_t termsofservice_ = 0, privatepolicy_ = 0;
};

/// The toggles of the battle screen, which writes them when the battle ends.
class Battle : public LocalRecord<Battle> {
public:
    static constexpr const char* TYPE_NAME = "LocalSaveData+Battle";

    struct GeneralInfo {
        bool enableFastForward = false, enableAuto = false, enableConditionStatus = false;
        FIELDS(enableFastForward, enableAuto, enableConditionStatus)
    };
    FIELDS(generalInfo)

    const GeneralInfo& Switches() const { return generalInfo; }
    void SetSwitches(const GeneralInfo& switches) { Change(generalInfo, switches); }

private:
    GeneralInfo generalInfo;
};

}
