#pragma once

#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// Celebrates that the ranking event's hardest battle is open. It goes by itself, or sooner with a tap.
class RankEventExAnnouceDialog : public SceneBase {
public:
    static constexpr const char* TAG = "RankEventExAnnouceDialog";

    Ref<TextExpansion> nameText;
    Ref<Image> exImage; // the event's own
    FIELDS_OF(SceneBase, nameText, exImage)
    OPERATIONS(OnTapToSkip)

    void SetUpScene() override;
    Routine Load() override;
    void Dispose() override;
    void DoneStart() override;
    void SceneCloseAction(Callback) override { OnTapToSkip(); }
    void OnTapToSkip();

private:
    Routine AnnounceProc();

    bool isSkippable = false, isSkipped = false;
};
