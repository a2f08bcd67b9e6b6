#include "scenes/characters/CharacterListScene.hpp"

#include "scenes/characters/CharacterDetailPopup.hpp"

void CharacterListScene::BeforeLoad(Callback loadEvent) {
    List->Click = Free(CharacterDetailPopup::Open);
    List->LongClick = Free(CharacterDetailPopup::Open);
    List->Setting();
    SceneBase::BeforeLoad(std::move(loadEvent));
}
