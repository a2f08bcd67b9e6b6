#include "scenes/characters/CharacterDetailed.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/core/FrameClock.hpp"
#include "graphics/illustration/Painting.hpp"
#include "hud/HudParameter.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "rules/characters/CharacterSorting.hpp"
#include "rules/characters/NvCharacterTempData.hpp"
#include "rules/gacha/GashaFunction.hpp"
#include "scenes/battle/BeforeBattleLoad.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "scenes/boards/SoulBoostBoardScene.hpp"
#include "scenes/characters/CharacterDetailFunction.hpp"
#include "scenes/characters/CharacterDetailPopup.hpp"
#include "scenes/characters/CharacterLvupScene.hpp"
#include "scenes/characters/CharacterModelViewer.hpp"
#include "scenes/characters/CharacterRankList.hpp"
#include "scenes/characters/CharacterSkillLvupScene.hpp"
#include "scenes/equipment/EquipChangeSelect.hpp"
#include "scenes/items/ItemCostDialog.hpp"
#include "scenes/story/StoryDetail.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <algorithm>
#include <cmath>

namespace {

constexpr const char* STORM_LIST = "RankEventBoostCharacterList"; // its friends are only to be looked at

bool IsOwned(std::int32_t characterId) {
    return Player().unit.GetUnit(characterId) != nullptr;
}

/// The player's own, or all whom he hasn't met, in the order of his lists.
std::vector<std::int32_t> CharactersLike(std::int32_t characterId) {
    const bool isOwned = IsOwned(characterId);
    const Saved::Party& lists = Saves().party;
    std::vector<NvUnitInfo> units = NvCharacterTempData::InitUnitInfo(!isOwned);
    std::erase_if(units, [&](const NvUnitInfo& unit) { return IsOwned(unit.id) != isOwned; });
    CharacterSorting::Sort(units, {CharacterSorting::SortingCondition(lists.SortType()), lists.GetSortingType()});
    std::vector<std::int32_t> ids;
    std::ranges::transform(units, std::back_inserter(ids), &NvUnitInfo::id);
    if (!std::ranges::count(ids, characterId)) // whom no list shows
        ids = {characterId};
    return ids;
}

}

void CharacterDetailed::Open(std::int32_t characterId) {
    if (characterId < 0)
        return;
    const Ref<WayBack> way = WayBack::Instance();
    const bool isChoosing = way->Knows(StoryDetail::TAG) || way->Knows(Select6_3::TAG);
    TapTo<CharacterDetailed>([=, from = ActiveScene()->SceneTag()](CharacterDetailed& scene) {
        scene.Setting({.scene_name = from, .character_id = characterId, .no_jump_flg = std::uint8_t(isChoosing)});
    });
}

void CharacterDetailed::OpenPickup(std::vector<Featured> characters, std::size_t current) {
    TapTo<CharacterDetailed>([characters, current, from = ActiveScene()->SceneTag()](CharacterDetailed& scene) {
        scene.Setting({.scene_name = from, .character_id = characters.at(current).id});
        scene.featured = characters;
    });
}

void CharacterDetailed::Setting(const NvChangeSceneData& data) {
    back = data;
    back.scene_character_detail.clear();
}

void CharacterDetailed::SetUpScene() {
    SceneBase::SetUpScene();
    const auto& mine = Player().unit.unitInfo;
    back = {.scene_name = "Home", .character_id = mine.empty() ? 1 : mine[0].id}; // unless the opener says more
    isLoop = Saves().common.GetScreen().isCardCharaAnimePlay_;
    rankButton->AddOnClickEvent(Bound(this, [this] { OnRankList(); }));
}

Routine CharacterDetailed::Load() {
    if (featured.empty())
        characters = CharactersLike(CharacterId());
    else
        std::ranges::transform(featured, std::back_inserter(characters), &Featured::id);
    co_yield Card().Show(CharacterId(), AssetHolderRoot::Instance()->characterDetailedHolder);
    co_yield Painting(Card().GetGameObject(), 2);
    Show();
}

void CharacterDetailed::Show() {
    ShowWords();
    ShowNeighbours();
    const Ref<CharDetailsAnimation>& illustration = Card().Illustration();
    if (!illustration)
        return;
    StartCoroutine(Card().LoadVoice());
    const bool isMoving = isLoop && featured.empty() && IsOwned(CharacterId());
    Card().SetLoop(isMoving);
    if (!isMoving)
        illustration->StopInAnimation(); // his entry begins with a flash over the whole screen
    FlickInput& input = *illustration->flickInput;
    input.AddOnClickEvent(Bound(this, [this] {
        if (Card().Illustration()->IsTapImage()) // the end of a swipe is a click too
            OnTouchImage();
    }));
    input.flickAxisLimit = true;
    input.AddOnLeftFlickEvent(Bound(this, [this] { OnTurn(1); }), false);
    input.AddOnRightFlickEvent(Bound(this, [this] { OnTurn(-1); }), false);
}

void CharacterDetailed::ShowWords() {
    const std::int32_t id = CharacterId();
    const bool isFeatured = !featured.empty(), isOwned = IsOwned(id);
    const CharacterMasterProxy character =
        isFeatured ? CharacterDetailedPickUp::Preview(id) : CharacterDetailedNomal::Present(id);
    Introduction->Setting(character, isFeatured ? 0 : CharacterDetailFunction::ClothesOf(id).total_power);
    NomalObject->GetGameObject().SetActive(!isFeatured);
    PickUpObject->GetGameObject().SetActive(isFeatured);
    if (isFeatured) {
        const auto place = std::ranges::find(featured, id, &Featured::id);
        PickUpObject->Setting(character, place->isNew, int(place - featured.begin()), int(featured.size()));
    } else {
        NomalObject->Setting(character, back.no_jump_flg == 0);
    }
    Frame->sprite = AssetHolderRoot::Instance()->commonHolder->GetCharacterIconData().GetFrameSprite(
        int(character.boostSkills().size()) - 1);
    gray->SetEnabled(!isFeatured && !isOwned);
    for (const Ref<ButtonExpansion>& button : {voiceButton, loopButton})
        button->GetGameObject().SetActive(!isFeatured && isOwned);
    trialButton->GetGameObject().SetActive(isFeatured && back.scene_name != STORM_LIST);
    rankButton->GetGameObject().SetActive(!isFeatured);
    loopPlay->SetActive(!isLoop);
    loopStop->SetActive(isLoop);
}

void CharacterDetailed::ShowNeighbours() {
    for (std::size_t i = 0; i < arrows.size(); i++) {
        arrows[i]->GetGameObject().SetActive(characters.size() > 1);
        neighbours[i]->sprite = HudParameter::GetFace(
            CharacterParameterGenerator::Property(Neighbour(i == 0 ? -1 : 1))->character_asset_name);
    }
}

std::int32_t CharacterDetailed::Neighbour(int way) const {
    if (characters.empty())
        return CharacterId(); // the tables don't tell enough of the others to order them
    const auto count = std::ptrdiff_t(characters.size());
    const auto place = std::ranges::find(characters, CharacterId()) - characters.begin();
    return characters.at(std::size_t((place + way + count) % count));
}

void CharacterDetailed::DoneStart() {
    SceneBase::DoneStart();
    SetBack();
    preparing = StartCoroutine(PrepareProc(1));
}

void CharacterDetailed::SceneCloseAction(Callback) {
    if (MayClose())
        WayBack::TapBackTo(WayBack::Instance()->Behind(), back);
}

Callback CharacterDetailed::Again() const {
    const auto fill = [data = back, featured = featured](CharacterDetailed& scene) {
        scene.Setting(data);
        scene.featured = featured;
    };
    return FillScene<CharacterDetailed>(fill, &ActiveScene);
}

void CharacterDetailed::Dispose() {
    Card().Clear();
    AssetHolderRoot::Instance()->characterDetailedHolder->DisposeAll(true);
    SceneBase::Dispose();
}

/// The first tap leaves the character alone with the player, and it greets him. The next one brings all back.
void CharacterDetailed::OnTouchImage() {
    isHidden = !isHidden;
    uiTop->Play(isHidden ? "out" : "in");
    uiTop->GetGameObject().Get<CanvasGroup>()->blocksRaycasts = !isHidden;
    if (isHidden && IsOwned(CharacterId()))
        Card().Speak();
}

void CharacterDetailed::OnLoop() {
    isLoop = !isLoop;
    loopPlay->SetActive(!isLoop);
    loopStop->SetActive(isLoop);
    if (isLoop)
        return Card().SetLoop(true);
    if (const Ref<CharDetailsAnimation>& illustration = Card().Illustration()) { // his entry would begin with a flash
        illustration->SetLoopFlag(false);
        illustration->StopLoopAnimation();
    }
}

void CharacterDetailed::OnTrial() {
    Act(BeforeBattleLoad::Begin(GashaFunction::GetBattleSetting(CharacterId(), 1 << Introduction->Explained()),
                                Free([] { SceneRoot::Instance()->StartCoroutine(WayBack::GoBackTo(TAG)); })));
}

void CharacterDetailed::OnModel() {
    OpenDialog<CharacterModelViewer>([id = CharacterId()](CharacterModelViewer& viewer) { viewer.Setting(id); });
}

void CharacterDetailed::OnDetail() {
    if (featured.empty())
        CharacterDetailPopup::Open(CharacterId());
    else
        OpenDialog<CharacterDetailPopup>([id = CharacterId()](CharacterDetailPopup& popup) {
            popup.Setting(CharacterDetailedPickUp::Preview(id), {});
        });
}

void CharacterDetailed::OnRankList() {
    OpenDialog<CharacterRankList>([id = CharacterId()](CharacterRankList& list) { list.Setup(id); });
}

void CharacterDetailed::OnCharacterLvUp() {
    TapTo<CharacterLvupScene>([data = back](CharacterLvupScene& scene) { scene.Setting(data); });
}

void CharacterDetailed::OnSkillLvUp() {
    TapTo<CharacterSkillLvupScene>([data = back](CharacterSkillLvupScene& scene) { scene.Setting(data); });
}

void CharacterDetailed::OnGetItemDialog() {
    const std::int32_t owned = Player().item.ShardCount(CharacterId());
    const auto next = CharacterParameterGenerator::GetShardMaster(CharacterId(), owned, true);
    if (!next)
        return;
    NvChangeSceneData record = back;
    record.scene_character_detail = TAG;
    ItemCostDialog::Open({{master::ItemCategory::SHARD, CharacterId(), next->shard_num}}, "WRL_1014", record);
}

/// Which may be where the player has come from.
void CharacterDetailed::OnKite() {
    if (WayBack::Instance()->Behind() != SoulBoostBoardScene::TAG)
        return SoulBoostBoardScene::Open(CharacterId(), back.no_jump_flg == 0);
    SceneCloseAction();
}

void CharacterDetailed::OnEquipment() {
    Act(EquipChangeSelect::EnterProc(back));
}

void CharacterDetailed::OnTurn(int way) {
    if (characters.size() > 1)
        Act(TurnProc(way));
}

/// Who is likely to come next waits beside the screen, painted. For anybody else the present one gives way a little
/// until he is there.
Routine CharacterDetailed::TurnProc(int way) {
    constexpr float LEAN = 60, PATIENCE = 0.6f, SECONDS = 0.2f;
    const InputHold hold;
    const Ref<CharacterCard> last = cards[front], next = cards[1 - front];
    const float width = last->GetTransform().Size().x;
    const std::int32_t id = Neighbour(way);
    const auto place = [way](const CharacterCard& card, float x) {
        card.GetTransform().anchoredPosition.x = x * float(way);
    };
    StopCoroutine(preparing);
    next->GetGameObject().SetActive(true);
    place(*next, 2 * width); // his entry begins with a flash, which is wider than the screen
    if (std::exchange(prepared, -1) != id)
        co_yield next->Show(id, AssetHolderRoot::Instance()->characterDetailedHolder);
    float lean = 0;
    for (const Painting painting(next->GetGameObject(), PATIENCE); painting.KeepWaiting();) {
        lean += (LEAN - lean) * std::min(Clock().DeltaTime() * 12, 1.0f);
        place(*last, -lean);
        co_yield NextFrame;
    }
    front = 1 - front;
    back.character_id = id;
    Show();
    for (float time = 0; time < SECONDS; time += Clock().DeltaTime()) {
        const float part = time / SECONDS, eased = (2 - part) * part;
        place(*last, -std::lerp(lean, width, eased));
        place(*next, width * (1 - eased));
        co_yield NextFrame;
    }
    place(*next, 0);
    last->Clear();
    preparing = StartCoroutine(PrepareProc(way));
}

/// Whoever turns often goes on the same way.
Routine CharacterDetailed::PrepareProc(int way) {
    const Ref<CharacterCard> next = cards[1 - front];
    const std::int32_t id = Neighbour(way);
    if (id == CharacterId())
        co_return;
    next->GetTransform().anchoredPosition.x =
        2 * next->GetTransform().Size().x * float(way); // its sky is wider than the screen
    co_yield next->ShowQuietly(id, AssetHolderRoot::Instance()->characterDetailedHolder);
    if (!next->Illustration())
        co_return; // it couldn't be fetched
    prepared = id;
    co_yield Painting(next->GetGameObject(), 10);
    next->GetGameObject().SetActive(false); // so that nobody moves there
}
