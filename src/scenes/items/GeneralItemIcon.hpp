#pragma once

#include "engine/ui/Toolkit.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// The picture of an item.
class GeneralItemIcon : public Component {
public:
    Maybe<Image> Bg; // of all but shards, which show a character
    Ref<Image> IconImage;
    Maybe<GameObject> LimitIcon; // the item expires
    FIELDS(Bg, IconImage, LimitIcon)

    void Setup(std::int32_t type, std::int32_t id, bool isSmall = false);
    void Setup(const std::string& sprite);
    void SetColor(Color color) { IconImage->color = color; }
    void Dispose();

private:
    void Show(const std::string& sprite, bool hasBackground);
};

/// A small material, with how many are needed and how many there are.
class GeneralSmallSoulIcon : public Component {
public:
    Ref<Image> IconImage;
    Ref<TextExpansion> Use, Now;
    FIELDS(IconImage, Use, Now)

    /// What the player owns, when `now` is -1.
    void Setting(std::int32_t id, std::int64_t use, std::int64_t now = -1);
    void SetActive(bool value) { GetGameObject().SetActive(value); }
};
