#pragma once

#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

/// Plays any film of the story, and comes back.
class DebugDemoProductionViewer : public SceneBase {
public:
    static constexpr const char* TAG = "DebugDemoProductionViewer";

    Ref<InputField> demoIdField;
    Ref<ButtonExpansion> entry; // for each row of the table `demo`
    Ref<Toggle> skipToggle;
    FIELDS_OF(SceneBase, demoIdField, entry, skipToggle)
    OPERATIONS(OnClickStart)

    void SetUpScene() override;
    void OnClickStart();

private:
    Rows<ButtonExpansion> entries;
};
