#include "devtools/GachaProductionOrvel.hpp"

#include "shell/util/Utility.hpp"

Routine GachaProductionOrvel::Load() {
    sceneObject->Find("touchArea")->SetActive(false); // the film wants to hear of touches on nothing
    Answer built;
    manager->Load(productionId, Rarity(maxRarity), built.Hand());
    co_yield built;
}

void GachaProductionOrvel::DoneStart() {
    SceneBase::DoneStart();
    Begin();
}

void GachaProductionOrvel::Update() {
    SceneBase::Update();
    if (IsUsable() && !manager->isPlaying() && Utility::IsTouch())
        Begin();
}

void GachaProductionOrvel::Begin() {
    manager->DecideGimicParams(Rarity(maxRarity));
    manager->PlayProduction();
}

void GachaProductionOrvel::Dispose() {
    manager->Dispose();
    SceneBase::Dispose();
}
