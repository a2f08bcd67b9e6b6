#pragma once

#include "engine/ui/Toolkit.hpp"

/// A plain card: portrait and attribute.
class CharacterIconBase : public Component {
public:
    static constexpr Color ENABLE_COLOR{1, 1, 1, 1}, DISABLE_COLOR{0.5f, 0.5f, 0.5f, 1};

    Ref<Image> characterIcon, attribute;
    Maybe<CanvasGroup> mainAnimatorGroup;
    FIELDS(characterIcon, attribute, mainAnimatorGroup)

    virtual void SettingBase(std::int32_t id);
    /// The card stands for nobody.
    virtual void OtherSetting();
    void SetColorEnable(bool isEnable);
    virtual void Dispose();

    std::int32_t CharacterId() const { return characterId; }

private:
    std::int32_t characterId = -1;
    bool isColorEnable = true;
};
