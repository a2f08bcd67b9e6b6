#include "shell/util/Utility.hpp"
#include "GameTypes.hpp"
#include "battle/judgment/JudgmentGameManager.hpp"
#include "battle/sequence/SequenceManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "battle/tutorial/NotifyTutorialAnimationTiming.hpp"
#include "engine/device/Device.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/spare/CollectionExtension.hpp"
#include "shell/spare/Direction.hpp"
#include "shell/spare/EnhancedJsonUtility.hpp"
#include "shell/spare/EnumExtension.hpp"
#include "shell/spare/GenericUtility.hpp"
#include "shell/spare/Interpolator.hpp"
#include "support/client/SmallGame.hpp"
#include "support/client/SystemSounds.hpp"

#include <gtest/gtest.h>

namespace {

TEST(Direction, CornersBelongToFrontAndBack) {
    const std::vector<std::pair<Vector2, Direction::Type>> cases{
        {{0, 1}, Direction::Type::Front}, {{1, 0}, Direction::Type::Right},  {{-1, 0}, Direction::Type::Left},
        {{1, -1}, Direction::Type::Back}, {{-1, 1}, Direction::Type::Front}, {{0, -1}, Direction::Type::Back}};
    for (const auto& [direction, type] : cases)
        EXPECT_EQ(Direction::GetDirection(direction), type) << direction.x << " " << direction.y;
}

TEST(CollectionExtension, IncludeMergesWhatBothHave) {
    std::map<std::string, int> amounts{{"a", 1}, {"b", 2}};
    CollectionExtension::Include(amounts, {{"b", 3}, {"c", 4}}, [](int old, int added) { return old * 10 + added; });
    EXPECT_EQ(amounts, (std::map<std::string, int>{{"a", 1}, {"b", 23}, {"c", 4}}));
}

TEST(EnhancedJsonUtility, WrapsLists) {
    const std::vector<int> list{1, 2};
    const std::string text = EnhancedJsonUtility::ToJson(list);
    EXPECT_EQ(text, R"({"elems":[1,2]})");
    std::vector<int> read;
    EnhancedJsonUtility::FromJson(text, read);
    EXPECT_EQ(read, list);
}

TEST(Interpolator, ReturnsTheValueBeforeItsOwnStep) {
    Interpolator value(10, 20, 1);
    EXPECT_EQ(value.Update(0.5f), 10);
    EXPECT_EQ(value.Update(0.5f), 15);
    EXPECT_TRUE(value.IsCompleted());
    EXPECT_EQ(Interpolator(0, 5, 0).Update(1), 5);
}

TEST(EnumExtension, TellsBits) {
    EXPECT_TRUE(EnumExtension::HasFlag(5, 0));
    EXPECT_FALSE(EnumExtension::HasAnyBit(5, 0));
    EXPECT_FALSE(EnumExtension::HasFlag(5, 6));
    EXPECT_EQ(EnumExtension::BitCount(-1), 32);
    EXPECT_TRUE(EnumExtension::AnalyzeBit(INT64_MIN)[63]);
    enum class Lock { Door = 1, Gate = 64 };
    const std::map<std::string, bool> locks{{"Door", false}, {"Gate", true}};
    EXPECT_EQ(EnumExtension::AnalyzeBit(1, std::map<std::string, Lock>{{"Door", Lock::Door}, {"Gate", Lock::Gate}}),
              locks);
}

struct Item {
    int id = 7;
    std::string name = "Potion";
    float weight = 0.1f;
    FIELDS(id, name, weight)
};

TEST(GenericUtility, WritesTheFieldsOfTheTypesAskedFor) {
    EXPECT_EQ(GenericUtility::ObjectFieldsToString(Item()), "id:7\nname:Potion\nweight:0.1\n");
    EXPECT_EQ((GenericUtility::ObjectFieldsToString<int, float>(Item())), "id:7\nweight:0.1\n");
}

class WaitForTapTest : public testing::Test {
protected:
    WaitForTapTest() { game.GoTo("Home"); }
    void Wait() {
        const Callback onFinish = Free([this] { taps++; });
        wait = SceneRoot::Instance()->StartCoroutine(Utility::WaitForTap(onFinish));
    }

    SmallGame game;
    Touches& touches = game.GetApplication().GetDevice().touches;
    RoutineHandle wait;
    int taps = 0;
};

TEST_F(WaitForTapTest, EndsWhenTheFingerLeaves) {
    Wait();
    touches.Press(0, {540, 100});
    game.Run(1);
    EXPECT_TRUE(Utility::IsTouch());
    game.Run(1);
    EXPECT_TRUE(Utility::IsTouching());
    EXPECT_EQ(taps, 0);
    touches.Release(0);
    game.Run(2);
    EXPECT_EQ(taps, 1);
    EXPECT_TRUE(WasHeard(SystemSound::sys_tap_xs));
}

TEST_F(WaitForTapTest, EndsWithTheBackKeyAlsoWhenTheNextWaitBeginsAtOnce) {
    wait = SceneRoot::Instance()->StartCoroutine(Utility::WaitForTap(Free([this] { Wait(); })));
    game.PressBackKey();
    EXPECT_EQ(taps, 0);
    game.PressBackKey();
    EXPECT_EQ(taps, 1);
}

TEST_F(WaitForTapTest, GivesTheBackKeyBackToItsScreenUnderADialog) {
    bool isBack = false;
    Wait();
    SceneRoot::Instance()->OpenScene("CommonDialog", {}, {}, {});
    game.RunSeconds(2);
    GeneralRoot::Instance()->GetAndroidBackButton()->SetCutomAction(Free([&isBack] { isBack = true; }));
    touches.Press(0, {1, 1});
    touches.Release(0);
    game.Run(3);
    EXPECT_EQ(taps, 1);
    game.PressBackKey();
    EXPECT_TRUE(isBack) << "the dialog's own action is still there";
}

TEST(NotifyTutorialAnimationTiming, TellsTheBattleOfItsState) {
    using Message = BattleManager::TutorialMessage;
    Content content;
    content.Add("animators/Announcement.json", R"({"layers": [{"states": [
        {"name": "in", "length": 0.1, "transitions": [{"to": "out", "exitTime": 1}],
         "behaviours": [{"class": "NotifyTutorialAnimationTiming", "messageOnEnter": 1, "messageOnExit": 2}]},
        {"name": "out"}
    ]}]})");
    TestEngine engine(GameTypes(), std::move(content));
    GameObject& object = engine.AddObject("battle");
    const BattleManager& battle = object.Add<BattleManager>();
    object.Add<Animator>().controllerName = "Announcement";
    engine.Run(2);
    EXPECT_EQ(battle.LastTutorialMessage(), Message::EnterCosmoOut);
    engine.RunSeconds(0.3);
    EXPECT_EQ(battle.LastTutorialMessage(), Message::ExitPlayerActionAnnounceIn);
}

}
