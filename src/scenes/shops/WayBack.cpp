#include "scenes/shops/WayBack.hpp"

#include "rules/story/NvTmpData.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "scenes/equipment/EquipListAndSale.hpp"
#include "scenes/equipment/EquipWorkScene.hpp"
#include "scenes/gacha/GachaResult.hpp"
#include "scenes/gacha/GachaTop.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/online/OnlineBattleTop.hpp"
#include "scenes/shops/ExchangeShop.hpp"
#include "scenes/shops/ExchangeShopListAll.hpp"
#include "scenes/shops/ExchangeShopSelect.hpp"
#include "scenes/shops/Shop.hpp"
#include "scenes/story/BattleWay.hpp"
#include "scenes/story/StoryDetail.hpp"
#include "scenes/story/StoryList.hpp"
#include "scenes/story/StoryTop.hpp"
#include "shell/dialogs/OpenDialog.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <map>

Callback WayBack::From(const std::string& nextShop) {
    static const std::string STORIES = StoryList::TagOf(StoryType::Episode),
                             EVENTS = StoryList::TagOf(StoryType::Event);
    static const std::map<std::string, std::string> WAITING{{GachaTop::TAG, GachaTop::TAG},
                                                            {GachaResult::TAG, GachaTop::TAG},
                                                            {EquipListAndSale::TAG, EquipListAndSale::TAG},
                                                            {EquipCreate::TAG, EquipCreate::TAG},
                                                            {StoryTop::TAG, StoryTop::TAG},
                                                            {STORIES, STORIES},
                                                            {EVENTS, EVENTS},
                                                            {StoryDetail::TAG, StoryDetail::TAG},
                                                            {OnlineBattleTop::TAG, OnlineBattleTop::TAG},
                                                            {Select6_3::TAG, StoryDetail::TAG},
                                                            {Shop::TAG, Shop::TAG},
                                                            {ExchangeShop::TAG, ExchangeShop::TAG},
                                                            {ExchangeShopListAll::TAG, ExchangeShopListAll::TAG},
                                                            {ExchangeShopSelect::TAG, ExchangeShopSelect::TAG}};
    const std::string last = SceneRoot::Instance()->BeforeSceneTag();
    const bool isAgain = last == SceneRoot::Instance()->ActiveScene()->SceneTag(); // menu and header lead there, too
    if (!isAgain && last != nextShop)
        before = last;
    const auto found = WAITING.find(before);
    return Free([tag = found == WAITING.end() ? Home::TAG : found->second] {
        if (tag == EquipCreate::TAG && BattleWay::Return())
            return;
        const NvTmpData::Story& story = NvTmpData::Instance()->storyData;
        if (tag == StoryTop::TAG) {
            ChangeTo<StoryTop>([page = story.storyTopId](StoryTop& top) { top.Setup(page); });
            return;
        }
        const bool isForgotten = tag == StoryDetail::TAG && story.storyMasterId < 0;
        SceneRoot::Instance()->ChangeInstantScene(isForgotten ? Home::TAG : tag);
    });
}
