#include "scenes/home/EventBanner.hpp"
#include "engine/device/Device.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "support/client/TestGame.hpp"
#include "support/engine/Finger.hpp"

#include <gtest/gtest.h>

namespace {

class BannerPage : public SceneBase, public BannerTarget {
public:
    Ref<EventBanner> banners;
    FIELDS_OF(SceneBase, banners)

    void ShowFromBanner(int id) override { shownId = id; }
    int shownId = -1;
};

TypeTable Types() {
    TypeTable types = GameTypes();
    types.Add<BannerPage>();
    return types;
}

Content SceneFiles() {
    Content content = GameContent(CONTENT_FOLDER);
    const std::string page = R"({"component": "BannerPage",
        "banners": {"size": [720, 300]},
        "banners.scrollBannerView": {"size": [720, 240], "horizontal": true, "vertical": false, "content": "@banners.scrollBannerList"},
        "banners.scrollBannerList": {"in": "@banners.scrollBannerView", "anchor": "top left", "size": [0, 240], "item": "EventBannerItem",
            "instantateItemCount": 4, "rowCount": 1, "direction_": 0, "ItemScale": {"x": 720}, "add.ItemController": {}}})";
    content.Add("scenes/Banners.json", page);
    content.Add("scenes/GachaTop.json", page);
    content.Add("scenes/Secret.json", page);
    return content;
}

Zephyk::Api::EventBanner Banner(std::int16_t order, std::uint8_t action, const char* info, const char* detail = "") {
    Zephyk::Api::EventBanner banner;
    banner.actionType = action;
    banner.actionInfo = info;
    banner.actionDetail = detail;
    banner.displayOrder = order;
    banner.displayTarget = 1;
    banner.bannerResource = "1";
    return banner;
}

TEST(EventBanner, LeadsWhereTheServerSays) {
    TestGame game(Types(), SceneFiles());
    Finger finger(game);
    EventBanner& banners = *game.GoTo<BannerPage>("Banners").banners;
    const std::string& address = game.GetApplication().GetDevice().browserAddress;
    const auto choose = [&](int page) {
        banners.scrollBannerView->ForceNo(page);
        game.RunSeconds(1);
        finger.Tap(banners.GetGameObject());
        game.RunSeconds(1);
    };
    Zephyk::Api::EventBanner elsewhere = Banner(99, 2, "https://game.test/shop");
    elsewhere.displayTarget = 2;
    const std::vector list{Banner(5, 2, "file:///etc/passwd"), elsewhere, Banner(9, 2, "https://game.test/news"),
                           Banner(1, 1, "GachaTop", "12"), Banner(0, 1, "Secret", "3")};
    banners.Setup(list);
    banners.Setup(list); // the next visit of the screen
    EXPECT_EQ(banners.dotPagenation->GetGameObject().Children().size(), 5U) << "four dots and their original";
    choose(0);
    EXPECT_EQ(address, "https://game.test/news") << "the most important one comes first";
    choose(1);
    EXPECT_EQ(address, "https://game.test/news") << "no web page";
    choose(3);
    EXPECT_EQ(CurrentSceneTag(), "Banners") << "nothing for players";
    choose(2);
    EXPECT_EQ(dynamic_cast<BannerPage&>(*ActiveScene()).shownId, 12);

    EventBanner& others = *game.GoTo<BannerPage>("Banners").banners;
    others.Setup({});
    EXPECT_FALSE(others.scrollBannerView->GetGameObject().Active());
}

TEST(EventBanner, WaitsForTheFingerThatIsOnIt) {
    TestGame game(Types(), SceneFiles());
    Finger finger(game);
    const Ref<EventBanner> banners = game.GoTo<BannerPage>("Banners").banners;
    constexpr const char* ADDRESS = "https://game.test/news";
    banners->Setup({Banner(3, 2, ADDRESS), Banner(2, 2, ADDRESS), Banner(1, 2, ADDRESS)});
    banners->scrollBannerList->isAuto_ = true;
    for (const bool isMoving : {true, false})
        ASSERT_TRUE(game.RunUntil([&] { return banners->scrollBannerView->IsMoving() == isMoving; }));
    game.RunSeconds(4.95);
    finger.Press(banners->GetGameObject());
    game.RunSeconds(0.1);
    finger.Release();
    EXPECT_EQ(game.GetApplication().GetDevice().browserAddress, ADDRESS);
}

}
