#pragma once

#include "protocol/messages/shop/PackageMessages.hpp"
#include "scenes/rewards/ItemListDialog.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

/// What a player gets who has subscribed: one delivery after the other, for a while.
class VipRewardReceive : public SceneBase {
public:
    static constexpr const char* TAG = "VipRewardReceive";

    Ref<Image> VipImage;
    Ref<TextExpansion> nameText, endDateText, InfoText;
    Ref<ButtonExpansion> buttonObject; // takes the next delivery; until then the time counts down
    Ref<TextExpansion> receiveDateText;
    Ref<ButtonExpansion> detailButton, leftButtonObject, rightButtonObject;
    FIELDS_OF(SceneBase, VipImage, nameText, endDateText, InfoText, buttonObject, receiveDateText, detailButton,
              leftButtonObject, rightButtonObject)
    OPERATIONS(OnButtonPressed, OnDetailButtonPressed, OnLeftButtonPressed, OnRightButtonPressed)

    Routine Load() override;

    void OnButtonPressed();
    void OnDetailButtonPressed();
    void OnLeftButtonPressed() { Turn(-1); }
    void OnRightButtonPressed() { Turn(1); }

protected:
    void DoneStart() override;

private:
    struct Subscription {
        std::int32_t vipId = 0;
        Zephyk::Api::GetVipRewardInfoResponse info;
    };

    /// A delivery waits, and not only from tomorrow on.
    static bool IsReceivable(const Subscription& subscription);
    void Setup();
    void Turn(int count);
    Routine ReceiveProc(Subscription taken);
    Routine LimitTimeProc(std::int64_t nextDate);

    std::vector<Subscription> subscriptions;
    std::size_t selectIndex = 0;
    RoutineHandle limitTime;
};

/// What each delivery brings.
class VipRewardCheckDialog : public ItemListDialog {
public:
    static constexpr const char* TAG = "VipRewardCheckDialog";
    FIELDS_OF(ItemListDialog)

    using ItemListDialog::Setting;
    void Setting(std::int32_t vipId);
};
