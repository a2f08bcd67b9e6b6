#pragma once

#include "shell/dialogs/DialogBase.hpp"
#include "shell/web/WebView.hpp"

/// Shows the page of an outside service that tells people from programs.
class CapyDialog : public DialogBase {
public:
    static constexpr const char* TAG = "CapyDialog";

    Ref<WebView> view;
    FIELDS_OF(DialogBase, view)

    void Show(const std::string& address);

    /// For the account that is to be made. The player has four attempts.
    static Routine Open(std::string guid, Callback passed);
    /// The service learns only this of the account.
    static std::string GetHashBase64(const std::string& value);

private:
    void JsEvent(const std::string& link);
    Routine TimeOutProc();

    bool isLoaded = false;
};
