#pragma once

#include "protocol/messages/online/RatingMessages.hpp"
#include "shell/dialogs/DialogBase.hpp"

/// Announces something great, and goes with the next tap anywhere.
class CommonRewardDialog : public DialogBase {
public:
    static constexpr const char* TAG = "CommonRewardDialog";
    static constexpr int NO_SOUND = -1;

    Ref<TextExpansion> Title, Detail;
    Ref<GameObject> effectParent;
    Ref<AnimationContller> tapAnimation; // of the words that ask for the tap
    FIELDS_OF(DialogBase, Title, Detail, effectParent, tapAnimation)

    using DialogBase::Setting;
    /// Ready texts. The extra sound is heard as the dialog opens.
    void Setting(const std::string& title, const std::string& detail, int subSe, int openVoice);
    /// A new season of rated battles.
    void Setting(const Zephyk::Api::RatingTopInfoResponse& response);
    void Setup();
    void BeforeLoad(Callback loadEvent) override;

protected:
    void FadeinStart() override;
    void FadeoutStart() override;
    void DoneStart() override;

private:
    Routine CloseWithTapProc();

    std::string mTitle, mDetail;
    int mSubSe = NO_SOUND;
    int mOpenVoice = NO_SOUND;
};
