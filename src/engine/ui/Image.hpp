#pragma once

#include "engine/assets/Asset.hpp"
#include "engine/drawing/Material.hpp"
#include "engine/ui/Graphic.hpp"
#include "engine/ui/Sprite.hpp"
#include "engine/ui/TextAnchor.hpp"

#include <memory>
#include <string>

/// How a sprite fills a rectangle that is larger: stretched, or with its border kept and the rest stretched or
/// repeated.
enum class ImageType { Simple, Sliced, Tiled };

/// How a part of a simple image is cut out: along a side, or as by the hand of a clock.
enum class FillMethod { Horizontal, Vertical, Radial90, Radial180, Radial360 };

class Image : public Graphic {
public:
    std::string sprite; // a plain colour when empty
    ImageType type = ImageType::Simple;
    bool fillCenter = true; // or only the border
    bool preserveAspect = false;
    float fillAmount = 1;
    FillMethod fillMethod = FillMethod::Horizontal;
    TextAnchor fillOrigin = TextAnchor::MiddleLeft; // where the part starts, or the pivot of less than a full circle
    bool fillClockwise = true;
    FIELDS_OF(Graphic, sprite, type, fillCenter, preserveAspect, fillAmount, fillMethod, fillOrigin, fillClockwise)

    /// Nothing for a plain colour, and when there is no such sprite.
    std::shared_ptr<const Sprite> Picture() const;
    /// While somebody looks, a worker unpacks what the scene's file didn't name: until then the image keeps its
    /// picture.
    virtual bool IsUnpacking() const;
    void SetNativeSize();
    /// For a shader that mixes in a second texture: it spans the sprite, not the whole texture that this is a part of.
    Material::TextureSlot SlotAcross(std::shared_ptr<const Texture> texture) const;

protected:
    void FillMesh(Mesh& mesh) const override;
    std::optional<Rect> OwnReach() const override { return GetTransform().LocalRect(); }

private:
    struct Unpacking {
        std::string sprite;
        Asset<Sprite> result; // held until the image takes it
        bool isDone = false;
    };

    mutable std::shared_ptr<Unpacking> unpacking;
    mutable std::string pictureName;
    mutable Asset<Sprite> picture;
};
