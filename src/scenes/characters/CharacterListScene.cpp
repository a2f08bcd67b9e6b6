#include "scenes/characters/CharacterListScene.hpp"

#include "requests/RankBonuses.hpp"
#include "scenes/characters/CharacterDetailed.hpp"

Routine CharacterListScene::Load() {
    co_yield RankBonuses::Refresh();
    List->Click = List->LongClick = Free([](std::int32_t id) { CharacterDetailed::Open(id); });
    List->Setting();
}
