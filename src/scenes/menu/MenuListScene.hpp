#pragma once

#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

/// An entry of a menu that opens a scene over it.
struct MenuWay {
    Ref<ButtonExpansion> button;
    std::string sceneTag;
    FIELDS(button, sceneTag)
};

/// A list of ways. One that leads nowhere yet is locked.
class MenuListScene : public SceneBase {
public:
    std::vector<MenuWay> ways;
    FIELDS_OF(SceneBase, ways)

    void SetUpScene() override;
};

/// All that has no place of its own in the game's menu.
class OtherMenuScene : public MenuListScene {
public:
    static constexpr const char* TAG = "OtherMenuScene";
    Ref<ButtonExpansion> linkButton, titleButton;
    Ref<ButtonExpansion> GDPRButton; // hidden while the settings name no page
    FIELDS_OF(MenuListScene, linkButton, titleButton, GDPRButton)
    OPERATIONS(OnTitle, OnAccountCooperationButtonPressed, OnGDPR)

    void SetUpScene() override;
    void OnTitle();
    void OnGDPR();
    void OnAccountCooperationButtonPressed();

private:
    Routine TitleProc();
};

/// The pages that a game must have, and those who help.
class SupportMenuScene : public MenuListScene {
public:
    static constexpr const char* TAG = "SupportMenuScene";
    Ref<ButtonExpansion> termsButton, privacyButton, copyrightButton, creditButton, commercialButton, fundButton;
    FIELDS_OF(MenuListScene, termsButton, privacyButton, copyrightButton, creditButton, commercialButton, fundButton)
    OPERATIONS(OnTermsOfservice, OnPrivacyPolicy, OnCopyright, OnCredit, OnCommercialTransaction, OnFundSettlement)

    void OnTermsOfservice();
    void OnPrivacyPolicy();
    void OnCopyright();
    void OnCredit();
    void OnCommercialTransaction();
    void OnFundSettlement();
};
