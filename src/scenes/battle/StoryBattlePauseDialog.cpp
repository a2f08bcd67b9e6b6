#include "scenes/battle/StoryBattlePauseDialog.hpp"

#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "rules/battle/FoughtBattle.hpp"
#include "rules/events/RankEventFunction.hpp"

#include <algorithm>

namespace {

/// What a battle belongs to, and how it is called itself.
std::array<std::string, 2> HeadingsOf(const BattleSetting& setting) {
    const std::int32_t id = setting.spec.storyId;
    const auto story = id >= 0 ? story_master::GetData(id) : nullptr;
    if (!story)
        return {};
    const auto top = story_top::GetData(StoryFunction::GetStoryTopId(id));
    const std::string topName = top ? Localized(top->localize_name) : "";
    const std::string place = StoryFunction::GetAreaOrCategoryName(id), name = StoryFunction::GetBattleName(id);
    switch (StoryType(story->story_type)) {
    case StoryType::Episode:
        return {topName, place + "　" + name};
    case StoryType::Train:
        return {place, name};
    case StoryType::Instruction:
        return {Localized("STR_8000"), name};
    case StoryType::RankEvent:
        return {RankEventFunction::GetRankEventName(setting.GetRankEventGroupID()), name};
    default:
        return {topName, name};
    }
}

}

void StoryBattlePauseDialog::BeforeLoad(Callback loadEvent) {
    if (BattleManager::IsExist()) {
        const BattleManager& battle = *BattleManager::Instance();
        const TeamInfo& team = battle.playerTeam->teamInfo;
        ShowStory(battle);
        TeamDetail->Setting("", team.backupCharacters, {});
        SkillDetail->Setting(team.battleCharacters, 0, TeamSkillDetailPopupSkillNode::Hidden::ChargeSkills);
    }
    TabButton->Setup(0);
    OnTabChange(0);
    DialogBase::BeforeLoad(std::move(loadEvent));
}

void StoryBattlePauseDialog::OnTabChange(int id) {
    for (std::size_t i = 0; i < pages.size(); i++)
        pages[i]->SetActive(int(i) == id);
}

void StoryBattlePauseDialog::ShowStory(const BattleManager& battle) {
    const std::int32_t id = battle.battleSetting.spec.storyId;
    const bool isStory = id >= 0 && story_master::GetData(id);
    const auto [whole, name] = HeadingsOf(battle.battleSetting);
    StoryNumber->SetText(whole);
    StoryTitle->SetText(name);
    ConditionsDetail->GetGameObject().Parent()->SetActive(isStory);
    ConditionsDetail->SetText(isStory ? StoryFunction::GetClearConditionName(id) : "");
    const bool hasChallenges =
        isStory && !battle.battleSetting.isRankEvent() && battle.battleSetting.spec.mode == BattleSetting::Mode::Story;
    for (const Ref<StoryDetailChallengeItem>& item : ChallengeList)
        item->GetGameObject().SetActive(hasChallenges);
    if (hasChallenges)
        ShowChallenges(battle);
}

/// One counts when it was mastered before, or when this battle has done so up to now.
void StoryBattlePauseDialog::ShowChallenges(const BattleManager& battle) {
    const std::int32_t id = battle.battleSetting.spec.storyId;
    const auto infos = StoryFunction::GetChallengeInfos(id);
    const std::array<bool, 3> now = StoryFunction::GetChallengeResult(FoughtBattle::Of(battle));
    const auto& known = Player().storyData.masterInfo;
    const auto before = known.find(id);
    bool areAllMet = true; // which is the last challenge
    for (std::size_t i = 0; i < ChallengeList.size(); i++) {
        const bool wasMet = before != known.end() && before->second.challengeFlags[i];
        const bool isMet = wasMet || (i < now.size() ? now[i] : areAllMet);
        areAllMet = areAllMet && isMet;
        ChallengeList[i]->GetGameObject().SetActive(!infos[i].message.empty());
        ChallengeList[i]->Setup(isMet, infos[i]);
    }
}
