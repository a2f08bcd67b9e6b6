#pragma once

#include "engine/core/Callback.hpp"
#include "engine/core/Component.hpp"

class ModelOrderData;

/// Shows a character's model in a menu, where it only stands and breathes. One at a time: dispose of it before the
/// next.
class UICharacterModel : public Component {
public:
    FIELDS()

    /// The callback also runs when the character has no model: then none is created.
    void Load(std::int32_t charaId, Callback onFinish);
    /// Below the parent, with its face to the camera.
    void Create(GameObject& modelParent);
    void Play();
    void PositionReset();
    void Dispose();

    /// The name of what was loaded; nothing when the character has no model.
    std::string Look() const;
    const Ref<GameObject>& LoadingCharacter() const { return loadingCharacter; }
    float characterSize = 0;

private:
    Ref<GameObject> loadingCharacter;
    std::shared_ptr<const ModelOrderData> modelData;
};
