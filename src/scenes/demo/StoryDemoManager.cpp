#include "scenes/demo/StoryDemoManager.hpp"

#include "engine/core/FrameClock.hpp"
#include "scenes/demo/commands/CustomCommands.hpp"

#include <cmath>
#include <stdexcept>

void StoryDemoManager::Awake() {
    constexpr int LAYER = 10; // a battle may be fought in the same space
    engine->AddCommands(CreateCustomCommand);
    place->stage->GetGameObject().layer = LAYER;
    place->camera->cullingMask = 1 << LAYER;
}

/// From where pictures of places are drawn, too. The camera drifts slowly, so that the picture is never dead.
void StoryDemoManager::Update() {
    time += Clock().DeltaTime();
    const Vector3 from{-1.4f + 0.5f * std::sin(time * 0.11f), 1.7f, -6.2f},
        to{0.3f + 0.3f * std::sin(time * 0.07f), 2.6f, 6};
    Transform& camera = place->camera->GetTransform();
    camera.SetPosition(from);
    camera.SetRotation(Quaternion::Euler(placeAngle) * Quaternion::Look(to - from));
}

Routine StoryDemoManager::PaintPeople(std::vector<std::string> characters) {
    for (const std::string& character : characters) {
        auto& figure = wings->AddChild(character).Add<Figure>();
        figure.sprite = "characters/" + character;
        figure.isArmed = false; // weapons would stand before the other's face
        figure.color.a = 0;
    }
    for (const std::string& character : characters)
        while (!Painted(character)->IsPainted())
            co_yield NextFrame;
    wings->SetActive(false);
}

Routine StoryDemoManager::UnpackPlaces(std::vector<std::string> places) {
    for (const std::string& place : places) {
        auto& picture = wings->AddChild(place).Add<Image>();
        picture.sprite = "demo/bg/" + place;
        while (picture.IsUnpacking())
            co_yield NextFrame;
    }
}

Figure* StoryDemoManager::Painted(const std::string& character) const {
    const GameObject* const found = wings->Find(character);
    return found ? found->Get<Figure>() : nullptr;
}

void StoryDemoManager::ShowStage(bool isShown) {
    place->shown->GetGameObject().SetActive(isShown);
    place->camera->SetEnabled(isShown);
    place->stage->SetVisible(isShown);
    graphics->SetVisible("Bg", !isShown);
}

const AdvGraphic& StoryDemoManager::Graphic(const std::string& label) const {
    if (const AdvGraphic* const graphic = master ? FindSetting(master->graphics, label) : nullptr)
        return *graphic;
    throw std::runtime_error("there is no graphic " + label);
}

bool StoryDemoManager::IsSet(const std::string& param) const {
    const auto found = engine->param.find(param);
    return found != engine->param.end() && found->second == AdvEngine::Param(true);
}

float StoryDemoManager::Number(const std::string& param) const {
    const auto found = engine->param.find(param);
    const AdvEngine::Param value = found == engine->param.end() ? AdvEngine::Param(0) : found->second;
    const int* const whole = std::get_if<int>(&value);
    const float* const number = std::get_if<float>(&value);
    return whole ? float(*whole) : number ? *number : 0;
}
