#pragma once

#include "engine/ui/Toolkit.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// A value before and after something that the player is about to do, or has done.
class ChangeRow : public Component {
public:
    Ref<TextExpansion> Title, Before, After;
    FIELDS(Title, Before, After)

    void Setting(const std::string& title, const std::string& before, const std::string& after);
    /// More is good, less is bad.
    void Setting(const std::string& title, std::int64_t before, std::int64_t after);
};
