#pragma once

#include "engine/records/EnumNames.hpp"
#include "orvel/References.hpp"
#include "scenes/gacha/GachaProductionManager.hpp"

// Commands that the film of a draw gives. Without such a film they do nothing.

/// Tells the player what to do, as long as the key lasts.
class GachaPlayInputHud : public OrvelScriptBase {
public:
    ::Named<GachaProductionManager::HudType> hudType;
    std::string gimicName; // the number of the film that chooses how large it is
    struct SpriteInfo {
        float scale = 1;
        FIELDS(scale)
    };
    std::vector<SpriteInfo> spriteInfo{{}}; // the first for a number beyond them
    FIELDS(hudType, gimicName, spriteInfo)

    void OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t& temporaryValue) const override;
};

/// What the player did before is forgotten.
class GachaInputCheck : public OrvelScriptBase {
public:
    FIELDS()

    void OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t& temporaryValue) const override;
};

/// The character and the camera follow the finger that pulls.
class GachaPullInput : public OrvelScriptBase {
public:
    std::string charaMotion, cameraMotion;
    float beginFrame = 0, endFrame = 60;
    FIELDS(charaMotion, cameraMotion, beginFrame, endFrame)

    void OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t& temporaryValue) const override;
};

/// The film is over, and the cards come.
class GachaRequestEnd : public OrvelScriptBase {
public:
    FIELDS()

    void OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t& temporaryValue) const override;
};

/// The music goes on until the result has said farewell.
class StopGachaBgm : public OrvelScriptBase {
public:
    FIELDS()

    void OnInvoke(OrvelEngine&, std::uint32_t, std::int32_t&) const override {}
};

class StartGachaBgm : public OrvelScriptBase {
public:
    FIELDS()

    void OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t& temporaryValue) const override;
};

class ChangeGachaBgmBlock : public OrvelScriptBase {
public:
    std::int32_t blockIndex = 0;
    FIELDS(blockIndex)

    void OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t& temporaryValue) const override;
};
