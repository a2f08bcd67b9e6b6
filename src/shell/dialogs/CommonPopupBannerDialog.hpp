#pragma once

#include "shell/dialogs/DialogBase.hpp"

/// Shows one picture: the news of a game day.
class CommonPopupBannerDialog : public DialogBase {
public:
    static constexpr const char* TAG = "CommonPopupBannerDialog";

    Ref<Image> Banner;
    FIELDS_OF(DialogBase, Banner)

    using DialogBase::Setting;
    /// The picture's name, in place of a message.
    void Setting(const std::string& bannerName) override { mBannerName = bannerName; }
    Routine Load() override;
    void Dispose() override;

private:
    std::string mBannerName;
};
