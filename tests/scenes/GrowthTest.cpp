#include "ScreenTest.hpp"
#include "data/ItemParameter.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/growth/CharacterMessages.hpp"
#include "requests/MissionManager.hpp"
#include "scenes/boards/SoulBoostBoardScene.hpp"
#include "scenes/characters/CharacterDetailed.hpp"
#include "scenes/characters/CharacterLvupDone.hpp"
#include "scenes/characters/CharacterLvupScene.hpp"
#include "scenes/characters/CharacterSkillLvupScene.hpp"
#include "scenes/items/ItemCostDialog.hpp"
#include "scenes/story/StoryDetail.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/dialogs/FilterPopup.hpp"
#include "shell/dialogs/SortPopup.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "standin/agent/Characters.hpp"
#include "standin/agent/Items.hpp"

namespace {

using master::ItemCategory;
using namespace Zephyk::Api;

constexpr std::int32_t HERO = 5;

/// From a character's page, and back to it.
class GrowthTest : public ScreenTest {
protected:
    GrowthTest() { Meet(); }

    void Meet() {
        Download();
        CharacterDetailed::Open(HERO);
        page = &Screen<CharacterDetailed>();
    }

    const Mirror::UserUnit::UnitInfo& Hero() const { return *Player().unit.GetUnit(HERO); }
    CharacterInfo HeroOnServer() { return game.world.Get<StandIn::Characters>().Find(HERO); }
    template <class T>
    T& Enter(const ButtonExpansion& way) {
        Tap(way, 1);
        ReadGuide();
        return Screen<T>();
    }

    Ref<CharacterDetailed> page;
};

TEST_F(GrowthTest, BooksBringTheLevelThatWasPromised) {
    auto& screen = Enter<CharacterLvupScene>(*page->NomalObject->level.button);
    const auto& book = Entry<CharacterLvupItemListNode>(*screen.IconList, 0);
    finger.Press(book.AddButton->GetGameObject());
    game.RunSeconds(2);
    finger.Release();
    Tap(*book.AddButton);
    Tap(*book.SubButton);
    WritePicture();
    const std::string promised = screen.Character.level->After->text, chosen = book.UserItemCount->text;
    EXPECT_GT(std::stoi(chosen), 5);
    EXPECT_GT(std::stoi(promised), Hero().level);

    const auto total = [] {
        std::int64_t sum = 0;
        for (int id = 1; id <= 6; id++)
            sum += ItemParameter::GetItemNum(ItemCategory::EXP, id);
        return sum;
    };
    const std::int64_t books = total();
    LoseReply(IncreaseCharaexpRequest::CmdId);
    Finger other{game, 1}; // both at once
    for (Finger* const one : {&finger, &other})
        one->Press(screen.LvUpButton->GetGameObject());
    for (Finger* const one : {&finger, &other})
        one->Release();
    game.RunSeconds(0.5);
    const auto tellsOnlyTheGain = [](const Quillet::Runtime::ByteString& bytes) {
        Quillet::Runtime::ByteStringReader reader(bytes);
        reader.ReadLE<std::uint16_t>(); // the command
        auto reply = Quillet::Runtime::ReadMessage<IncreaseCharaexpResponse>(reader);
        reply.experienceInfo.experience = 0;
        return ToByteString(reply);
    };
    game.world.servers.agent.SetOrder(IncreaseCharaexpRequest::CmdId, {.change = tellsOnlyTheGain});
    Tap(*Screen<CommonDialog>().buttonRight); // try again
    Tap(*Screen<CharacterLvupDone>().buttons[0]);
    Screen<CharacterLvupScene>();
    EXPECT_EQ(books - total(), std::stoi(chosen)) << "paid once";
    EXPECT_EQ(std::to_string(Hero().level), promised);
    EXPECT_EQ(Hero().level, HeroOnServer().charaLevel);
    EXPECT_EQ(Hero().exp, HeroOnServer().charaExp);
    EXPECT_EQ(Hero().parameter.health, CharacterMasterProxy(Hero()).unit_parameter().health);
    game.PressBackKey();
    EXPECT_EQ(Screen<CharacterDetailed>().CharacterId(), HERO);
}

TEST_F(GrowthTest, WhatIsChosenStaysSoWhileTheListChanges) {
    constexpr int SUN_ALMANAC = 4;
    auto& screen = Enter<CharacterLvupScene>(*page->NomalObject->level.button);
    const auto rows = [&screen] {
        std::vector<std::pair<std::string, int>> found; // names, and how many he owns
        for (const auto& row : screen.IconList->GetGameObject().GetInChildren<CharacterLvupItemListNode>())
            found.emplace_back(row->Name->text, std::stoi(row->NowItemCount->text.substr(1)));
        return found;
    };
    const auto isShown = [&rows](int id) {
        return std::ranges::count(rows(), ItemParameter::GetItemName(ItemCategory::EXP, id),
                                  &std::pair<std::string, int>::first) > 0;
    };
    const auto filter = [&](std::size_t kind) {
        Tap(*screen.FilterButton);
        const FilterPopup& popup = Screen<FilterPopup>();
        Tap(*popup.ButtonField[0].Buttons[kind]);
        WritePicture();
        Tap(*popup.buttons[0]);
        Screen<CharacterLvupScene>();
    };
    Tap(*Entry<CharacterLvupItemListNode>(*screen.IconList, SUN_ALMANAC - 1).AddButton);
    const std::string promised = screen.Character.exp->text;
    filter(0);
    EXPECT_FALSE(isShown(SUN_ALMANAC));
    EXPECT_EQ(screen.Character.exp->text, promised);

    Tap(*screen.SortButton);
    SortPopup& sort = Screen<SortPopup>();
    sort.Choose(1); // by how many he owns
    Tap(*sort.buttons[0]);
    Screen<CharacterLvupScene>();
    EXPECT_TRUE(std::ranges::is_sorted(rows(), std::less(), &std::pair<std::string, int>::second) ||
                std::ranges::is_sorted(rows(), std::greater(), &std::pair<std::string, int>::second));
    filter(0);
    EXPECT_TRUE(isShown(SUN_ALMANAC));
    Tap(*screen.LvUpButton);
    Tap(*Screen<CharacterLvupDone>().buttons[0]);
    Screen<CharacterLvupScene>();
    EXPECT_EQ(screen.Character.exp->text, promised);
}

TEST_F(GrowthTest, AMissionIsToldWhereItWasDone) {
    SceneRoot::Instance()->StartCoroutine(MissionManager::Instance()->UpdateMissionData());
    game.RunSeconds(2);
    auto& screen = Enter<CharacterLvupScene>(*page->NomalObject->level.button);
    Tap(*Entry<CharacterLvupItemListNode>(*screen.IconList, 0).AddButton);
    Tap(*screen.LvUpButton);
    EXPECT_TRUE(game.RunUntil([] { return MissionManager::Instance()->CompleteNotice->MainGroup->alpha > 0; }));
    game.RunSeconds(0.5);
    WritePicture();

    constexpr std::int32_t TOLD = 10100410;
    const float& shown = MissionManager::Instance()->CompleteNotice->MainGroup->alpha;
    StoryFunction::OpenStoryDemo(TOLD, {});
    auto& told = Screen<NovirStoryDemo>();
    EXPECT_EQ(shown, 0) << "it would cover how to skip";
    told.OnSkip();
    Tap(*Screen<CharacterLvupDone>().buttons[0]);
    Screen<CharacterLvupScene>();
    game.GoTo("ItemBox");
    EXPECT_TRUE(game.RunUntil([&shown] { return shown > 0; }));
}

TEST_F(GrowthTest, NothingIsSpentBeyondTheHighestLevel) {
    const std::int64_t nearlyThere = CharacterParameterGenerator::GetMaxLvExpMaster(HERO)->exp_num - 400;
    Change([nearlyThere](StandIn::Player& player) {
        CharacterInfo& hero = player.Get<StandIn::Characters>().Find(HERO);
        StandIn::Characters::AddExperience(hero, nearlyThere - hero.charaExp);
    });
    game.PressBackKey();
    Meet();
    auto& screen = Enter<CharacterLvupScene>(*page->NomalObject->level.button);
    const auto& book = Entry<CharacterLvupItemListNode>(*screen.IconList, 0);
    for (int i = 0; i < 3; i++)
        Tap(*book.AddButton);
    EXPECT_EQ(book.UserItemCount->text, "1");
    Tap(*screen.LvUpButton);
    Tap(*Screen<CharacterLvupDone>().buttons[0]);
    Screen<CharacterLvupScene>();
    EXPECT_EQ(Hero().level, Hero().parameter.level_max);
    EXPECT_EQ(Hero().exp, HeroOnServer().charaExp);
    Tap(*book.AddButton);
    EXPECT_EQ(book.UserItemCount->text, "0");
    EXPECT_FALSE(screen.LvUpButton->GetGameObject().Active());
    Tap(*screen.BoostButton); // the way to the next class, and to more levels
    Screen<SoulBoostBoardScene>();
    game.PressBackKey();
    EXPECT_EQ(Screen<CharacterLvupScene>().Character.name->text, CharacterMasterProxy(Hero()).card_name());
}

TEST_F(GrowthTest, WhoHasNoBooksLearnsWhereTheyAre) {
    Change([](StandIn::Player& player) { player.Get<StandIn::Items>().counts.erase({ItemCategory::EXP, 1}); });
    game.PressBackKey();
    Meet();
    auto& screen = Enter<CharacterLvupScene>(*page->NomalObject->level.button);
    const auto& none = Entry<CharacterLvupItemListNode>(*screen.IconList, 0);
    EXPECT_FALSE(none.Choice->Active());
    Tap(*none.FindButton);
    const ItemCostDialogItemNode& leaflet = *Screen<ItemCostDialog>().Items()[0];
    EXPECT_EQ(leaflet.Cost->IconImage->sprite, "items/leaflet");
    Tap(*leaflet.InfoList[0]->button);
    Screen<StoryDetail>();
    game.PressBackKey();
    Screen<CharacterLvupScene>();
    game.PressBackKey();
    EXPECT_EQ(Screen<CharacterDetailed>().CharacterId(), HERO);
}

TEST_F(GrowthTest, MaterialsRaiseASkillOnce) {
    auto& screen = Enter<CharacterSkillLvupScene>(*page->NomalObject->skill.button);
    const auto node = [&screen]() -> const CharacterSkillLvupNode& { return *screen.SkillNodes()[1]; };
    const std::vector<ItemParamData> price = SkillData::AllOf(CharacterMasterProxy(Hero()))[1].Materials();
    const auto owned = [&price] { return ItemParameter::GetItemNum(price.at(0).itemType, price.at(0).itemId); };
    const std::int64_t before = owned();
    Tap(*node().LvupButton);
    Tap(*Screen<CharacterSkillLvupConfirmation>().buttons[0]);
    Screen<CharacterSkillLvupScene>();
    EXPECT_EQ(owned(), before);

    LoseReply(UpgradeSkillLevelRequest::CmdId);
    Tap(*node().LvupButton);
    Tap(*Screen<CharacterSkillLvupConfirmation>().buttons[1]);
    Tap(*Screen<CommonDialog>().buttonRight); // try again
    Tap(*Screen<CharacterLvupDone>().buttons[0]);
    Screen<CharacterSkillLvupScene>();
    EXPECT_EQ(owned(), before - price[0].count);
    EXPECT_EQ(Hero().chargeLevel, (SkillLevels{1, 2, 1}));
    EXPECT_EQ(node().LvUp->After->text, "3");
    Tap(*node().ItemCostButton);
    Screen<ItemCostDialog>();
    game.PressBackKey();
    Screen<CharacterSkillLvupScene>();
    for (const int tab : {1, 2})
        Tap(*screen.TabButtons->tabButtons[std::size_t(tab)]);
    WritePicture();
    game.PressBackKey();
    EXPECT_EQ(Screen<CharacterDetailed>().CharacterId(), HERO);
}

}
