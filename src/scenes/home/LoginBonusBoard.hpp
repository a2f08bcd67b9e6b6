#pragma once

#include "data/ItemParamData.hpp"
#include "protocol/messages/account/LoginBonusMessages.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/icons/ItemIcon.hpp"

/// A login bonus as the player sees it.
struct LoginBonus {
    std::string title;
    std::string getTitle; // above today's present
    std::string period;   // while it runs; may be empty
    std::string picture;  // above its days, as the holder of banners names it; may be empty
    std::vector<ItemParamData> days;
    int today = -1;             // from 0; any other than the days' stamps none
    bool isInPresentBox = true; // what today brings

    /// The server tells these day by day. Its list is empty when the bonus doesn't run.
    static LoginBonus Of(const std::vector<Zephyk::Api::FirstLoginBonusItem>& days);
    static LoginBonus Of(const std::vector<Zephyk::Api::ComebackLoginBonusItem>& days);

    bool HasToday() const { return today >= 0 && today < int(days.size()); }
    static Routine LoadPicture(std::string name);
    /// Once it is loaded.
    void ShowPicture(Image& banner) const;
};

/// A day of a login bonus, stamped once the player has its present.
class LoginBonusDailyItem : public Component {
public:
    Ref<ItemIcon> itemIcon;
    Ref<GameObject> specialDay; // marks the last day of each week
    Ref<TextExpansion> dayText;
    Ref<AnimationContller> getMark;
    FIELDS(itemIcon, specialDay, dayText, getMark)

    void Setup(int index, const ItemParamData& item, bool isAcquisition);
    void PlayGetMarkIn();
};

/// Shows all days of a login bonus. Today's is stamped, and its present named. Then the player looks at what the others
/// bring for as long as he likes.
class LoginBonusBoard : public DialogBase {
public:
    static constexpr const char* EVENT_TAG = "LoginBonusEvent"; // a week
    static constexpr const char* DAILY_TAG = "LoginBonusDaily"; // a month

    Ref<TextExpansion> periodText, dayChangeText;
    Ref<LoginBonusDailyItem> dayPrototype;
    Maybe<Image> banner;
    Maybe<ScrollRect> scrollRect; // where the days don't fit in
    float stampSeconds = 1;       // until the present is named
    FIELDS_OF(DialogBase, periodText, dayChangeText, dayPrototype, banner, scrollRect, stampSeconds)

    using DialogBase::Setting;
    void Setting(const LoginBonus& newBonus);
    /// The back key waits for the stamp, as fingers do.
    void SceneCloseAction(Callback customAction = {}) override { SceneBase::SceneCloseAction(std::move(customAction)); }

protected:
    void DoneStart() override;

private:
    void ScrollToToday();
    Routine StampProc();

    LoginBonus bonus;
    Rows<LoginBonusDailyItem> days;
};

/// Names what the player gets today.
class LoginBonusGetDialog : public DialogBase {
public:
    static constexpr const char* TAG = "LoginBonusGetDialog";

    Ref<ItemIcon> icon;
    Ref<TextExpansion> nameText;
    FIELDS_OF(DialogBase, icon, nameText)

    using DialogBase::Setting;
    void Setting(const std::string& title, const ItemParamData& item, bool isInPresentBox);
};
