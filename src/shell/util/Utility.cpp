#include "shell/util/Utility.hpp"

#include "data/texts/LanguageMasterData.hpp"
#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "engine/format/Format.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/ItemNamePopup.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"

namespace {

template <class... Phases>
bool IsFirstTouchIn(Phases... phases) {
    const std::vector<Touch>& touches = Application::Current().GetDevice().touches.Now();
    const bool isConnecting = SceneRoot::Instance() && SceneRoot::Instance()->IsSuspensionConnecting();
    return !touches.empty() && !isConnecting && ((touches.front().phase == phases) || ...);
}

}

bool Utility::IsTouch() {
    return IsFirstTouchIn(TouchPhase::Began);
}

bool Utility::IsTouching() {
    return IsFirstTouchIn(TouchPhase::Moved, TouchPhase::Stationary);
}

bool Utility::IsTouchRelease() {
    return IsFirstTouchIn(TouchPhase::Ended, TouchPhase::Canceled);
}

Vector3 Utility::GetTouchPosition() {
    const std::vector<Touch>& touches = Application::Current().GetDevice().touches.Now();
    return touches.empty() ? Vector3() : Vector3(touches.front().position);
}

Routine Utility::WaitForTap(Callback onFinish) {
    while (SceneRoot::Instance()->IsSuspensionConnecting())
        co_yield NextFrame;
    co_yield WaitForTapOrBackKey();
    GeneralRoot::Instance()->PlaySe(SystemSound::sys_tap_xs);
    onFinish();
}

Routine Utility::WaitForTapOrBackKey() {
    const Ref<AndroidBackButton> backKey = GeneralRoot::Instance()->GetAndroidBackButton();
    Answer skipped;
    backKey->SetCutomAction(skipped.Hand());
    const std::string sceneTag = CurrentSceneTag(); // another scene may be on top in the end
    const Finally removed([backKey, sceneTag] { backKey->RemoveCutomAction(sceneTag); });
    while (!IsTouch() && !skipped.HasCome())
        co_yield NextFrame;
    while (!IsTouchRelease() && !skipped.HasCome())
        co_yield NextFrame;
}

void Utility::SetLayer(const Ref<GameObject>& object, int layerNo, bool needSetChildrens) {
    if (!object)
        return;
    object->layer = layerNo;
    if (needSetChildrens)
        for (const auto& child : object->Children())
            SetLayer(child.get(), layerNo, true);
}

void Utility::CopyBuffer(const std::string& text) {
    Application::Current().GetDevice().clipboard = text;
    GeneralRoot::Instance()->GetItemNamePopup()->ShowForAMoment(Localized("CMN_0516"));
}

std::string Utility::GetTransformRootPath(const Transform& transform, const std::string& path) {
    std::string whole = path;
    for (const GameObject* object = &transform.GetGameObject(); object; object = object->Parent())
        whole = object->Name() + (whole.empty() ? "" : "/") + whole;
    whole.erase(whole.find_last_not_of('/') + 1);
    return whole;
}

std::string Utility::NumberText(std::int64_t number) {
    return FormatNumber(number, "N0");
}
