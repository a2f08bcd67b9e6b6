#pragma once

#include "engine/ui/Toolkit.hpp"
#include "shell/widgets/TextExpansion.hpp"

#include <cstdint>

/// What a draw costs. Of tickets it also tells how many there are.
class NeedTollStoneView : public Component {
public:
    Ref<TextExpansion> free;
    Ref<Image> itemIcon;
    Ref<TextExpansion> consumeText, holdText;
    FIELDS(free, itemIcon, consumeText, holdText)

    void Setup(std::int32_t itemType, std::int32_t itemId, std::int32_t needItemCount,
               std::int32_t holdItemCount) const;
};

/// Says something beside what it points to.
class Balloon : public Component {
public:
    Ref<TextExpansion> contentText;
    FIELDS(contentText)

    void SetText(const std::string& text) const { contentText->SetText(text); }
    void Active() const { GetGameObject().SetActive(true); }
    void Disable() const { GetGameObject().SetActive(false); }
};
