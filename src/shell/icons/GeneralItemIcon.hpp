#pragma once

#include "data/ItemParamData.hpp"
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

/// What something costs of an item, and how many of it there are.
class GeneralSmallSoulIcon : public Component {
public:
    Ref<Image> IconImage;
    Ref<TextExpansion> Use, Now;
    FIELDS(IconImage, Use, Now)

    void Setting(const ItemParamData& cost); // of what the player owns
    void Setting(const ItemParamData& cost, std::int64_t now);
    void SetActive(bool value) { GetGameObject().SetActive(value); }
};
