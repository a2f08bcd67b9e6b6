#pragma once

#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

/// Leads to all tools for developers.
class DebugTop : public SceneBase {
public:
    static constexpr const char* TAG = "DebugTop";

    std::vector<std::string> tools; // the scene of each
    Ref<ButtonExpansion> entry;
    FIELDS_OF(SceneBase, tools, entry)
    OPERATIONS(OnOverlay)

    void SetUpScene() override;
    /// It stays over whatever is opened next.
    void OnOverlay();

private:
    Rows<ButtonExpansion> entries;
};
