#pragma once

#include "shell/framework/SceneBase.hpp"
#include "shell/web/WebView.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

/// The game isn't served any more: tells how players get back what they have paid. Nothing leads on from here.
class RefundDialog : public SceneBase {
public:
    static constexpr const char* TAG = "RefundDialog";

    Ref<WebView> view;
    Ref<ButtonExpansion> exitButton;
    FIELDS_OF(SceneBase, view, exitButton)
    OPERATIONS(OnExit)

    void SetUpScene() override;
    void OnExit();

protected:
    void DoneStart() override;

private:
    Routine LoadProc();
};
