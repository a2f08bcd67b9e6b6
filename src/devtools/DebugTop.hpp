#pragma once

#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

/// Leads to all tools for developers.
class DebugTop : public SceneBase {
public:
    static constexpr const char* TAG = "DebugTop";

    std::vector<std::string> tools;  // the scene of each
    std::vector<std::string> layers; // those of them that lie over this one
    Ref<ButtonExpansion> entry;
    FIELDS_OF(SceneBase, tools, layers, entry)
    OPERATIONS(OnOverlay)

    void SetUpScene() override;
    /// It stays over whatever is opened next.
    void OnOverlay();

private:
    Rows<ButtonExpansion> entries;
};
