#include "scenes/characters/CharacterDetailed.hpp"
#include "ScreenTest.hpp"
#include "data/CharacterDefinitions.hpp"
#include "data/CharacterParameterGenerator.hpp"
#include "data/master/ArtsGroup.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/drawing/Renderer.hpp"
#include "rules/characters/CharacterSorting.hpp"
#include "scenes/boards/SoulBoostBoardScene.hpp"
#include "scenes/characters/CharacterDetailPopup.hpp"
#include "scenes/characters/CharacterListScene.hpp"
#include "scenes/characters/CharacterModelViewer.hpp"
#include "scenes/characters/CharacterRankList.hpp"
#include "scenes/characters/RankUpStatusUpDetailDialog.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UILoading.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "support/client/DataBase.hpp"

namespace {

class CharacterDetailedTest : public ScreenTest {
protected:
    CharacterDetailedTest() { Download(); }

    void Flick(float way, double seconds = 1) {
        finger.Press(game.GetApplication().GetDevice().screen.size * 0.5f);
        finger.MoveBy({way, 0}, 3);
        finger.Release();
        game.RunSeconds(seconds);
    }
};

TEST_F(CharacterDetailedTest, AFriendIsMetInPersonAndLeadsToTheOthers) {
    const NvCharacterListL& list = *Go<CharacterListScene>().List;
    const std::int32_t first = list.Characters()[0].id;
    list.Click(first);
    CharacterDetailed& page = Screen<CharacterDetailed>();
    EXPECT_EQ(page.CharacterId(), first);
    Flick(-300);
    EXPECT_NE(page.CharacterId(), first);
    Flick(300);
    EXPECT_EQ(page.CharacterId(), first);
    Tap(*page.arrows[0], 1);
    Tap(*page.Introduction->skillButtons[2]);
    WritePicture();
    Tap(*page.modelButton);
    Screen<CharacterModelViewer>();
    AssetStore<SpaceMesh>& meshes = game.GetApplication().GetRenderer().Meshes();
    const std::string hair = CharacterParameterGenerator::Property(first)->character_asset_name + "/hair";
    meshes.Get(hair); // as if somebody saw it
    game.PressBackKey();
    Screen<CharacterDetailed>();
    EXPECT_FALSE(meshes.IsLoaded(hair)) << "of all who were looked at they would fill the memory";
    Tap(*page.detailButton);
    Screen<CharacterDetailPopup>();
    game.PressBackKey();
    const std::int32_t shown = Screen<CharacterDetailed>().CharacterId();
    Tap(*page.NomalObject->kite.button, 1);
    Screen<SoulBoostBoardScene>();
    game.PressBackKey();
    EXPECT_EQ(Screen<CharacterDetailed>().CharacterId(), shown);
    game.PressBackKey();
    EXPECT_LT(Screen<CharacterListScene>().List->IconList->AnchoredPosition(), 0) << "he is far down in it";
}

TEST_F(CharacterDetailedTest, TheNextFriendComesWithTheFinger) {
    Go<CharacterListScene>();
    CharacterDetailed::Open(2);
    const CharacterDetailed& page = Screen<CharacterDetailed>();
    for (int turn = 0; turn < 3; turn++) {
        const std::int32_t before = page.CharacterId();
        EXPECT_TRUE(Pending::WaitForAll(std::chrono::seconds(10))); // he is painted
        game.RunSeconds(0.1);
        Flick(-300, 0.02);
        EXPECT_NE(page.CharacterId(), before) << turn;
        for (int i = 0; i < 30; i++) {
            game.Run(1);
            EXPECT_FALSE(GeneralRoot::Instance()->GetUILoading()->Display()) << "it keeps the next swipe away";
        }
        EXPECT_TRUE(page.Card().Illustration()->GetGameObject().ActiveInHierarchy());
        EXPECT_NEAR(page.Card().GetTransform().anchoredPosition.x, 0, 0.1f);
    }
}

TEST_F(CharacterDetailedTest, AStrangerHasAllBeforeHim) {
    constexpr std::int32_t STRANGER = 3;
    Player().unit.unitInfo.EraseIf([](const auto& unit) { return unit.id == STRANGER; });
    Player().item.UpdateCharacterShard(STRANGER, 2);
    Go<CharacterListScene>();
    CharacterDetailed::Open(STRANGER);
    Tap(*Screen<CharacterDetailed>().detailButton);
    const CharacterDetailPopup& detail = Screen<CharacterDetailPopup>();
    EXPECT_EQ(detail.StatusTab.chara_exp->text, "0");
    EXPECT_EQ(detail.StatusTab.soul_num->text, "2");
    Tap(*detail.TabButtons->tabButtons[2]);
    WritePicture();
    EXPECT_TRUE(detail.SkillTab.passive_base[1]->Announce->Active());
}

TEST_F(CharacterDetailedTest, AFriendMayHaveFewerSkillsThanOthers) {
    ChangeRows<CharacterGroup>(+[](character_spec_master_novir& spec) {
        spec.charge_skill_c_id = spec.passive_skill_id2 = spec.passive_skill_id3 = spec.team_skill_id = -1;
        spec.charge_skill_a_attribute_id = CharacterAttribute::Non;
    });
    ChangeRows<ArtsGroup>(+[](cosmo_master& cosmo) { cosmo.cosmo_category = 7; }); // which is the last kind
    Go<CharacterListScene>();
    CharacterDetailed::Open(1);
    const CharacterDetailed& page = Screen<CharacterDetailed>();
    EXPECT_FALSE(page.Introduction->skillButtons[2]->GetGameObject().Active());
    Tap(*page.detailButton);
    const CharacterDetailPopup& detail = Screen<CharacterDetailPopup>();
    for (const auto& tab : detail.TabButtons->tabButtons) {
        Tap(*tab);
        WritePicture();
    }
    const auto count = [](const auto& rows) {
        return std::ranges::count_if(rows, [](const auto& row) { return row->GetGameObject().Active(); });
    };
    EXPECT_EQ(count(detail.ChargeTab.charge), 2);
    EXPECT_NE(detail.ChargeTab.charge[0]->SkillIcon->sprite, "");
    EXPECT_EQ(count(detail.SkillTab.passive_base), 1);
    EXPECT_FALSE(detail.SkillTab.team_base->GetGameObject().Active());
    for (const auto* const mark : detail.StatusTab.portrait->GetGameObject().GetInChildren<Image>())
        EXPECT_TRUE(!mark->Enabled() || !mark->sprite.empty()) << "a white field";
}

/// New tables name somebody, but lack his strength, by which the player's lists are ordered.
TEST_F(CharacterDetailedTest, WhoeverIsNotToldOfWhollyHidesNobodyElse) {
    constexpr std::int32_t STRANGER = 3;
    Player().unit.unitInfo.EraseIf([](const auto& unit) { return unit.id == STRANGER || unit.id == 5; });
    ChangeRows<CharacterGroup>(+[](character_spec_master_novir& spec) {
        if (spec.character_id == 5)
            spec.character_id = 995;
    });
    Saves().party.UpdateSortType(std::int32_t(CharacterSorting::SortingCondition::Combat));
    EXPECT_FALSE(Go<CharacterListScene>().List->NonItemLabel->GetGameObject().Active());
    CharacterDetailed::Open(STRANGER);
    EXPECT_EQ(Screen<CharacterDetailed>().CharacterId(), STRANGER);
    game.PressBackKey();
    EXPECT_TRUE(game.RunUntil([] { return IsOn(CharacterListScene::TAG); }));
}

TEST_F(CharacterDetailedTest, RanksTellWhatTheyBring) {
    constexpr std::int32_t FRIEND = 3;
    const std::int32_t rank = CharacterParameterGenerator::GetRank(Player().unit.GetUnit(FRIEND).get());
    Go<CharacterListScene>();
    CharacterDetailed::Open(FRIEND);
    Tap(*Screen<CharacterDetailed>().rankButton);
    const auto ranks = Screen<CharacterRankList>().GetGameObject().GetInChildren<CharacterRankListNode>();
    EXPECT_EQ(ranks.size(), 16U);
    EXPECT_EQ(std::ranges::count_if(ranks, [](const auto* row) { return row->Reached->Active(); }), rank);
    game.PressBackKey();
    Screen<CharacterDetailed>();
    OpenDialog<RankUpStatusUpDetailDialog>([=](auto& dialog) { dialog.Setting(FRIEND, rank + 3, rank); });
    for (const auto* row : Screen<RankUpStatusUpDetailDialog>().GetGameObject().GetInChildren<ChangeRow>())
        EXPECT_EQ(std::stoi(row->Before->text) < std::stoi(row->After->text), row->Title->text != Localized("CMN_0714"))
            << row->Title->text;
}

TEST_F(CharacterDetailedTest, ATapLeavesTheFriendAloneWithThePlayer) {
    Go<CharacterListScene>();
    CharacterDetailed::Open(Player().unit.unitInfo[0].id);
    const CharacterDetailed& page = Screen<CharacterDetailed>();
    for (const bool isHidden : {true, false}) {
        Tap(*page.Card().Illustration(), 1);
        WritePicture();
        EXPECT_EQ(page.uiTop->GetGameObject().Get<CanvasGroup>()->alpha, isHidden ? 0 : 1);
    }
}

TEST_F(CharacterDetailedTest, FeaturedCharactersShowAllThatTheyCanBecome) {
    Go<CharacterListScene>();
    CharacterDetailed::OpenPickup({{3, true}, {8}, {12}}, 2);
    CharacterDetailed& page = Screen<CharacterDetailed>();
    EXPECT_EQ(page.CharacterId(), 12);
    Tap(*page.arrows[1], 1);
    WritePicture();
    EXPECT_EQ(page.CharacterId(), 3);
    EXPECT_TRUE(page.PickUpObject->newImage->Active());
    Tap(*page.arrows[0], 1);
    EXPECT_EQ(page.CharacterId(), 12);
    page.OnDetail();
    const auto& all = Screen<CharacterDetailPopup>().StatusTab;
    EXPECT_EQ(all.soul_num->text, all.chara_exp->text) << "neither letters nor experience are missing";
    game.PressBackKey();
    Screen<CharacterDetailed>();
    game.PressBackKey();
    Screen<CharacterListScene>();
}

}
