#pragma once

#include "data/ItemParameter.hpp"
#include "scenes/home/LoginBonusBoard.hpp"
#include "shell/framework/SceneBase.hpp"

/// A login bonus of a few days, all at once: today's card is stamped, its present handed over, and the next one marked.
class SpecialLoginBonus : public SceneBase {
public:
    static constexpr const char* TAG = "SpecialLoginBonus";

    Ref<TextExpansion> titleText, messageText;
    Ref<Image> bannerImage;
    Ref<LoginBonusDailyItem> loginBonusItem; // the other cards are copies
    Ref<GameObject> nextObj;                 // on tomorrow's card
    Ref<ButtonExpansion> tapObj;             // the whole screen, once all is told
    FIELDS_OF(SceneBase, titleText, messageText, bannerImage, loginBonusItem, nextObj, tapObj)
    OPERATIONS(onTap)

    // From the opener: which of the two it is
    void SetBeginner(const std::vector<Zephyk::Api::FirstLoginBonusItem>& days) {
        Show(LoginBonus::Of(days), ItemParameter::TAG_LOGIN_BOUNUS_BEGINER);
    }
    void SetComeBack(const std::vector<Zephyk::Api::ComebackLoginBonusItem>& days) {
        Show(LoginBonus::Of(days), ItemParameter::TAG_LOGIN_BOUNUS_COMEBACK);
    }
    Routine Load() override;
    void onTap();

protected:
    void DoneStart() override;

private:
    /// The present was booked under this name of its source.
    void Show(const LoginBonus& newBonus, const std::string& newItemResultTag);
    Routine GiveProc();

    LoginBonus bonus;
    std::string itemResultTag;
    Rows<LoginBonusDailyItem> cards;
};
