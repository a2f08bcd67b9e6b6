#pragma once

#include "engine/core/GameObject.hpp"
#include "engine/scenario/AdvRow.hpp"
#include "engine/scenario/AdvSettings.hpp"

/// Something that a scenario shows. Each kind has a class of its own, and a template with all that belongs to it.
class AdvGraphicObject : public Component {
public:
    FIELDS()

    /// Takes on what the settings say. It may already show something else. An image beside it shows the picture.
    virtual void ChangeResource(const AdvGraphic& graphic);
    /// What the command that draws it says beyond that.
    virtual void SetCommandArg([[maybe_unused]] const AdvRow& command) {}
    /// False while something of it is still being painted or unpacked. It can be shown all the same.
    virtual bool IsReady() const { return true; }
    /// All colours and fades together. Shows them by the group and the graphic beside it.
    virtual void OnEffectColorsChange(Color color);

    void FadeIn(float seconds);
    /// After the delay; then it is gone. For all others it is gone at once.
    void FadeOut(float seconds, float delay = 0);
    /// A new one takes the place of one that still runs.
    void ChangeColor(Color value, float seconds);

    const AdvGraphic& Resource() const { return resource; }
    bool IsLeaving() const { return isLeaving; }
    /// The name of the layer that it stands on.
    const std::string& LayerName() const;

private:
    void Fade(float target, float seconds, float delay, Callback then);
    void ShowColors() { OnEffectColorsChange({color.r, color.g, color.b, color.a * presence}); }

    AdvGraphic resource;
    Color color;
    float presence = 1;
    bool isLeaving = false;
};
