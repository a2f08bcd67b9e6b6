#pragma once

#include "data/records/SettingRecords.hpp"
#include "shell/dialogs/DialogBase.hpp"

/// Asks a new player to agree to both documents. Only a tap on the agreeing button does.
class TermsOfServiceDialog : public DialogBase {
public:
    static constexpr const char* TAG = "TermsOfServiceDialog";

    Ref<ButtonExpansion> termsButton, privacyButton;
    FIELDS_OF(DialogBase, termsButton, privacyButton)
    OPERATIONS(OnTermsOfService, OnPrivacyPolicy, OnDone)

    void OnTermsOfService();
    void OnPrivacyPolicy();
    void OnDone() { Agree(); }

    /// Notes the present versions when the player agrees.
    static Routine Open(Callback accepted);
};

/// Says what is kept of the player. He reads more of it, agrees, or refuses.
class DataRequestDialog : public DialogBase {
public:
    static constexpr const char* TAG = "DataRequestDialog";

    Ref<ButtonExpansion> privacyButton;
    FIELDS_OF(DialogBase, privacyButton)
    OPERATIONS(OnPrivacyPolicy, OnDone)

    using DialogBase::Setting;
    /// What refusing does.
    void Setting(Callback newCancelEvent) { cancelEvent = std::move(newCancelEvent); }
    void OnPrivacyPolicy();
    /// The refusing button.
    void OnDone() { cancelEvent(); }
    /// Whoever goes back refuses.
    void SceneCloseAction(Callback customAction = {}) override;

    /// Whether he agrees.
    static Routine Open(CallbackOf<bool> finish);

private:
    Callback cancelEvent;
};

/// Tells of a new version of one of them. Whoever closes it has agreed.
class TermsOfServiceUpdateDialog : public DialogBase {
public:
    static constexpr const char* TAG = "TermsOfServiceUpdateDialog";
    using Type = Saved::VersionCash::Type;

    Ref<ButtonExpansion> documentButton;
    Ref<TextExpansion> Button; // its label
    FIELDS_OF(DialogBase, documentButton, Button)
    OPERATIONS(OnOpenWebView)

    using DialogBase::Setting;
    void Setting(Type newType);
    void OnOpenWebView();

    /// For both documents, if they have changed.
    static Routine CheckProc();

protected:
    void DoneStart() override;

private:
    Type type = Type::Term;
};
