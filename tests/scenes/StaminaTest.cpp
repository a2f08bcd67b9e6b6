#include "standin/agent/Stamina.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/player/UserData.hpp"
#include "engine/core/Routine.hpp"
#include "engine/device/Device.hpp"
#include "protocol/messages/account/PossessionMessages.hpp"
#include "protocol/messages/shop/HomeMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/story/RecoveryMethodDialogs.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "standin/DesignTables.hpp"
#include "standin/agent/Items.hpp"
#include "support/client/DataBase.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/ContentFolder.hpp"
#include "support/engine/Finger.hpp"

#include <gtest/gtest.h>

namespace {

/// A player who has just spent most of the stamina.
class StaminaTest : public testing::Test {
protected:
    StaminaTest() {
        game.GoTo("Home");
        ClientRequest::GetUserItemAndPoint();
        ClientRequest::GetUserStaminaRecoverItem();
        Spend(70);
    }

    void Spend(std::int32_t points) {
        {
            const auto lock = game.world.servers.world.Lock();
            Server<StandIn::Stamina>().Spend(points, game.world.servers.world.Now());
        }
        const auto take = [](const Zephyk::Api::GetHomeInfoResponse& reply) {
            Player().common.stamina.UpdateStamina(reply.staminaInfo);
        };
        const ICommand home = ClientRequest::GetHomeInfo(Free(take), {}, true);
        ASSERT_TRUE(game.RunUntil([&] { return !home->KeepWaiting(); }));
    }

    template <class State>
    State& Server() {
        return game.world.servers.world.GetPlayer(StandInWorld::UID).Get<State>();
    }

    static const Mirror::Common::Stamina& Stamina() { return Player().common.stamina; }

    void Recover() {
        StoryFunction::RecoverStamina(Free([this] { timesGoneOn++; }));
        game.RunSeconds(1);
    }

    template <class T>
    T& Dialog() {
        EXPECT_TRUE(game.RunUntil([] {
            const Ref<SceneBase> top = PiledScene();
            return top && dynamic_cast<T*>(top.Get()) && top->IsUsable() && top->MayClose();
        })) << typeid(T).name();
        return TestGame::TopDialog<T>();
    }
    void Press(const Ref<ButtonExpansion>& button) {
        Finger(game).Tap(button->GetGameObject());
        game.RunSeconds(1);
    }
    void ChooseWay(std::size_t index) {
        const Ref<IconBase> row = Dialog<RecoveryMethodSelectDialog>().list->IconBaseList().at(index);
        Press(dynamic_cast<RecoveryMethodSelectItem&>(*row).button);
    }

    SmallGame game;
    int timesGoneOn = 0;
};

TEST_F(StaminaTest, ComesBackFromTheTank) {
    const std::int32_t before = Stamina().GetCurrentStaminaValue();
    Recover();
    ChooseWay(0);
    Press(Dialog<CommonDialog>().buttonLeft); // no: the player may choose again
    ChooseWay(0);
    Press(Dialog<CommonDialog>().buttonRight);
    Dialog<CommonDialog>();
    EXPECT_EQ(timesGoneOn, 0);
    EXPECT_EQ(Stamina().GetCurrentStaminaValue(), before + 30);
    EXPECT_EQ(Stamina().tankValue, 0);
    ASSERT_EQ(game.GetApplication().GetDevice().reminders.size(), 1U) << "the device tells when it is full";
    EXPECT_NEAR(game.GetApplication().GetDevice().reminders[0].time, Stamina().recoveryTime, 2000);
    Press(Dialog<CommonDialog>().buttonCenter);
    EXPECT_EQ(timesGoneOn, 1);
}

TEST_F(StaminaTest, ComesBackFromWhatThereIsToDrink) {
    Recover();
    ChooseWay(1);
    RecoveryMethodCountDialog& dialog = Dialog<RecoveryMethodCountDialog>();
    Press(dialog.maxButton); // each brings 50
    EXPECT_EQ(dialog.countText->text, "2");
    Press(dialog.minusButton);
    EXPECT_EQ(dialog.countText->text, "1");
    Finger(game).Hold(dialog.plusButton->GetGameObject(), 2);
    EXPECT_EQ(dialog.countText->text, "2");
    Press(dialog.useButton);
    Press(Dialog<ItemConfirmationDialog>().yesButton);
    Press(Dialog<CommonDialog>().buttonCenter);
    EXPECT_EQ(timesGoneOn, 1);
    EXPECT_EQ(Stamina().GetCurrentStaminaValue(), Stamina().staminaMax);
    EXPECT_EQ(Player().item.GetOtherItemNum(23, 1), 1);
}

/// The cell of its end date is empty.
TEST_F(StaminaTest, ComesBackFromADrinkThatNeverGoesOff) {
    Content tables(CONTENT_FOLDER);
    tables.Add("master/ItemGroup/item_stamina_recover.json",
               R"([{"item_id": 1, "recover_point": 50, "begin_date": "2026-01-01 00:00", "end_date": ""}])");
    StandIn::SetDesignContent(tables);
    const Finally restored([] { StandIn::SetDesignContent(Content(CONTENT_FOLDER)); });
    ChangeRows<ItemGroup>(+[](item_stamina_recover& drink) {
        drink.begin_date = "2026-01-01 00:00";
        drink.end_date = "";
    });
    const ICommand drinks = ClientRequest::GetUserStaminaRecoverItem();
    ASSERT_TRUE(game.RunUntil([&] { return !drinks->KeepWaiting(); }));
    Recover();
    ChooseWay(1);
    Press(Dialog<RecoveryMethodCountDialog>().useButton);
    Press(Dialog<ItemConfirmationDialog>().yesButton);
    Press(Dialog<CommonDialog>().buttonCenter);
    EXPECT_EQ(timesGoneOn, 1);
}

TEST_F(StaminaTest, ComesBackForStonesWhichCostMoreEachTime) {
    const std::int32_t before = game.world.Get<StandIn::Items>().StoneCount();
    for (const std::int32_t spent : {5, 15}) {
        Recover();
        ChooseWay(3);
        Press(Dialog<ItemConfirmationDialog>().yesButton);
        Press(Dialog<CommonDialog>().buttonCenter);
        EXPECT_EQ(Stamina().GetCurrentStaminaValue(), Stamina().staminaMax);
        EXPECT_EQ(Player().item.Stones(), before - spent);
        Spend(80);
    }
    EXPECT_EQ(timesGoneOn, 2);
}

TEST_F(StaminaTest, WhoHasTooFewStonesIsSentToTheShop) {
    Player().item.UpdateStones(4);
    Recover();
    ChooseWay(3);
    Press(Dialog<ItemConfirmationDialog>().yesButton);
    Dialog<CommonDialog>();
    EXPECT_TRUE(game.Shows(LanguageMasterData::GetLocalizeText("CMN_0213")));
    Press(Dialog<CommonDialog>().buttonLeft);
    EXPECT_EQ(timesGoneOn, 0);
    EXPECT_EQ(game.world.servers.agent.Received(0x1156), 0);
}

TEST_F(StaminaTest, WithoutAReplyNobodyGoesOn) {
    using namespace Zephyk::Api;
    game.world.servers.agent.SetOrder(RecoverStaminaRequest::CmdId, {.reply = StandIn::Order::Reply::None});
    Recover();
    ChooseWay(0);
    Press(Dialog<CommonDialog>().buttonRight);
    EXPECT_TRUE(ClientRequest::Instance()->AbortRequest<RecoverStaminaResponse>());
    game.RunSeconds(1);
    EXPECT_FALSE(PiledScene()) << "there is nothing to tell";
    EXPECT_EQ(timesGoneOn, 0);
}

TEST_F(StaminaTest, ThatIsFullAlreadyGoesOn) {
    Recover();
    ChooseWay(0);
    {
        const auto lock = game.world.servers.world.Lock();
        Server<StandIn::Stamina>().fullAt = 0;
    }
    Press(Dialog<CommonDialog>().buttonRight);
    EXPECT_TRUE(game.Shows(LanguageMasterData::GetLocalizeText("CMN_0212")));
    Press(Dialog<CommonDialog>().buttonCenter);
    EXPECT_EQ(timesGoneOn, 1);
}

}
