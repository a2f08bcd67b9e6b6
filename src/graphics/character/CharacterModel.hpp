#pragma once

#include "engine/core/Component.hpp"

#include <functional>

class BattleCharacterData;
class CharacterModelManager;
class OrvelEngine;

/// A character outside of battles that can do whatever it does in one. It adds all that it needs to its object.
class CharacterModel : public Component {
public:
    FIELDS()

    /// What every character in space has: its parts, what moves them, the wind, and its shadows. It lives in its own
    /// time if one is given.
    static CharacterModelManager& Build(GameObject& object, const BattleCharacterData& data,
                                        std::function<float()> getDeltaTime = {});

    /// Ends when the character's data is there, or can't be had.
    Routine Load(std::int32_t characterId);
    /// From what was loaded. Without that it stays empty.
    Routine Create(std::int32_t characterId);
    /// It begins with the idle action.
    Routine Create(BattleCharacterData data);

    bool isInitialized() const { return initialized; }
    bool visible() const;
    void SetVisible(bool value);
    float characterSize() const;

    // Its actions. Unless it is forced, one isn't played while another is in progress.
    void PlayAction(const std::string& actionName, int startFrame = 0, bool isForce = false);
    void PlayAction(const std::string& actionName, const std::string& labelName, bool isForce = false);
    void PlayDefaultAction();
    bool isActionInProgress() const;
    std::string GetActionName() const;
    bool IsActionDetectedStopLabel() const;
    /// Of the current action when the name is empty.
    bool IsExistActionStopLabel(const std::string& actionName = "") const;

    void SetAuraMaskColor(bool enable);
    void SetClothGlare(bool enable);
    void SetVisibleShadow(bool value);
    void PositionReset();

private:
    Ref<CharacterModelManager> modelManager;
    Ref<OrvelEngine> orvelEngine;
    bool initialized = false;
};
