#include "scenes/characters/CharacterListScene.hpp"

#include "scenes/characters/CharacterDetailPopup.hpp"
#include "scenes/characters/RankBonuses.hpp"

void CharacterListScene::BeforeLoad(Callback loadEvent) {
    StartCoroutine(Prepare(std::move(loadEvent)));
}

Routine CharacterListScene::Prepare(Callback loadEvent) {
    co_yield RankBonuses::Refresh();
    List->Click = Free(CharacterDetailPopup::Open);
    List->LongClick = Free(CharacterDetailPopup::Open);
    List->Setting();
    SceneBase::BeforeLoad(std::move(loadEvent));
}
