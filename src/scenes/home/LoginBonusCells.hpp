#pragma once

#include "protocol/messages/account/LoginBonusMessages.hpp"
#include "shell/icons/ItemIcon.hpp"
#include "shell/widgets/IconBase.hpp"

#include <array>

/// A day of a login bonus in a list. What the player has missed is grey.
class LoginBonusSpItem : public IconBase {
public:
    Ref<ItemIcon> itemIcon;
    Ref<AnimationContller> getMark;
    FIELDS_OF(IconBase, itemIcon, getMark)

    void Setup(const ItemParamData& item, bool isAcquisition, bool isDayOver) const;
    void PlayGetMarkIn() const;
    bool IsPlayMarkAnimation() const { return getMark->AnimatorIsPlaying(); }
};

/// A present of a login bonus, on a panel that tells its kind.
class DailyLoginBonusItem : public Component {
public:
    enum class Type { Normal, Special, Event };

    std::int32_t rewardIndex = 0;
    std::array<std::string, 3> panelSprites; // by the type
    Ref<Image> panelImage;
    Ref<ItemIcon> itemIcon;
    Ref<TextExpansion> numText, tagText; // normal ones have no tag
    EventOf<std::int32_t> onRewardButtonPressEvent;
    FIELDS(rewardIndex, panelSprites, panelImage, itemIcon, numText, tagText, onRewardButtonPressEvent)

    void Setting(const Zephyk::Api::LoginBonusItem& item);
};
