#include "scenes/battle/ResultRows.hpp"

#include "data/CharacterParameterGenerator.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "rules/story/StoryDefinitions.hpp"
#include "shell/chrome/GeneralRoot.hpp"

#include <algorithm>

namespace {

/// Of the way from the level that has been reached to the next one. It is whole at the end of all levels.
float FriendshipRate(std::int32_t characterId, std::int32_t lap, std::int32_t reached, std::int32_t points) {
    const auto start = CharacterParameterGenerator::GetFriendshipPointData(characterId, lap, reached, false);
    const auto next = CharacterParameterGenerator::GetFriendshipPointData(characterId, lap, reached, true);
    const std::int32_t way = start && next ? next->friendship_point - start->friendship_point : 0;
    return way > 0 ? std::min(float(points - start->friendship_point) / float(way), 1.0f) : 1;
}

std::int32_t EndOfLap(std::int32_t characterId, std::int32_t lap) {
    constexpr std::int32_t ANY = std::numeric_limits<std::int32_t>::max();
    const auto last = CharacterParameterGenerator::GetFriendshipPointData(characterId, lap, ANY, true);
    return last ? last->friendship_point : 0;
}

std::int32_t LevelOf(std::int32_t characterId, std::int64_t exp) {
    return CharacterParameterGenerator::GetLevel(exp,
                                                 CharacterParameterGenerator::Property(characterId)->character_rarity);
}

}

void FriendshipGageController::Setup(std::int32_t characterId, const Zephyk::Api::FriendshipPointStatus* now) {
    const bool hasFriendship = now && CharacterParameterGenerator::Property(characterId)->friendship_table_id >= 0;
    GetGameObject().SetActive(hasFriendship);
    id = hasFriendship ? characterId : -1;
    if (!hasFriendship)
        return;
    lap = now->lapNum;
    before = now->point - now->gainPoint;
    if (before < 0) // the gain has ended a lap
        before += EndOfLap(id, --lap);
    target = before + now->gainPoint;
    gauge->SetGageValue(FriendshipRate(id, lap, before, before));
}

void FriendshipGageController::Play(Callback levelUp, Callback callback) {
    if (id < 0)
        callback();
    else
        updateGageCoroutine = StartCoroutine(GrowProc(std::move(levelUp), std::move(callback)));
}

Routine FriendshipGageController::GrowProc(Callback levelUp, Callback callback) {
    for (std::int32_t points = before; points < target;) {
        co_yield UpdateGage(FriendshipRate(id, lap, points, target), gageUpdateTime);
        const auto next = CharacterParameterGenerator::GetFriendshipPointData(id, lap, points, true);
        if (!next || next->friendship_point <= points || next->friendship_point > target)
            break; // there are no more levels, or none that has been reached
        levelUp();
        points = next->friendship_point;
        if (points == EndOfLap(id, lap)) {
            target -= points;
            points = 0;
            lap++;
        }
        gauge->SetGageValue(0);
    }
    callback();
}

void StoryResultCharacterItem::Setup(const Zephyk::Api::ExperienceInfo& experience,
                                     const Zephyk::Api::FriendshipPointStatus* friendship) {
    ShowExperience(true);
    characterId = experience.id;
    before = experience.experience;
    after = before + experience.experienceReal;
    icon->Setting(characterId, true);
    ShowLevel(LevelOf(characterId, before));
    gainText->SetText(Format("+{0:#,0}", {experience.experienceReal})); // less at the highest level
    const std::int64_t bonus =
        std::min<std::int64_t>(experience.experienceEffect - experience.experienceBase, experience.experienceReal);
    bonusText->SetText(bonus > 0 ? Format("{0} +{1:#,0}", {Localized("STR_0617"), bonus}) : "");
    friendshipText->SetText(Localized("STR_0604", {friendship ? friendship->gainPoint : 0}));
    gage->SetupExpGage(characterId, before);
    friendshipGage->Setup(characterId, friendship);
    levelUpMark->SetActive(false);
    friendshipUpMark->SetActive(false);
}

void StoryResultCharacterItem::Setup(const Zephyk::Api::FriendshipPointStatus& friendship, std::int64_t experience) {
    Setup({.id = std::int16_t(friendship.characterId), .experience = experience}, &friendship);
    ShowExperience(false);
}

void StoryResultCharacterItem::Setup(const story_character_master& character) {
    characterId = -1;
    icon->Setting(character);
    ShowExperience(false);
    friendshipText->SetText("");
    friendshipGage->Setup(-1, nullptr);
    levelUpMark->SetActive(false);
    friendshipUpMark->SetActive(false);
}

/// Friendship takes the place of what isn't shown.
void StoryResultCharacterItem::ShowExperience(bool isShown) const {
    for (const Ref<TextExpansion>& text : {gainText, bonusText})
        text->GetGameObject().SetActive(isShown);
    gage->GetGameObject().SetActive(isShown);
    if (isShown)
        return;
    const float up = gainText->GetTransform().anchoredPosition.y - friendshipText->GetTransform().anchoredPosition.y;
    for (Transform* const part :
         {&friendshipText->GetTransform(), &friendshipGage->GetTransform(), &friendshipUpMark->GetTransform()})
        part->anchoredPosition.y += up;
}

void StoryResultCharacterItem::ShowLevel(std::int32_t level) const {
    icon->ViewLevel(level, true);
}

void StoryResultCharacterItem::Play(Callback onEnd) {
    if (characterId < 0)
        return onEnd();
    const auto running = std::make_shared<int>(2); // gauges
    const Callback ended = Free([running, onEnd] {
        if (--*running == 0)
            onEnd();
    });
    if (gage->GetGameObject().Active())
        gage->SetupExpGage(characterId, before, after, ended, Bound(this, [this](int level) {
                               levelUpMark->SetActive(true);
                               ShowLevel(level);
                           }));
    else
        ended();
    friendshipGage->Play(Bound(this,
                               [this] {
                                   GeneralRoot::Instance()->PlaySe(SystemSound::LevelUp);
                                   friendshipUpMark->SetActive(true);
                               }),
                         ended);
}

void StoryResultCharacterItem::Skip() {
    if (characterId < 0 || !gage->GetGameObject().Active())
        return;
    gage->SkipExpGage(characterId, after, Bound(this, [this] {
                          levelUpMark->SetActive(true);
                          ShowLevel(LevelOf(characterId, after));
                      }));
}

void StoryResultRewardItem::Setup(const Zephyk::Api::Item& item, bool isFirst, bool isBonus) {
    itemIcon->Setup(item.categoryId, item.itemId, item.itemCount, isFirst, true);
    bonusMark->SetActive(isBonus);
}

void StoryResultChallengeItem::Setup(const StoryChallengeInfo& challenge, bool isClear) {
    message->SetText(challenge.message);
    reward->Setup(challenge.item.itemType, challenge.item.itemId, challenge.item.itemNum, false, true);
    clearMark->GetGameObject().SetActive(isClear);
}

void StoryResultChallengeItem::PlayGet() {
    clearMark->GetGameObject().SetActive(true);
    if (auto* const animator = clearMark->GetGameObject().Get<Animator>())
        animator->Play("in");
    GeneralRoot::Instance()->PlaySe(SystemSound::ChallengeDone);
}
