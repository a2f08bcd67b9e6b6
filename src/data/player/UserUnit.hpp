#pragma once

#include "data/SCharacterParameter.hpp"
#include "data/player/SharedRows.hpp"
#include "engine/format/DateTime.hpp"
#include "protocol/api/Characters.hpp"

#include <bit>
#include <vector>

namespace Mirror {

/// The characters that the player owns, and his avatar.
struct UserUnit {
    /// A character of the player.
    struct UnitInfo {
        /// A boost board that the character has reached. Releasing panel 0 opens the next one.
        struct BoostInfo {
            static constexpr int PANEL_COUNT = 61;

            std::int32_t boardId = 0;
            std::uint64_t releaseFlags = 0; // a bit for each panel

            bool IsReleased(int index) const { return releaseFlags & Bit(index); }
            void AddReleaseFlag(int index) { releaseFlags |= Bit(index); }
            void AddReleaseFlag(const std::vector<std::int32_t>& indexes);
            int GetReleaseFlagCount() const { return std::popcount(releaseFlags % Bit(PANEL_COUNT)); }

        private:
            static std::uint64_t Bit(int index) { return std::uint64_t(1) << (index & 63); }
        };

        std::int32_t id = -1;
        std::int64_t exp = 0;
        std::int32_t level = 0;
        std::vector<BoostInfo> boost; // by class
        std::int64_t createTime = 0;  // when it was acquired; 0 when that is not known
        DateTime getDate;
        std::int32_t friendshipPoint = 0, friendshipLevel = 0, friendshipLap = 1;
        SkillLevels chargeLevel = EMPTY_SKILL_LV, passiveLevel{1, 0, 0};
        std::int32_t teamSkillLevel = 1;
        SCharacterParameter parameter; // of the moment when this was made

        /// A new character. It has no id when there is no such character.
        UnitInfo(std::int32_t id, std::int64_t exp, std::int64_t createTime);
        /// Throws when there is no such character.
        explicit UnitInfo(const Zephyk::Api::CharacterInfo& info);

        void SettingSkillInfo(const Zephyk::Api::CharacterSkillInfo& skillInfo);
        /// Type 0 is a charge skill, 1 a passive skill; any other is the team skill, which needs no index.
        void UpdateSkillLv(int type, std::size_t index, std::int32_t lv);
        /// Keeps the experience when the new one is 0.
        void UpdateLevel(std::int32_t lv, std::int64_t newExp);

        std::int32_t ShardCount() const;
        std::int32_t Attribute() const;
        std::int32_t Reality() const; // the rarity
        std::int32_t UnitMaxBoradId() const { return boost.back().boardId; }
        /// True when the player has the shards for it.
        bool IsAcquisition() const;
        BoostInfo* GetBoostInfo(std::int32_t boardId);

        std::string ToString() const;
    };

    /// What the avatar wears, and what it has learnt.
    struct AvatarInfo {
        enum CustomizeType { Hair, Costume, Accessary1, Accessar2 };
        struct SkillLearn {
            std::int32_t id = 0, learn = 0;
        };

        std::array<std::int32_t, 4> avatarPartsIds{}; // by CustomizeType
        std::vector<SkillLearn> skillLearns;
        std::vector<std::int32_t> settingSkillIds;

        std::int32_t CostumeId() const { return avatarPartsIds[Costume]; }
        void UpdateStyle(std::int32_t costumeId, std::int32_t accessory2Id);
        void UpdateStyle(const Zephyk::Api::AvatarStatus& status) {
            UpdateStyle(status.costumeId, status.accessory2Id);
        }

        void UpdateSkillLearnExp(std::int32_t skillLearnId, std::int32_t skillLearnExp);
        std::int32_t GetSkillLearnExp(std::int32_t skillId) const;
    };

    /// A character that the player need not own.
    struct ViewParameter {
        std::int32_t id = -1, level = 1, rank = 0;
        std::vector<UnitInfo::BoostInfo> boostSkills;
        std::int32_t attribute_id = 0, rarity = 0;
        SkillLevels chageSkillLv = EMPTY_SKILL_LV, passiveSkillLV = EMPTY_SKILL_LV;
        std::int32_t teamSkillLv = 1;
    };

    SharedRows<UnitInfo> unitInfo; // in the order of the download
    AvatarInfo avatarInfo;

    /// Nothing when the player doesn't own the character.
    std::shared_ptr<UnitInfo> GetUnit(std::int32_t id) const { return unitInfo.Find(&UnitInfo::id, id); }

    /// A page of the download. Characters that the tables don't know are left out.
    void AddUnits(const std::vector<Zephyk::Api::CharacterInfo>& characterInfos);
    /// One that was acquired just now. Does nothing when the player owns it already.
    void AddUnit(std::int32_t id);

    void SettingSkills(const std::vector<Zephyk::Api::CharacterSkillInfo>& skillLv);
    void UpdateUnitExp(const std::vector<Zephyk::Api::ExperienceInfo>& expList);
    void UpdateUnitFriendshipPoint(const std::vector<Zephyk::Api::FriendshipPointStatus>& list);
};

}
