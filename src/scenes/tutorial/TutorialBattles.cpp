#include "scenes/tutorial/TutorialBattles.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/DataBaseRoot.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/ExpectRow.hpp"
#include "data/records/LocalSaveData.hpp"
#include "requests/TutorialFunction.hpp"
#include "rules/story/PlayerTeam.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/battle/BattleResultStory.hpp"
#include "scenes/battle/BeforeBattleLoad.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/chrome/WaitingSign.hpp"
#include "shell/downloads/MasterDataLoader.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"

namespace {

BattleSetting FirstBattle() {
    constexpr std::int32_t STORY = 100;
    const auto battle = ExpectRow<story_master>(STORY, "想定外のstory_master_id:{0}");
    TeamInfo player{.randomSeed = NewRandomSeed()};
    player.battleCharacters.push_back(
        CharacterMasterProxy::OfStory(StoryFunction::GetAllyDatas(STORY, true).at(0)->story_character_id));
    player.partyPower = player.battleCharacters.front().unit_parameter().total_power;
    BattleSetting setting = MakeStorySetting(*battle, std::move(player));
    setting.enemyTeam.aiDataAssetName = "Tutorial01";
    setting.challengeData = nullptr;
    setting.spec.mode = BattleSetting::Mode::Tutorial;
    setting.spec.modeParam = BattleSetting::NewUserTutorial_1;
    setting.spec.introDemoId = setting.spec.outroDemoId = -1;
    setting.spec.hasIntroAction = setting.spec.hasIntroBoss = true;
    return setting;
}

Routine BeginProc(BattleSetting setting, Callback afterwards) {
    const InputHold hold;
    co_yield BeforeBattleLoad::Begin(setting, afterwards);
}

/// Nothing has been downloaded yet. A few tables are all that the battle needs, for the app has the rest.
Routine FirstProc() {
    const InputHold hold;
    const WaitingSign sign(ActiveScene());
    for (const char* const group : {"SettingGroup", "CommonGroup", "CharacterGroup", "AbilityGroup", "StoryGroup"}) {
        Answer loaded;
        DataBaseRoot::Instance()->MasterData->loader->LoadMasterData(group, loaded.Hand());
        co_yield loaded;
    }
    const Ref<CommonHolder> pictures = AssetHolderRoot::Instance()->commonHolder;
    Answer loaded;
    pictures->AddSkillIconsOfApp(loaded.Hand());
    co_yield loaded;
    co_yield BeginProc(FirstBattle(), Free([pictures] {
                           pictures->DisposeHolder(CommonHolder::AssetTags::SkillIcon); // the download is newer
                           TutorialFunction::GoNext();
                       }));
}

}

void TutorialBattles::BeginFirst() {
    SceneRoot::Instance()->StartCoroutine(FirstProc());
}

void TutorialBattles::BeginSecond() {
    Saved::Story& save = Saves().storyData;
    if (save.GetResumeBattleInfo().IsFought()) // only nobody was told
        SceneRoot::Instance()->StartCoroutine(GoTo(BattleResultStory::TAG, {}, {}, SceneChangeProductionType::Fade));
    else if (const std::optional<BattleSetting> setting = StoryFunction::GetBattleSetting()) {
        save.SetHideAttension(save.GetResumeBattleInfo().storyMasterId); // no news to him later
        SceneRoot::Instance()->StartCoroutine(BeginProc(*setting, {}));
    } else // it can't be fought any more
        TutorialFunction::SetState(TutorialFunction::State::FinishedSecondBattle,
                                   Free([] { TutorialFunction::GoNext(); }));
}
