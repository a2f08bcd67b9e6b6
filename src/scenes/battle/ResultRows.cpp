#include "scenes/battle/ResultRows.hpp"

#include "assets/LanguageMasterData.hpp"
#include "scenes/story/StoryDefinitions.hpp"
#include "shell/chrome/GeneralRoot.hpp"

void StoryResultCharacterItem::Setup(const Zephyk::Api::ExperienceInfo& experience,
                                     const Zephyk::Api::FriendshipPointStatus* friendship) {
    characterId = experience.id;
    before = experience.experience;
    after = before + experience.experienceReal;
    icon->Setting(characterId, true);
    gainText->SetText(Format("+{0:#,0}", {experience.experienceEffect}));
    friendshipText->SetText(
        LanguageMasterData::GetLocalizeText("STR_0604", {friendship ? friendship->gainPoint : 0}));
    gage->SetupExpGage(characterId, before);
}

void StoryResultCharacterItem::Play(Callback onEnd) {
    gage->SetupExpGage(characterId, before, after, std::move(onEnd));
}

void StoryResultCharacterItem::Skip() {
    gage->SkipExpGage(characterId, after);
}

void StoryResultChallengeItem::Setup(const StoryChallengeInfo& challenge, bool isClear) {
    message->SetText(challenge.message);
    reward->Setup(challenge.item.itemType, challenge.item.itemId, challenge.item.itemNum, false, true);
    clearMark->GetGameObject().SetActive(isClear);
}

void StoryResultChallengeItem::PlayGet() {
    constexpr int SOUND = 26;
    clearMark->GetGameObject().SetActive(true);
    if (auto* const animator = clearMark->GetGameObject().Get<Animator>())
        animator->Play("in");
    GeneralRoot::Instance()->PlaySe(SOUND);
}
