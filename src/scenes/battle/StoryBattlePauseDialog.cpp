#include "scenes/battle/StoryBattlePauseDialog.hpp"

#include "battle/BattleManager.hpp"
#include "battle/FoughtBattle.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "scenes/characters/CharacterFunction.hpp"

#include <algorithm>

namespace {

/// A skill of a character: the texts of its kind, its id and its level.
struct ShownSkill {
    const CharacterMasterProxy& chara;
    const char *nameFamily, *detailFamily;
    std::int32_t skillId, level;
};

void ShowSkill(PauseSkillRow& row, const ShownSkill& skill) {
    const auto spec = CharacterFunction::GetSkillSpec(skill.skillId);
    const auto levels = CharacterFunction::GetSkillLevelData(*spec);
    const auto& level = CharacterFunction::GetSkillLevelTable(skill.level, levels->table);
    row.face->sprite = "faces/" + skill.chara.character_asset_name();
    row.nameText->SetText(CharacterFunction::GetSkillName(skill.nameFamily, spec->skill_ability_id));
    row.detailText->SetText(CharacterFunction::GetSkillDetail(skill.detailFamily, *spec, level, 1));
}

}

void StoryBattlePauseDialog::BeforeLoad(Callback loadEvent) {
    isRetire = false;
    if (BattleManager::IsExist()) {
        const BattleManager& battle = *BattleManager::Instance();
        ShowStory(battle);
        ShowSkills(battle);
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
    StoryNumber->SetText(isStory ? StoryFunction::GetAreaOrCategoryName(id) : "");
    StoryTitle->SetText(isStory ? StoryFunction::GetBattleName(id) : "");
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
    const auto& known = UserDataRoot::Instance()->userData->storyData.masterInfo;
    const auto before = known.find(id);
    for (std::size_t i = 0; i < ChallengeList.size(); i++) {
        const bool isMet = i < now.size() ? now[i] : std::ranges::all_of(now, std::identity());
        ChallengeList[i]->Setup(isMet || (before != known.end() && before->second.challengeFlags[i]), infos[i]);
    }
}

void StoryBattlePauseDialog::ShowSkills(const BattleManager& battle) {
    const TeamInfo& team = battle.playerTeam->teamInfo;
    std::vector<ShownSkill> ofTeam, own;
    for (const CharacterMasterProxy& chara : team.backupCharacters)
        if (chara.team_skill_id() >= 0)
            ofTeam.push_back({chara, "TEN", "TED", chara.team_skill_id(), chara.team_skill_level()});
    for (const CharacterMasterProxy& chara : team.battleCharacters)
        for (const CosmoType type : {CosmoType::A, CosmoType::B, CosmoType::C})
            if (chara.GetChargeSkillId(type) >= 0)
                own.push_back({chara, "CSN", "CSD", chara.GetChargeSkillId(type), chara.GetChargeSkillLevel(type)});
    teamSkills.Show(TeamDetail, ofTeam, ShowSkill);
    skills.Show(SkillDetail, own, ShowSkill);
}
