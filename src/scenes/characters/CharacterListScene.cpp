#include "scenes/characters/CharacterListScene.hpp"

#include "requests/RankBonuses.hpp"
#include "scenes/characters/CharacterDetailed.hpp"

void CharacterListScene::BeforeLoad(Callback loadEvent) {
    StartCoroutine(Prepare(std::move(loadEvent)));
}

Routine CharacterListScene::Prepare(Callback loadEvent) {
    co_yield RankBonuses::Refresh();
    List->Click = List->LongClick = Free([](std::int32_t id) { CharacterDetailed::Open(id); });
    List->Setting();
    SceneBase::BeforeLoad(std::move(loadEvent));
}
