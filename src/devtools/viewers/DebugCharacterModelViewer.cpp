#include "devtools/viewers/DebugCharacterModelViewer.hpp"

#include "data/DataBaseRoot.hpp"
#include "engine/Application.hpp"
#include "engine/animation/Animator.hpp"
#include "engine/animation/Animators.hpp"
#include "engine/format/Format.hpp"
#include "figures/model/CharacterNode.hpp"
#include "graphics/character/CharacterRig.hpp"
#include "graphics/character/Looks.hpp"
#include "rules/characters/CharacterFunction.hpp"
#include "shell/chrome/UIRay.hpp"

Routine DebugCharacterModelViewer::Load() {
    stageSelect->options = Looks()->NamesIn("stages");
    stageSelect->SetValue(int(std::ranges::find(stageSelect->options, "st_meadow") - stageSelect->options.begin()));
    MasterDataManager::Characters all = DataBaseRoot::Instance()->MasterData->DebugCharacterProperyList();
    std::ranges::sort(all, {}, [](const auto& row) { return row->character_id; });
    characterModelSelectList->Show<ModelCharacterCard>(all, [this](ModelCharacterCard& card, const auto& row) {
        const std::int32_t id = row->character_id;
        const std::string name =
            Format("{0} {1}\n{2}", {id, CharacterFunction::GetCardName(id), row->character_asset_name});
        card.icon->SettingBase(id);
        card.nameText->SetText(name);
        card.button->AddOnClickEvent(Bound(this, [this, id, name] { Act(SelectProc(id, name)); }));
    });
    ShowList(true);
    co_return;
}

void DebugCharacterModelViewer::ShowList(bool isShown) const {
    scrollViewObject->SetActive(isShown);
    viewerCharacterModel->SetActive(!isShown);
}

Routine DebugCharacterModelViewer::SelectProc(std::int32_t id, std::string name) {
    const InputHold hold;
    co_yield ShowCharacter(id);
    nameText->SetText(name);
    motionSelect->options.clear();
    if (const auto* const animator = uiCharacter->LoadingCharacter()->Get<Animator>())
        for (const AnimatorState& state :
             Application::Current().GetAnimators().Load(animator->controllerName)->layers.front().states)
            motionSelect->options.push_back(state.name);
    motionSelect->SetValue(0);
    ShowList(false);
}

void DebugCharacterModelViewer::OnClose() {
    uiCharacter->Dispose();
    ShowList(true);
}

void DebugCharacterModelViewer::OnMotion() {
    if (auto* const animator = uiCharacter->LoadingCharacter()->Get<Animator>())
        animator->Play(motionSelect->captionText->text);
}

void DebugCharacterModelViewer::OnStage() {
    stage->Dispose();
    stage->CreateBgByDemo3D(stageSelect->captionText->text, false, {});
}

void DebugCharacterModelViewer::OnCapture() {
    Act(CaptureProc());
}

Routine DebugCharacterModelViewer::CaptureProc() {
    const InputHold hold;
    viewerCharacterModel->SetActive(false);
    const Finally over([controls = viewerCharacterModel] {
        if (controls)
            controls->SetActive(true);
    });
    co_yield capture->CaptureThreeViews(uiCharacter->LoadingCharacter());
}

/// Some motions lead the body far across the stage: the camera would lose it.
void DebugCharacterModelViewer::LateUpdate() {
    const Ref<GameObject>& character = uiCharacter->LoadingCharacter();
    const GameObject* const body = character ? CharacterRig::FindNode(*character, CharacterNode::b_C_Base) : nullptr;
    if (!body)
        return;
    const Vector3 place = body->GetTransform().Position();
    team->GetTransform().SetPosition(team->GetTransform().Position() - Vector3{place.x, 0, place.z});
}
