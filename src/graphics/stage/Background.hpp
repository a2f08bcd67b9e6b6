#pragma once

#include "battle/EventDispatcher.hpp"
#include "engine/core/Component.hpp"
#include "engine/drawing/Material.hpp"

/// What lies so far behind a stage that it goes along with the player's character. Its shaders hear how long it has
/// been there. It stands still once the battle is over.
class Background : public Component, public IEventListener {
public:
    Vector3 offset; // from that character
    FIELDS(offset)

    void Start() override;
    void LateUpdate() override;
    void OnDestroy() override;
    void OnReceiveEvent(const EventParam& param) override;

private:
    bool enableUpdate = true;
    std::vector<std::shared_ptr<Material>> materials;
    float elapsedTime = 0;
};
