#include "graphics/illustration/CharDetailsAnimation.hpp"

#include "engine/Application.hpp"
#include "engine/animation/Animators.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/records/Records.hpp"
#include "engine/ui/Image.hpp"
#include "graphics/character/Looks.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/PictureSettings.hpp"

#include <array>

namespace {

/// The clips of the shared controller that a character can replace: on the lowest layer, and two on each of the others.
constexpr std::array HOME_CLIPS{"Default_Base_In", "Default_Base_Loop00", "Default_Base_RankUp", "Default_Base_Non",
                                "Default_Base_Home"};
constexpr std::array LAYER_CLIPS{"Default_BG", "Default_Extra_Back", "Default_Chara", "Default_Extra_Front"};

void ReplaceClip(AnimatorOverrideController& controller, const std::string& original, const std::string& name) {
    if (name.empty())
        return;
    controller.Override(original, std::make_shared<const AnimationClip>(
                                      FromJsonText<AnimationClip>(Looks()->Read("clips/" + name + ".json"))));
}

std::vector<Image*> ImagesIn(const Maybe<GameObject>& object) {
    std::vector<Image*> images;
    if (object)
        for (const auto& child : object->Children())
            if (const auto image = child->Get<Image>())
                images.push_back(&*image);
    return images;
}

}

void CharDetailsAnimation::MadeUp() {
    if (!imageCast)
        imageCast = &GetGameObject().Add<ImageCast>();
    if (!flickInput) {
        FlickInput& input = GetGameObject().Add<FlickInput>();
        input.buttonType = ButtonAnimation::None, input.seType = SeType::None;
        flickInput = &input;
    }
}

void CharDetailsAnimation::Awake() {
    for (float* const angle : {&angleMaxX, &angleMaxY})
        if (*angle <= -1)
            *angle = 30;
    ReplaceClips();
    SetInitialSpeeds();
    if (flickInput) {
        flickInput->AddOnLeftFlickEvent(Bound(this, [this] { OnLeftFlicked(); }), false);
        flickInput->AddOnRightFlickEvent(Bound(this, [this] { OnRightFlicked(); }), false);
    }
    Reset();
    StartInAnimation();
    InputInitGyroAngle();
}

void CharDetailsAnimation::ReplaceClips() {
    const auto own = std::make_shared<AnimatorOverrideController>(
        Application::Current().GetAnimators().Load(BaseAnimationAnimator->controllerName));
    for (std::size_t i = 0; i < std::min(AllAnimationClip.size(), HOME_CLIPS.size()); i++)
        ReplaceClip(*own, HOME_CLIPS[i], AllAnimationClip[i]);
    for (const Binding& binding : mChangeAnimationStruct)
        if (HasLayer(binding)) {
            const std::string placeholder = LAYER_CLIPS[static_cast<std::size_t>(binding.animatorNum)];
            ReplaceClip(*own, placeholder + "00", binding.newAnimation);
            ReplaceClip(*own, placeholder + "01", binding.holdToInput.holdToInputAnimation);
        }
    BaseAnimationAnimator->SetController(std::shared_ptr<const AnimatorOverrideController>(own));
}

void CharDetailsAnimation::SetInitialSpeeds() {
    for (const Binding& binding : mChangeAnimationStruct)
        if (binding.inputAction == InputAction::InputAnimationTime)
            SetSpeed(binding, 0);
        else if (binding.inputAction == InputAction::ChangeAnimationSpeed)
            SetSpeed(binding, binding.animationSpeedMin);
}

void CharDetailsAnimation::Reset() {
    for (Binding& binding : mChangeAnimationStruct) {
        if (binding.isReset && HasLayer(binding))
            BaseAnimationAnimator->Play("Loop00", LayerOf(binding), binding.isAsymmetry ? 0.5f : 0);
        for (ChangeAnimationValueClass::GyroMoveStruct& moved : binding.gyroMoveStruct) {
            if (moved.image && moved.initFlag)
                moved.image->GetTransform().SetLocalPosition({moved.InitPos.x, moved.InitPos.y, 0});
            moved.initFlag = false;
            moved.LateUpdatePostion = moved.culMovePos = {};
        }
    }
    SetInitialSpeeds();
    flick = hold = {};
    onPointPosition = onEndPointPosition = {};
    swipeChangeAnimationFlag = SwipeChangeAnimationNum::wait;
    flickType = FlickType::Wait, holdType = HoldType::Wait;
}

void CharDetailsAnimation::UpdateIphoneXScale() {
    constexpr float USUAL = 0.5625f, OVER = 1.01f;
    const PictureSettings& picture = *GeneralRoot::Instance()->Picture();
    const float aspect = picture.BaseScreenSize().x / picture.BaseScreenSize().y;
    const bool isUsual = !picture.IsIphoneX() && aspect <= USUAL;
    const float scale = isUsual ? 1 : std::max(USUAL / aspect, aspect / USUAL) * OVER;
    if (bgTransform)
        bgTransform->GetTransform().localScale = {scale, scale, 1};
}

void CharDetailsAnimation::UpdateHome(bool isHome) {
    if (bgTransform)
        for (const auto& child : bgTransform->Children())
            child->SetActive(!isHome);
}

void CharDetailsAnimation::StartLoopAnimation(bool isLoop) {
    SetLoopFlag(isLoop);
    BaseAnimationAnimator->Play("Loop00");
}

void CharDetailsAnimation::CharacterDetailStopLoopAnimation() {
    SetLoopFlag(false);
    BaseAnimationAnimator->Play("In");
}

void CharDetailsAnimation::StopLoopAnimation() {
    BaseAnimationAnimator->SetBool("isHomeFlag", true);
}

void CharDetailsAnimation::SetLoopFlag(bool isLoop) {
    BaseAnimationAnimator->SetBool("isLoopFlag", isLoop);
}

void CharDetailsAnimation::StartInAnimation() {
    BaseAnimationAnimator->SetBool("isHomeFlag", false);
    BaseAnimationAnimator->Play("In");
}

void CharDetailsAnimation::StopInAnimation() {
    BaseAnimationAnimator->Play("In", 0, 1);
}

void CharDetailsAnimation::SetIsFllImage(bool isInteractive) {
    if (isInteractive && !isFllImage)
        InputInitGyroAngle();
    if (!isInteractive)
        SetInitialSpeeds();
    isFllImage = isInteractive;
}

void CharDetailsAnimation::ImageCastEnabled(bool flag) {
    if (imageCast)
        imageCast->SetEnabled(flag);
}

void CharDetailsAnimation::SetMaterial(std::shared_ptr<const Material> material) {
    for (Image* const image : ImagesIn(CharObject))
        image->material = material;
}

void CharDetailsAnimation::ChangeCostumeImage(const std::string& sprite) {
    for (Image* const image : ImagesIn(CharObject))
        image->sprite = sprite;
}

void CharDetailsAnimation::SetBackGroundImage(Maybe<GameObject> image) {
    backGroundImage = image;
    if (!image || !CharObject)
        return;
    image->SetParent(*CharObject);
    Transform& place = image->GetTransform();
    place.localScale = {1, 1, 1}, place.localRotation = {};
    place.SetLocalPosition({});
    image->SetSiblingIndex(0);
    image->SetActive(false);
}

void CharDetailsAnimationEvent::PlayBGM(const std::string& id) {
    Log("illustration", "PlayBGM" + id);
}

void CharDetailsAnimationEvent::SetMaterial(const std::string& name) {
    if (GameObject* const parent = GetGameObject().Parent())
        if (const auto illustration = parent->Get<CharDetailsAnimation>())
            illustration->SetMaterial(Application::Current().GetRenderer().Materials().Get(name).Get());
}
