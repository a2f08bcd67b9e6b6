#include "scenes/demo/AdvExtraPageController.hpp"

#include "assets/data/BattleCharacterData.hpp"
#include "data/master/CharacterGroup.hpp"
#include "data/master/FindRow.hpp"
#include "data/texts/NumberedText.hpp"
#include "engine/Application.hpp"
#include "engine/core/Objects.hpp"
#include "scenes/demo/AdvEngineStarterOrigin.hpp"
#include "scenes/demo/AdvGraphicObjectCharacter.hpp"
#include "scenes/demo/StoryDemoManager.hpp"
#include "scenes/demo/StoryDemoMessageWindowController.hpp"
#include "shell/chrome/GeneralRoot.hpp"

#include <algorithm>
#include <cstring>

namespace {

constexpr const char* SHAKE = "#SHAKE#";
constexpr int BEFORE_OTHERS = 20;

/// Those of the other side are called "Other…".
bool IsOther(const std::string& layer) {
    return layer.starts_with("Other");
}

}

std::string AdvExtraPageController::NameOf(const std::string& asset) {
    const auto character = FindRow(&character_property_master::character_asset_name, asset);
    return character ? NumberedText("CHA_{0:D4}", character->character_group_id) : "";
}

void AdvExtraPageController::Start() {
    manager->engine->onBeginText.Add(Bound(this, [this] { OnBeginText(); }));
    manager->engine->onTrigInput.Add(Bound(this, [this] { OnTrigInput(); }));
}

void AdvExtraPageController::Update() {
    ShareRoom();
    if (!window)
        return;
    const AdvEngine& engine = *manager->engine;
    using Icon = AdvMessageWindow::Icon;
    window->SetShownPart(engine.ShownPart());
    window->SetIcon(!engine.IsWaitingForInput() ? Icon::None : engine.IsLastText() ? Icon::End : Icon::Next);
    for (AdvGraphicObjectCharacter* const person : People())
        person->SetTalking(person->GetGameObject().Name() == backName && engine.ShownPart() < 1);
}

std::vector<AdvGraphicObjectCharacter*> AdvExtraPageController::People() const {
    std::vector<AdvGraphicObjectCharacter*> people;
    for (AdvGraphicObject* const object : manager->graphics->All())
        if (auto* const person = object->As<AdvGraphicObjectCharacter>())
            people.push_back(person);
    return people;
}

/// Whoever stands alone in the middle has all of it; each side shares its own.
void AdvExtraPageController::ShareRoom() const {
    const std::vector<AdvGraphicObjectCharacter*> people = People();
    for (AdvGraphicObjectCharacter* const person : people) {
        const std::string& layer = person->LayerName();
        const auto others = std::ranges::count_if(people, [&](const AdvGraphicObjectCharacter* other) {
            return other != person && IsOther(other->LayerName()) == IsOther(layer);
        });
        const bool isAlone = layer.ends_with("Center") && others == 0, isRetort = layer.ends_with("Action");
        const bool isNarrow = layer.find("Center") != layer.npos || layer.ends_with("End") || others > 1;
        person->SetSharedRoom(isAlone ? "Large" : isNarrow && !isRetort ? "Small" : "Middle");
    }
}

void AdvExtraPageController::OnBeginText() {
    StopAllCoroutines(); // whatever still held the player
    const AdvPage& page = manager->engine->Page();
    const std::string& speaker = page.characterLabel;
    const AdvGraphicObject* const person = manager->graphics->Find(speaker);
    const std::string plainName =
        page.windowName.starts_with(SHAKE) ? page.windowName.substr(std::strlen(SHAKE)) : page.windowName;
    window = &manager->starter->ChangeMessageWindow(plainName);
    window->Show(NameOf(speaker), manager->engine->BackLog().back().text,
                 person && person->GetTransform().Parent()->anchoredPosition.x >= 0);
    MoveWindow(plainName, speaker);
    if (plainName != page.windowName)
        StartCoroutine(ShakeProc());
    PlayVoice();
    UpdateCharacterLayer(speaker, false);
    backName = speaker;
}

void AdvExtraPageController::MoveWindow(const std::string& windowName, const std::string& speaker) {
    StoryDemoMessageWindowController& moving = *manager->windowController;
    const Vector2 place{manager->Number("window_position_x"), manager->Number("window_position_y")};
    moving.Stop();
    moving.Reset();
    moving.GetTransform().anchoredPosition = place;
    const StoryDemoSettingData& set = settingData;
    constexpr Vector2 BELOW{0, -200};
    if (windowName == "Spike")
        moving.StartCoroutine(moving.PlayScale(set.windowScaleFrom, set.windowScaleTime, set.windowScaleEase));
    else if (speaker != backName || !isMoved)
        moving.StartCoroutine(moving.PlayMove(place + BELOW, place, set.windowMoveTime, set.windowMoveEase));
    isMoved = true;
}

/// The picture shakes with the window.
Routine AdvExtraPageController::ShakeProc() {
    const auto held = manager->engine->HoldInput();
    Tweens& tweens = Application::Current().GetTweens();
    for (Transform* const shaken : {&manager->graphics->GetTransform(), &manager->place->shown->GetTransform()})
        tweens.Start(Shake(*shaken, settingData.windowShakeValue, settingData.windowShakeTime));
    co_yield manager->windowController->PlayShake(settingData.windowShakeValue, settingData.windowShakeTime);
}

void AdvExtraPageController::PlayVoice() {
    AdvSounds& sounds = *manager->sounds;
    sounds.StopGroup(AdvSounds::VOICE);
    const AdvPage& page = manager->engine->Page();
    if (page.voice.empty())
        return;
    StartCoroutine(HoldForVoice(sounds.PlayVoice(page.characterLabel, page.voice)));
}

/// Only this one: the log may play others.
Routine AdvExtraPageController::HoldForVoice(PlaybackId playback) {
    const auto held = manager->engine->HoldInput();
    while (AdvSounds::IsPlaying(playback))
        co_yield NextFrame;
}

void AdvExtraPageController::UpdateCharacterLayer(const std::string& speaker, bool isEmotion) {
    AdvGraphics& graphics = *manager->graphics;
    const AdvGraphicObject* const speaking = graphics.Find(speaker);
    const bool isOrdered = manager->IsSet("enable_auto_order");
    for (AdvGraphicObjectCharacter* const person : People()) {
        const std::string& name = person->GetGameObject().Name();
        const bool isTalking = name == speaker || std::ranges::count(talkCharacters, name) > 0;
        if (speaking && IsOther(speaking->LayerName()) == IsOther(person->LayerName()))
            graphics.Raise(person->LayerName(), isOrdered && isTalking ? BEFORE_OTHERS : 0);
        const bool isLit = person->IsEmotion() || std::ranges::count(talkCharacters, name) > 0 ||
                           (IsMasked(LightingMask::Talking) && name == speaker) ||
                           (IsMasked(LightingMask::NewCharacerInPage) && std::ranges::count(peopleBefore, name) == 0);
        person->ChangeColor(isLit ? settingData.grayOutMainColor : settingData.grayOutSubColor,
                            settingData.grayOutFadeTime);
        person->SetFocus(isTalking && !isEmotion);
    }
}

bool AdvExtraPageController::IsMasked(LightingMask mask) const {
    return (settingData.grayOutMask & int(mask)) != 0;
}

void AdvExtraPageController::ResetFocus() {
    for (AdvGraphicObjectCharacter* const person : People())
        person->SetFocus(false);
}

void AdvExtraPageController::OnTrigInput() {
    if (manager->engine->IsTapped())
        GeneralRoot::Instance()->PlaySe(SystemSound::sys_tap_l);
    peopleBefore.clear();
    for (AdvGraphicObjectCharacter* const person : People()) {
        person->EndEmotion();
        peopleBefore.push_back(person->GetGameObject().Name());
    }
}
