#include "scenes/menu/OnePicViewer.hpp"

#include "assets/ScreenHolders.hpp"
#include "data/master/CharacterGroup.hpp"
#include "engine/Application.hpp"
#include "engine/core/Objects.hpp"

Routine OnePicViewer::Load() {
    if (ids.empty())
        for (const character_property_master& character : character_property_master::data())
            if (character.character_release_flag != 0)
                ids.push_back(character.character_id);
    std::vector<Answer> loaded(ids.size());
    for (std::size_t i = 0; i < ids.size(); i++)
        ScreenHolders::Instance()->onePicHolder->AddAsset(ids[i], loaded[i].Hand());
    for (const Answer& answer : loaded)
        co_yield answer;
    UpdateOnePic();
}

void OnePicViewer::Turn(std::size_t steps) {
    index = (index + steps) % ids.size();
    UpdateOnePic();
}

void OnePicViewer::UpdateOnePic() {
    if (shown)
        Application::Current().GetObjects().Destroy(shown->GetGameObject());
    shown = &ScreenHolders::Instance()->onePicHolder->InstantiatePrefab(*picture, ids[index]);
    nameText->SetText(std::to_string(ids[index]));
}

void OnePicViewer::Dispose() {
    ScreenHolders::Instance()->onePicHolder->DisposeAll(true);
    SceneBase::Dispose();
}
