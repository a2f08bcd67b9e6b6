#pragma once

#include "engine/core/GameObject.hpp"

#include <filesystem>

/// Photographs what is on the screen, into the app's folder.
class ScreenCapture : public Component {
public:
    std::string fileName = "ScreenShot"; // a number follows where there is one of that name
    FIELDS(fileName)

    static std::filesystem::path Folder();

    void Capture() const;
    /// From the front, the side and behind. Then it stands as before.
    Routine CaptureThreeViews(Ref<GameObject> target);
};
