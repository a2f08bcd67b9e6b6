#pragma once

#include "engine/core/Callback.hpp"
#include "engine/core/GameObject.hpp"
#include "engine/core/Routine.hpp"

#include <string>

/// Touch tests for whole screens, and other small things.
class Utility {
public:
    // Of the first finger. None of them sees a touch while the app greets the server again.
    static bool IsTouch();        // it has just come down
    static bool IsTouching();     // it rests or moves
    static bool IsTouchRelease(); // it has just left
    static Vector3 GetTouchPosition();

    /// Ends when a finger has come and gone, or with the back key.
    static Routine WaitForTap(Callback onFinish);
    /// The same without a sound.
    static Routine WaitForTapOrBackKey();

    static void SetLayer(const Ref<GameObject>& object, int layerNo, bool needSetChildrens);
    /// For other apps. The player is told of it.
    static void CopyBuffer(const std::string& text);
    /// The names from the root object down to this one, then the path.
    static std::string GetTransformRootPath(const Transform& transform, const std::string& path = "");

    /// A whole number with the separators that the player is used to.
    static std::string NumberText(std::int64_t number);
};
