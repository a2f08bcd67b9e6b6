/*
 * Checks what the HUD shows: that its icons exist as sprites, that its groups come, go and freeze,
 * and on whose side a bad connection appears. The icon test walks the master data with the real
 * content, while the group tests run a small hub of their own made of added templates. Nothing
 * moves between calls unless the engine is run, so the tests advance it before they look at
 * anything that takes time.
 */
#include "hud/HudController.hpp"
#include "GameTypes.hpp"
#include "battle/BattleManager.hpp"
#include "battle/judgment/JudgmentGameManager.hpp"
#include "battle/peer/PeerNetworkManager.hpp"
#include "battle/sequence/SequenceManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/master/AbilityGroup.hpp"
#include "data/master/CharacterGroup.hpp"
#include "engine/device/Device.hpp"
#include "engine/loading/Template.hpp"
#include "hud/CommunicationViewManager.hpp"
#include "hud/HudParameter.hpp"
#include "support/client/DataBase.hpp"
#include "support/engine/ContentFolder.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

namespace {

using enum HudControlTop::PlayType;

// Claims to be connected and sends nothing, so the test alone decides when there is a connection
// warning.
class SilentLink : public PeerNetworkManager {
public:
    FIELDS()

    bool IsConnected() const override { return true; }
    void SendToPeer(const PeerMessage&) override {}
    void EndMatching() override {}
};

class HudControllerTest : public testing::Test {
protected:
    // The hub asks for three groups but only two have templates, which shows that a gap doesn't
    // keep the others from being built.
    static Content WithGroups() {
        Content content(CONTENT_FOLDER);
        content.Add("templates/Hub.json", R"({"component": "HudController", "groups": ["Timer", "Missing", "Turn"]})");
        content.Add("templates/Timer.json", R"({"component": "HudControlTop", "type": 3})");
        content.Add("templates/Turn.json", R"({"component": "HudControlTop", "type": 4})");
        return content;
    }
    void RunSeconds(double seconds) {
        engine.RunSeconds(seconds);
        // Two more frames, so that what falls due just at the end has happened before a test
        // looks.
        engine.Run(2);
    }

    // The order counts: the other two live in objects of this engine, so it must be made first.
    TestEngine engine{GameTypes(), WithGroups()};
    BattleManager& battle = engine.AddObject("battle").Add<BattleManager>();
    HudController& hub = Instantiate(Template<HudController>{"Hub"}, engine.AddObject("hud"));
};

TEST(HudParameterTest, EveryConditionAndAttributeHasAPicture) {
    TestEngine engine{GameTypes(), Content(CONTENT_FOLDER)};
    AddDataBase(engine);
    // The controller itself isn't needed, but HudParameter::Instance() must be there to be
    // dereferenced next.
    Instantiate(Template<HudController>{"BattleHud"}, engine.AddObject("hud"));
    const HudParameter& hud = *HudParameter::Instance();
    const auto isPicture = [content = Content(CONTENT_FOLDER)](const std::string& name) {
        return content.Has("sprites/" + name + ".json");
    };
    for (const ability_effect_master& row : ability_effect_master::data()) {
        const auto effect = Asset<AbilityEffectBase>::Load("ability/" + row.function_asset_name).Get();
        const auto* const condition = dynamic_cast<const AbilityEffectAttachCondition*>(effect.get());
        // Other kinds of effects give a null pointer here, and a negative icon means that there is
        // none to look for.
        if (condition && condition->icon >= 0)
            EXPECT_TRUE(isPicture(hud.GetStatusIcon(condition->icon))) << row.function_asset_name;
    }
    for (const character_attribute_master& row : character_attribute_master::data())
        for (const std::string& name :
             {hud.GetCharacterAttributeData(row.attribute_id).attributeIcon,
              hud.GetCosmoIcon(row.attribute_id, CosmoType::A), hud.GetCosmoIcon(row.attribute_id, CosmoType::C)})
            EXPECT_TRUE(isPicture(name)) << row.attribute_id;
    EXPECT_TRUE(isPicture(hud.GetAttackTypeIcon(AttackParameterType::CounterForceAttack)));
    // Without a picture the name is empty, so a caller has to check for that before loading a
    // sprite.
    EXPECT_EQ(hud.GetAttackTypeIcon(AttackParameterType::Other), "");
    EXPECT_EQ(hud.GetCosmoIcon(0, CosmoType::None), "");
}

TEST_F(HudControllerTest, GroupsComeGoAndFreeze) {
    // The groups are built over several frames; before that there would be nothing to play.
    ASSERT_TRUE(engine.RunUntil([this] { return hub.IsBuilt(); }));
    ASSERT_EQ(engine.Log().size(), 1U) << "the missing group is told, and the others are there";
    int calls = 0;
    const auto count = [&] { return Callback(Free([&calls] { calls++; })); };
    hub.PlayHud(HudType::Timer, In, count());
    hub.PlayHud(HudType::Cutin, In, count());
    EXPECT_TRUE(hub.isPlayingHud(HudType::Timer));
    EXPECT_FALSE(hub.isPlayingHud(HudType::Cutin)) << "missing means finished";
    RunSeconds(0.3);
    EXPECT_EQ(calls, 1);
    // This callback adds nothing: the two calls counted at the end fit the Timer's one way in and
    // one way out.
    hub.PlayHud(HudType::Timer, In, count());
    EXPECT_FALSE(hub.IsPlayingAll()) << "it is there already";

    hub.PlayTimer(Out, true, count());
    // A second is far more than the way out needs, so still playing afterwards means that it stood
    // still. It then finishes in the usual time, neither skipped nor begun anew.
    battle.SetPause(true, PauseHud);
    RunSeconds(1);
    EXPECT_TRUE(hub.isPlayingHud(HudType::Timer));
    battle.SetPause(false, PauseHud);
    RunSeconds(0.3);
    EXPECT_FALSE(hub.IsPlayingAll());
    EXPECT_EQ(calls, 2);

    hub.PlayHud(HudType::Turn, Out, count());
    EXPECT_FALSE(hub.IsPlayingAll()) << "groups begin hidden";
    // Still the one entry from building: playing a missing group isn't told again.
    EXPECT_EQ(engine.Log().size(), 1U);
}

TEST_F(HudControllerTest, ABadConnectionIsLaidToWhoeverHasIt) {
    PeerNetworkManager& link = engine.AddObject("link").Add<SilentLink>();
    const auto& view = Instantiate(Template<CommunicationViewManager>{"hud/Communication"}, engine.AddObject("view"));
    const auto shown = [&] {
        // The view follows the link only as frames pass, so each look has to run some first.
        engine.Run(2);
        return std::pair(view.playerTeam->Active(), view.enemyTeam->Active());
    };
    EXPECT_EQ(shown(), std::pair(false, false));
    link.connectionWarning = true;
    EXPECT_EQ(shown(), std::pair(false, true));
    link.connectionWarning = false;
    EXPECT_EQ(shown(), std::pair(false, false));
    // The same warning now counts against this side, since a device without a network can't blame
    // the other.
    engine.GetApplication().GetDevice().isNetworkReachable = false;
    link.connectionWarning = true;
    EXPECT_EQ(shown(), std::pair(true, false));
}

}
