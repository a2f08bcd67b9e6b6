#pragma once

#include "scenes/characters/NvCharacterIcon.hpp"
#include "shell/framework/SceneBase.hpp"

/// Celebrates that the ranking event's hardest battle is open. It goes by itself, or sooner with a tap.
class RankEventExAnnouceDialog : public SceneBase {
public:
    static constexpr const char* TAG = "RankEventExAnnouceDialog";

    Ref<TextExpansion> nameText;
    Ref<NvCharacterIcon> enemy; // after whom the storm is named
    FIELDS_OF(SceneBase, nameText, enemy)
    OPERATIONS(OnTapToSkip)

    void SetUpScene() override;
    void DoneStart() override;
    void SceneCloseAction(Callback) override { OnTapToSkip(); }
    void OnTapToSkip();

private:
    Routine AnnounceProc();

    bool isSkippable = false, isSkipped = false;
};
