#pragma once

#include "engine/core/Component.hpp"
#include "orvel/DocumentRoot.hpp"

/// Beside an action engine, for who shows the character: hears of the keys that only move cameras, effects and models.
/// A battle without pictures has none.
class KeyPicture : public Component {
public:
    FIELDS()

    /// The flags are those of KeyHandlingFlag.
    virtual void HandleKey(const Orvel::TimelineKey& key, float frame, std::uint32_t handlingFlag) = 0;
    /// Where a blow has landed.
    virtual void ShowEffect(const Orvel::Effect& effect) = 0;
    /// Struck by a blow that isn't the last one of its action: the battle itself takes no notice.
    virtual void Flinch() {}
    /// Of the body that is shown; nothing when it has no such node.
    virtual const Transform* FindNode([[maybe_unused]] const NodeName& node) const { return nullptr; }
    /// To which side the camera leans, from -1 to 1.
    virtual float CameraOffsetRate() const { return 0; }
};
