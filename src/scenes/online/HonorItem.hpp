#pragma once

#include "engine/ui/Toolkit.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// The plate with a player's title.
class HonorItem : public Component {
public:
    Ref<Image> frame;
    Ref<TextExpansion> label;
    FIELDS(frame, label)

    /// Hidden for an unknown title.
    void SetHonor(std::int32_t itemId);

    static std::string GetHonorText(std::int32_t itemId);

private:
    std::int32_t frameId = 0;
};
