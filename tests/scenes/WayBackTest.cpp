#include "ScreenTest.hpp"
#include "data/master/StoryGroup.hpp"
#include "rules/missions/MissionFunction.hpp"
#include "rules/story/NvTmpData.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/battle/BattleExit.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "scenes/boards/SoulBoostBoardScene.hpp"
#include "scenes/characters/CharacterDetailed.hpp"
#include "scenes/equipment/EquipChangeSelect.hpp"
#include "scenes/gacha/GachaResult.hpp"
#include "scenes/items/ItemGetFunction.hpp"
#include "scenes/story/StoryDetail.hpp"
#include "scenes/story/StoryList.hpp"
#include "shell/chrome/Footer.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <map>
#include <set>

namespace {

constexpr std::int32_t FRIEND = 5, BATTLE = 10100400;

/// Walks from home, a step at a time: to a screen by its tag, or to what the last one shows.
class WayBackTest : public ScreenTest {
protected:
    using Way = std::vector<std::string>;

    WayBackTest() : ScreenTest(SmallGame::Screens::Real) {
        Download();
        Player().tutorialData.state = Mirror::Tutorial::State::FinishedAll;
    }

    template <class T>
    static T& Now() {
        return dynamic_cast<T&>(*CurrentScene());
    }

    /// And whom or what it is about.
    static std::string Shown() {
        const std::string tag = CurrentSceneTag();
        return tag == CharacterDetailed::TAG ? tag + " " + std::to_string(Now<CharacterDetailed>().CharacterId())
               : tag == SoulBoostBoardScene::TAG
                   ? tag + " " + std::to_string(NvBoostTempData::Instance()->CharacterId())
               : tag == StoryDetail::TAG ? tag + " " + std::to_string(NvTmpData::Instance()->storyData.storyMasterId)
               : tag == "StoryList" && !Now<StoryList>().IsBattleList() ? "StoryList, areas"
                                                                        : tag;
    }

    /// Reads what the screen has to tell first, also what comes a moment later.
    std::string Arrive() {
        int calm = 0;
        EXPECT_TRUE(game.RunUntil([&] {
            const Ref<SceneBase> top = CurrentScene();
            calm = top && top->IsUsable() && top->MayClose() ? calm + 1 : 0;
            if (calm == 0)
                return false;
            SkipStory(*top);
            if (top && top->sceneType == SceneType::Dialog)
                game.PressBackKey(0.5);
            return top && top->CoversOthers() && calm > 10;
        }));
        return Shown();
    }

    void Step(const std::string& step) {
        const std::map<std::string, std::function<void()>> steps{
            {"a friend", [] { CharacterDetailed::Open(FRIEND); }},
            {"another friend", [] { CharacterDetailed::Open(FRIEND + 1); }},
            {"a battle for what he lacks",
             [] {
                 ItemGetFunction::JumpScene(story_master::GetData(BATTLE),
                                            {.scene_name = CurrentSceneTag(), .character_id = FRIEND});
             }},
            {"a mission's friend", [] { MissionFunction::SceneJump(6, FRIEND); }},
            {"a member",
             [this] {
                 finger.Press(Now<Select6_3>().party[3]->mTapIcon->Button->GetGameObject());
                 game.RunSeconds(1.5);
                 finger.Release();
             }},
            {"his level", [] { Now<CharacterDetailed>().OnCharacterLvUp(); }},
            {"his skills", [] { Now<CharacterDetailed>().OnSkillLvUp(); }},
            {"his clothes", [] { Now<CharacterDetailed>().OnEquipment(); }},
            {"a piece for him", [this] { Tap(*Now<EquipChangeSelect>().workButton); }},
            {"his kite", [] { Now<CharacterDetailed>().OnKite(); }},
            {"his portrait", [this] { Tap(*Now<SoulBoostBoardScene>().CharacterIcon->Button); }},
            {"what it brought", [] { TapTo<GachaResult>([](GachaResult& result) { result.Setup(1, {}); }); }},
            {"a battle",
             [] {
                 TapTo<StoryDetail>([](StoryDetail& detail) {
                     detail.Setup(StoryType::Episode, StoryFunction::GetStoryTopId(BATTLE), BATTLE,
                                  DifficultyType::Normal);
                 });
             }},
            {"its team", [] { TapTo<Select6_3>([](Select6_3& team) { team.Setup(BATTLE, 0, false); }); }},
        };
        const auto found = steps.find(step);
        found == steps.end() ? TapTo(step) : found->second();
        game.RunSeconds(0.5);
    }
};

TEST_F(WayBackTest, LeadsHomeByScreensThatThePlayerKnows) {
    const std::vector<Way> ways{
        {"MissionSelect", "MissionListAll", "a mission's friend"},
        {"MissionSelect", "MissionListAll", "Shop", "ExchangeShopSelect", "ExchangeShopListAll", "Shop"},
        {"StoryTop", "StoryList", "a battle", "its team", "a member", "his kite", "his portrait"},
        {"StoryTop", "a battle", "CharacterSelect", "a friend", "his clothes", "a piece for him", "EquipListAndSale"},
        {"CharacterTop", "CharacterListScene", "a friend", "his level"},
        {"CharacterTop", "CharacterListScene", "CharacterBonusDialog", "a friend", "his skills", "Shop"},
        {"CharacterTop", "SoulBoostCharacterSelect", "SoulBoostBoardScene", "his portrait", "his kite"},
        {"CharacterTop", "EquipChange", "a friend", "EquipListAndSale", "Shop"},
        {"CharacterTop", "EquipCreate", "EquipPowerup", "Shop"},
        {"GachaTop", "Shop", "ExchangeShop"},
        {"GachaTop", "what it brought", "a friend", "his level", "Shop"},
        {"OnlineBattleTop", "CharacterSelect", "a friend"},
        {"OnlineBattleTop", "OnlineRankingTop", "OnlineBattleSeasonInfo"},
        {"OnlineBattleTop", "OnlineBattleHistory", "Shop"},
        {"OnlineBattleTop", "FriendBattleTop", "ExchangeShopSelect"},
        {"ItemBoxCategoryList", "ItemBox", "Shop"},
        {"FriendList", "PresentBoxScene", "VipRewardReceive"},
    };
    for (const Way& way : ways) {
        std::string story;
        std::set<std::string> known;
        for (const std::string& step : way) {
            Step(step);
            const std::string shown = Arrive();
            known.insert(shown);
            story += shown + ", ";
        }
        story += "and back: ";
        std::set<std::string> seen{Shown()};
        for (std::string shown; shown != "Home";) {
            game.PressBackKey(0.5);
            shown = Arrive();
            story += shown + ", ";
            const bool isAboutSomebody = std::isdigit(static_cast<unsigned char>(shown.back()));
            ASSERT_TRUE(seen.insert(shown).second) << "twice: " << story;
            ASSERT_TRUE(!isAboutSomebody || known.contains(shown)) << "a stranger: " << story;
        }
        for (const std::string& tag : SceneRoot::Instance()->LeftAtHomeSceneTags)
            EXPECT_FALSE(SceneRoot::Instance()->LoadSceneList().contains(tag)) << "still there: " << tag << story;
    }
}

TEST_F(WayBackTest, LeadsBackToWhateverLackedSomethingAlsoForWhoeverLooksAround) {
    const std::string page = std::string(CharacterDetailed::TAG) + " ",
                      kite = std::string(SoulBoostBoardScene::TAG) + " ";
    const std::string hero = std::to_string(FRIEND);
    struct Walk {
        Way way, back;
    };
    const std::vector<Walk> walks{{{"a friend"}, {page + hero, "CharacterListScene"}},
                                  {{"a friend", "his kite"}, {kite + hero, page + hero, "CharacterListScene"}}};
    for (const Walk& walk : walks) {
        for (const char* const step : {"Home", "CharacterTop", "CharacterListScene"})
            Step(step), Arrive();
        for (const std::string& step : walk.way)
            Step(step), Arrive();
        for (const char* const step : {"a battle for what he lacks", "another friend"})
            Step(step), Arrive();
        game.PressBackKey(0.5);
        EXPECT_EQ(Arrive(), StoryDetail::TAG + (" " + std::to_string(BATTLE)));
        for (const std::string& screen : walk.back) {
            game.PressBackKey(0.5);
            EXPECT_EQ(Arrive(), screen);
        }
    }
}

/// Who has fought isn't on his way to a battle any more: friends' pages lead to what is missing.
TEST_F(WayBackTest, LeavesAFoughtBattleBehind) {
    Step("OnlineBattleTop");
    Arrive();
    TapTo<Select6_3>([](Select6_3& team) { team.SetupOnline(0, {}); });
    game.RunSeconds(1);
    SceneRoot::Instance()->StartCoroutine(BattleExit::GoOnline(true));
    game.RunSeconds(1);
    EXPECT_EQ(Arrive(), "OnlineBattleTop");
    Step("a friend");
    Arrive();
    EXPECT_TRUE(Now<CharacterDetailed>().NomalObject->soul_button->GetGameObject().Active());
    game.PressBackKey(0.5);
    EXPECT_EQ(Arrive(), "OnlineBattleTop");
}

/// Else the shop leads back to the screen that lacked something.
TEST_F(WayBackTest, BeginsAnewInTheMenu) {
    struct Visit {
        std::string from;
        bool isByMenu;
        std::string back;
    };
    const Footer& footer = *GeneralRoot::Instance()->UIFooter();
    const auto shop = std::ranges::find(footer.SubView().ways, "Shop", &FooterWay::sceneTag);
    for (const Visit& visit :
         {Visit{"GachaTop", false, "GachaTop"}, {"GachaTop", true, "Home"}, {"ItemBox", false, "Home"}}) {
        Step(visit.from);
        ASSERT_EQ(Arrive(), visit.from);
        if (visit.isByMenu) {
            Tap(*footer.defaultMenuButton.button, 1);
            Tap(*shop->button, 1);
        } else
            Step("Shop");
        ASSERT_EQ(Arrive(), "Shop");
        game.PressBackKey(1);
        EXPECT_EQ(Arrive(), visit.back) << visit.from;
    }
}

}
