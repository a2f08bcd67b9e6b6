#include "ScreenTest.hpp"
#include "protocol/messages/shop/GashaMessages.hpp"
#include "scenes/gacha/GachaTop.hpp"
#include "scenes/gacha/GashaCharacterListPopup.hpp"

namespace {

class GachaScreenTest : public ScreenTest {
protected:
    GachaScreenTest() {
        Download();
        Player().tutorialData.state = Mirror::Tutorial::State::FinishedAll;
    }
    int Draws() { return game.world.servers.agent.Received(Zephyk::Api::ExecuteGashaRequest::CmdId); }
};

TEST_F(GachaScreenTest, Looks) {
    auto& top = Go<GachaTop>();
    Tap(*top.tabGroup->tabButtons[1]);
    Screen<GachaTop>();
    game.RunSeconds(1);
    top.scrollBanner->scrollRect->OnClickRight();
    game.RunSeconds(1);
    Screen<GachaTop>();
    Tap(*top.rateButton);
    auto& rates = Screen<GashaCharacterListPopup>();
    rates.TurnPage(1);
    game.RunSeconds(0.5);
    Screen<GashaCharacterListPopup>();
}

}
