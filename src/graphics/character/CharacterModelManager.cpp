#include "graphics/character/CharacterModelManager.hpp"

#include "engine/Application.hpp"
#include "engine/animation/Animator.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/Objects.hpp"
#include "engine/drawing/MeshRenderer.hpp"
#include "graphics/character/Breath.hpp"
#include "graphics/character/CharacterRig.hpp"
#include "graphics/character/Garment.hpp"
#include "graphics/effects/ParticleSystem.hpp"
#include "graphics/effects/ParticleSystemGenerator.hpp"

#include <algorithm>
#include <cmath>

namespace {

/// The animator goes on where it was, with the nodes that are there now. It looks for them whenever its controller
/// changes.
void Rebind(Animator& animator) {
    const std::string state = animator.CurrentState();
    const float time = animator.NormalizedTime();
    const std::string name = std::exchange(animator.controllerName, "");
    (void)animator.HasState(state); // takes up the change
    animator.controllerName = name;
    animator.Play(state, 0, time);
}

/// Sparks on a part come from the effects of whoever shows the character, if there are any, and fly in his own time.
GameObject& MakeInstance(const GameObject& character, const Template<GameObject>& model, GameObject& parent,
                         const std::function<float()>& getDeltaTime) {
    GameObject& made = Instantiate(model, parent);
    auto* const effects = character.GetInParent<ParticleSystemGenerator>();
    if (!effects || made.GetInChildren<ParticleSystem>(true).empty())
        return made;
    GameObject* const lasting = effects->GenerateParticleSystem({.model = model.name,
                                                                 .parent = &parent,
                                                                 .getDeltaTime = getDeltaTime,
                                                                 .autoTerminate = false,
                                                                 .customId = ParticleSystemGenerator::ALWAYS_VISIBLE});
    if (!lasting)
        return made;
    Application::Current().GetObjects().DestroyImmediate(made);
    lasting->GetTransform().SetLocalPosition({});
    lasting->GetTransform().localRotation = {};
    return *lasting;
}

}

void CharacterModelManager::Sway::Follow(Vector3 place, Vector3 blown, float seconds) {
    constexpr float STIFFNESS = 110, DAMPING = 6, LAG = 0.02f, FARTHEST = 0.13f;
    const Vector3 moved = hasLastPlace ? place - lastPlace : Vector3();
    lastPlace = place;
    hasLastPlace = true;
    if (seconds <= 0)
        return;
    Vector3 dragged = moved * (-LAG / seconds);
    if (const float length = dragged.Length(); length > FARTHEST)
        dragged = dragged * (FARTHEST / length);
    offset.Follow(dragged + blown, STIFFNESS, DAMPING, seconds);
}

void CharacterModelManager::Part::SetVisible(bool visible) {
    for (const Ref<MeshRenderer>& renderer : renderers)
        if (renderer)
            renderer->SetEnabled(visible);
    sway.hasLastPlace = false;
    sway.isOn |= visible; // whatever has stopped it is over
}

// Building

void CharacterModelManager::Initialize(const ModelOrderData& modelOrder) {
    currentForm = 0;
    for (const ModelOrderData::FormModelOrder& order : modelOrder.formModelOrder) {
        Form& form = forms.emplace_back();
        form.normalCameraGlare = order.NormalCameraGlare;
        BuildList(form, Body, order.bodyModelList);
        SwitchSecondaryModel(Body, 0);
        BuildList(form, Face, order.faceModelList);
        BuildList(form, Hair, order.hairModelList);
        FindAccessories(form, Accesory1, order.accesory1ModelList);
        FindAccessories(form, Accesory2, order.accesory2ModelList);
    }
    for (const Group group : {Body, Face, Hair})
        SwitchSecondaryModelToDefault(group);
    for (const Group group : {Accesory1, Accesory2})
        SwitchSecondaryModelToDefault_Accesory(group);
    bodySize = CalcRoughBodySize();
}

void CharacterModelManager::BuildList(Form& form, Group group, const Asset<ModelListData>& list) {
    if (const std::shared_ptr<const ModelListData> models = list.Get())
        for (std::size_t i = 0; i < models->length(); i++)
            form.parts[group].push_back(
                BuildPart(models->GetModelPrefab(i), models->GetAttachNode(i), group, models->GetModelTag(i)));
}

CharacterModelManager::Part CharacterModelManager::BuildPart(const Template<GameObject>& model, int attachNode,
                                                             Group group, ModelTag tag) {
    if (model.name.empty())
        return {};
    Part part{.instance = {}, .name = {}, .tag = tag, .attachNode = group == Body ? CharacterNode::Null : attachNode};
    GameObject* const parent = group == Body ? &GetGameObject() : FindAttachNode(attachNode);
    GameObject& instance = MakeInstance(GetGameObject(), model, parent ? *parent : GetGameObject(), getDeltaTime);
    part.instance = &instance;
    part.name = instance.Name();
    for (MeshRenderer* const renderer : instance.GetInChildren<MeshRenderer>())
        part.renderers.push_back(renderer);
    part.SetVisible(false);
    return part;
}

GameObject* CharacterModelManager::FindAttachNode(int attachNode) {
    const Part* const body = ActivePart(Body);
    return body && body->instance ? CharacterRig::FindNode(*body->instance, attachNode) : nullptr;
}

void CharacterModelManager::FindAccessories(Form& form, Group group, const Asset<ModelListData>& list) {
    const std::shared_ptr<const ModelListData> models = list.Get();
    if (!models || models->length() == 0 || form.parts[Body].empty() || !form.parts[Body].front().instance)
        return;
    accessories[group].clear();
    const GameObject& body = *form.parts[Body].front().instance;
    for (std::size_t i = 0; i < models->length(); i++) {
        const std::string model = models->GetModelPrefab(i).name;
        GameObject* const found = body.Find(model);
        accessories[group].push_back(found ? found : body.Find(model.substr(model.rfind('/') + 1)));
    }
}

int CharacterModelManager::AddModel(int formIndex, const Template<GameObject>& model, int attachNode, Group group) {
    if (formIndex < 0 || formIndex >= formCount())
        return -1;
    std::vector<Part>& parts = forms[std::size_t(formIndex)].parts[group];
    parts.push_back(BuildPart(model, attachNode, group, ModelTag::None));
    return int(parts.size()) - 1;
}

void CharacterModelManager::RemoveModel(int formIndex, Group group, int index) {
    if (Part* const part = FindPart(formIndex, group, index); part && part->instance) {
        Application::Current().GetObjects().Destroy(*part->instance);
        *part = {};
    }
}

// Showing

CharacterModelManager::Part* CharacterModelManager::FindPart(int formIndex, Group group, int index) {
    const bool exists = index >= 0 && index < GetModelCount(formIndex, group);
    return exists ? &forms[std::size_t(formIndex)].parts[group][std::size_t(index)] : nullptr;
}

int CharacterModelManager::GetModelCount(int formIndex, Group group) const {
    const bool exists = formIndex >= 0 && formIndex < formCount();
    return exists ? int(forms[std::size_t(formIndex)].parts[group].size()) : 0;
}

void CharacterModelManager::SetVisible(bool value) {
    if (std::exchange(isVisibleCache, value) == value)
        return;
    for (int group = 0; group < Group_Num; group++)
        if (Part* const part = ActivePart(Group(group)))
            part->SetVisible(value);
}

void CharacterModelManager::SetVisibleByTag(ModelTag tag, bool visible) {
    for (int group = 0; group < Group_Num; group++)
        if (Part* const part = ActivePart(Group(group)); part && tag != ModelTag::None && part->tag == tag)
            part->SetVisible(visible && isVisibleCache);
}

void CharacterModelManager::Select(Group group, const IsWanted& isWanted) {
    for (int index = 0; index < GetModelCount(currentForm, group); index++) {
        Part& part = *FindPart(currentForm, group, index);
        if (!part.instance)
            continue;
        if (!isWanted(part, index)) {
            part.SetVisible(false);
            continue;
        }
        modelIndexs[group] = index;
        if (isVisibleCache)
            part.SetVisible(true);
        if (std::exchange(activeParts[group], index) == index)
            return;
    }
}

void CharacterModelManager::SwitchSecondaryModel(Group group, int index) {
    Select(group, [index](const Part&, int candidate) { return candidate == index; });
}

void CharacterModelManager::SwitchSecondaryModel(Group group, const std::string& name) {
    Select(group, [&name](const Part& part, int) { return part.name.find(name) != std::string::npos; });
}

void CharacterModelManager::SwitchSecondaryModel_Accesory(Group group, int index, bool enable) {
    const std::vector<Ref<GameObject>>& objects = accessories[group];
    if (index >= 0 && index < int(objects.size()) && objects[std::size_t(index)])
        objects[std::size_t(index)]->SetActive(enable);
}

void CharacterModelManager::SwitchSecondaryModelToDefault_Accesory(Group group) {
    for (int index = 0; index < int(accessories[group].size()); index++)
        SwitchSecondaryModel_Accesory(group, index, false);
}

void CharacterModelManager::SwitchBodyModel(int index, bool andRemove) {
    const Part* const wanted = FindPart(currentForm, Body, index);
    if (!wanted || !wanted->instance)
        return;
    const int before = activeParts[Body];
    SwitchSecondaryModel(Body, index);
    GameObject& body = *wanted->instance;
    for (const Group group : {Face, Hair, Accesory1, Accesory2})
        for (Part& part : CurrentForm()->parts[group])
            if (GameObject* const node = CharacterRig::FindNode(body, part.attachNode); node && part.instance)
                part.instance->SetParent(*node);
    body.SetSiblingIndex(0); // where clips look for their nodes
    if (auto* const animator = GetGameObject().Get<Animator>())
        Rebind(*animator);
    onNewBody();
    if (andRemove && before != index)
        RemoveModel(currentForm, Body, before);
}

void CharacterModelManager::SwitchForm(int index) {
    if (index < 0 || index >= formCount())
        return;
    for (int group = 0; group < Group_Num; group++)
        if (Part* const part = ActivePart(Group(group)))
            part->SetVisible(false);
    currentForm = index;
    activeParts.fill(-1);
    for (const Group group : {Face, Hair})
        SwitchSecondaryModel(group, modelIndexs[group]);
    SwitchBodyModel(modelIndexs[Body]);
}

bool CharacterModelManager::IsEnableNormalCameraGlare() const {
    return currentForm < formCount() && forms[std::size_t(currentForm)].normalCameraGlare;
}

std::vector<MeshRenderer*> CharacterModelManager::ActiveRenderers() const {
    std::vector<MeshRenderer*> found;
    for (const Form& form : forms)
        for (const std::vector<Part>& parts : form.parts)
            for (const Part& part : parts)
                for (const Ref<MeshRenderer>& renderer : part.renderers)
                    if (renderer && renderer->IsActiveAndEnabled())
                        found.push_back(renderer.Get());
    return found;
}

// Moving

void CharacterModelManager::SetSwayAnimation(bool enable, Group group) {
    if (Part* const part = ActivePart(group); part && part->sway.isOn != enable)
        part->sway = {.lastPlace = {}, .offset = {}, .isOn = enable};
}

/// There is always a little of it, in gusts that come from the side. Strong blows raise more.
Vector3 CharacterModelManager::Breeze(float late) const {
    constexpr float STRONGER = 1.3f;
    const float gust = std::sin(time * 2.1f - late) + 0.5f * std::sin(time * 3.7f - late);
    return Vector3{0.04f + 0.055f * gust, 0.03f * draught, 0.03f * std::sin(time * 1.6f - late)} *
           (1 + STRONGER * draught);
}

void CharacterModelManager::LateUpdate() {
    const auto* const animator = GetGameObject().Get<Animator>();
    const bool isFrozen = animator && animator->CurrentState() == "frozen";
    const float seconds = isFrozen ? 0 : getDeltaTime ? getDeltaTime() : Clock().DeltaTime();
    constexpr float RISE = 3, HASTE = 0.8f;
    const float passed = std::min(seconds, Clock().DeltaTime()); // in a battle that goes fast nothing flutters faster
    draught = std::clamp(draught + (isStriving ? passed : -passed) * RISE, 0.0f, 1.0f);
    time += passed * (1 + HASTE * draught);
    if (const Part* const body = ActivePart(Body); body && body->instance && body->sway.isOn)
        if (auto* const breath = body->instance->Get<Breath>()) {
            breath->effort = isStriving ? 1 : 0;
            breath->Breathe(seconds);
        }
    const Vector3 behind = GetTransform().Rotation().Rotate({0, 0, -0.06f}); // long hair lies over a cloak that billows
    for (int group = 0; group < Group_Num; group++) {
        Part* const part = ActivePart(Group(group));
        if (!part || !part->instance || !part->sway.isOn)
            continue;
        // A body moves within its object.
        const GameObject* const moving = group == Body ? part->instance->Find("Base/Waist") : part->instance.Get();
        if (auto* const garment = part->instance->Get<Garment>())
            garment->Hang(seconds);
        part->sway.Follow((moving ? moving : part->instance.Get())->GetTransform().Position(),
                          wind * 0.05f + (group == Body ? Breeze(1) : Breeze(0) + behind), passed);
        constexpr float RIPPLES = 4.4f; // as fast as they run down hair and cloth
        for (const Ref<MeshRenderer>& renderer : part->renderers)
            if (renderer) {
                renderer->sway = part->sway.offset.at;
                renderer->ripple = time * RIPPLES;
            }
    }
}

float CharacterModelManager::CalcRoughBodySize() const {
    GameObject* const head = CharacterRig::FindNode(GetGameObject(), CharacterNode::b_C_Head);
    GameObject* const toe = CharacterRig::FindNode(GetGameObject(), CharacterNode::b_L_Toe);
    return head && toe ? std::abs(head->GetTransform().Position().y - toe->GetTransform().Position().y) : 0;
}
