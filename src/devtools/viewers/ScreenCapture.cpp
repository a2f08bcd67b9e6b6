#include "devtools/viewers/ScreenCapture.hpp"

#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "engine/drawing/Renderer.hpp"

std::filesystem::path ScreenCapture::Folder() {
    return Application::Current().GetDevice().dataFolder / "ScreenCapture";
}

void ScreenCapture::Capture() const {
    const std::filesystem::path folder = Folder();
    std::filesystem::create_directories(folder);
    std::filesystem::path file = folder / (fileName + ".png");
    for (int number = 0; std::filesystem::exists(file); number++)
        file = folder / (fileName + "_" + std::to_string(number) + ".png");
    Application::Current().GetRenderer().WritePicture(file);
}

Routine ScreenCapture::CaptureThreeViews(Ref<GameObject> target) {
    constexpr int VIEWS = 3;
    constexpr Seconds UNTIL_IT_HANGS_STILL{1}; // hair and cloth follow
    if (!target)
        co_return;
    const Quaternion before = target->GetTransform().localRotation;
    const Finally turnedBack([target, before] {
        if (target)
            target->GetTransform().localRotation = before;
    });
    for (int view = 0; view < VIEWS && target; view++) {
        target->GetTransform().localRotation = before * Quaternion::Euler({0, 90.0f * float(view), 0});
        co_yield UNTIL_IT_HANGS_STILL;
        Capture();
    }
}
