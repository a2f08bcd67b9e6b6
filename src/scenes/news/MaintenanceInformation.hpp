#pragma once

#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// Tells why the servers are closed, and for how long. Whoever wants to leave tries again.
class MaintenanceInformation : public SceneBase {
public:
    static constexpr const char* TAG = "MaintenanceInformation";

    Ref<TextExpansion> title, titleInfo, dayTitle, dayPeriod, dayInfo;
    Ref<ButtonExpansion> infoButton, retryButton; // the first only when a notice explains it
    FIELDS_OF(SceneBase, title, titleInfo, dayTitle, dayPeriod, dayInfo, infoButton, retryButton)
    OPERATIONS(OnNoticeButtonPressed, OnRetryeButtonPressed)

    void SetUpScene() override;
    Routine Load() override;
    void OnNoticeButtonPressed();
    void OnRetryeButtonPressed();
};
