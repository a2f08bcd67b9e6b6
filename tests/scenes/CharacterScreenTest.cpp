#include "ScreenTest.hpp"
#include "data/CharacterDefinitions.hpp"
#include "data/CharacterParameterGenerator.hpp"
#include "data/ItemParameter.hpp"
#include "data/master/CharacterGroup.hpp"
#include "data/texts/NumberedText.hpp"
#include "engine/ui/ContentSizeFitter.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/growth/CharacterMessages.hpp"
#include "protocol/messages/growth/PartyMessages.hpp"
#include "rules/events/BuffFunction.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "scenes/characters/BuffController.hpp"
#include "scenes/characters/CharacterBonusDialog.hpp"
#include "scenes/characters/CharacterDetailPopup.hpp"
#include "scenes/characters/CharacterDetailed.hpp"
#include "scenes/characters/CharacterListScene.hpp"
#include "scenes/characters/CharacterModelViewer.hpp"
#include "scenes/characters/CharacterSearchPopup.hpp"
#include "scenes/characters/CharacterSelect.hpp"
#include "scenes/characters/CharacterTop.hpp"
#include "scenes/characters/FriendsNode.hpp"
#include "scenes/characters/ScrollContent.hpp"
#include "scenes/characters/TeamSkillDetailPopup.hpp"
#include "scenes/characters/TeamingPopup.hpp"
#include "scenes/characters/UICharacterCircle.hpp"
#include "scenes/friends/FriendBattleLobby.hpp"
#include "scenes/items/ItemGetFunction.hpp"
#include "scenes/story/StoryDetail.hpp"
#include "shell/dialogs/NameInputDialog.hpp"
#include "shell/dialogs/SortPopup.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "standin/agent/Characters.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Parties.hpp"
#include "support/client/DataBase.hpp"

namespace {

class CharacterScreenTest : public ScreenTest {
protected:
    CharacterScreenTest() { Download(); }

    static NvCharacterPartyNodeBase& Page(const CharacterSelect& select) {
        return dynamic_cast<NvCharacterPartyNodeBase&>(select.Party->List->GetCurrentItem());
    }
    static std::int32_t MemberAt(std::size_t slot) {
        return NvCharacterTempData::Instance()->current_party_info.characters.at(slot).characterId;
    }
    std::size_t SavesOfParties() {
        return std::size_t(game.world.servers.agent.Received(Zephyk::Api::UpdatePartyInfoRequest::CmdId));
    }
};

TEST_F(CharacterScreenTest, PartyIsChangedOnACopyUntilTheServerHasIt) {
    CharacterSelect& select = Go<CharacterSelect>();
    const std::int32_t first = MemberAt(0);
    const auto newcomer = std::ranges::find_if(select.List->Characters(), [&](const NvUnitInfo& unit) {
        return unit.id != first && !NvCharacterTempData::Instance()->IsInParty(unit.id);
    });
    ASSERT_NE(newcomer, select.List->Characters().end());
    const std::int32_t id = newcomer->id;
    select.List->Click(id);
    game.RunSeconds(0.5);
    EXPECT_TRUE(game.Shows(Localized("PTY_1301"))) << "there is no room yet";
    Tap(*Page(select).IconArray[0]->mTapIcon->Button);
    EXPECT_EQ(MemberAt(0), -1);
    select.List->Click(id);
    EXPECT_EQ(MemberAt(0), id);
    select.List->LongClick(id); // only a look
    Screen<CharacterDetailed>();
    game.PressBackKey();
    Screen<CharacterSelect>();
    EXPECT_EQ(MemberAt(0), id);
    Tap(*Page(select).IconArray[0]->SkillButton);
    EXPECT_TRUE(Page(select).IconArray[0]->Select->Active()) << "whose skills these are";
    Tap(*select.SkillNode[2]->button);
    WritePicture();
    EXPECT_EQ(Player().party.partyInfo[0].characters[0].characterId, first) << "nothing is saved yet";

    game.PressBackKey(); // closes the skills
    game.PressBackKey();
    Tap(*Screen<CommonDialog>().buttonLeft); // stays
    Screen<CharacterSelect>();
    Tap(*Page(select).IconArray[0]->SkillButton);
    select.Party->OnRightArrow();
    Tap(*Screen<CommonDialog>().buttonRight, 2); // saves, and shows the next party
    EXPECT_FALSE(select.CharacterSkill->Active()) << "he isn't in this party";
    EXPECT_EQ(SavesOfParties(), 1U);
    EXPECT_EQ(Player().party.activePartyIndex, 1);
    EXPECT_EQ(game.world.Get<StandIn::Parties>().parties[0].partyCharacters[0].characterId, id);
    EXPECT_EQ(Player().party.partyInfo[0].characters[0].characterId, id);
    EXPECT_EQ(Player().party.partyInfo[0].characters[0].supportSkill, CosmoType::C);
}

TEST_F(CharacterScreenTest, ALookAtAMemberChangesNothing) {
    const auto lookAt = [this](const NvCharacterPartyIcon& member) {
        finger.Press(member.mTapIcon->Button->GetGameObject());
        game.RunSeconds(1);
        finger.Release();
        Screen<CharacterDetailed>();
        game.PressBackKey();
    };
    CharacterDetailed::Open(1); // as after a battle to which his page has led
    Screen<CharacterDetailed>();
    const CharacterSelect& select = Go<CharacterSelect>();
    EXPECT_GE(MemberAt(0), 0);
    Tap(*Page(select).IconArray[1]->SkillButton);
    lookAt(*Page(select).IconArray[0]);
    Screen<CharacterSelect>();
    EXPECT_TRUE(select.CharacterSkill->Active());
    EXPECT_TRUE(Page(select).IconArray[1]->Select->Active());
    game.PressBackKey(); // closes the skills
    game.PressBackKey();
    Screen<CharacterTop>();

    constexpr std::int32_t BATTLE = 10100400;
    TapTo<Select6_3>([](Select6_3& team) { team.Setup(BATTLE, 0, false); });
    Tap(*Screen<Select6_3>().party[2]->mTapIcon->Button);
    lookAt(*Screen<Select6_3>().party[1]);
    EXPECT_TRUE(Screen<Select6_3>().chosen[0]->GetGameObject().Active());
    EXPECT_FALSE(Screen<Select6_3>().chosen[1]->GetGameObject().Active());

    TapTo<Select6_3>([](Select6_3& online) { online.SetupOnline(0, {}); });
    Screen<Select6_3>();
    Go<CharacterTop>();
    TapTo<Select6_3>([](Select6_3& again) { again.Setup(BATTLE, 0, false); });
    EXPECT_TRUE(Screen<Select6_3>().enemySide->Active()) << "nobody is looked for";
}

/// A friend's page leads to a battle that brings letters, and that one shows the parties, too.
TEST_F(CharacterScreenTest, ChangesOfAPartyOutlastAWayToABattle) {
    const auto marked = [](const NvCharacterList& list) {
        const auto icons = list.GetGameObject().GetInChildren<NvCharacterTapIcon>();
        return std::ranges::count_if(icons, [](const auto* icon) { return icon->SelectIcon->alpha > 0; });
    };
    const CharacterSelect& select = Go<CharacterSelect>();
    EXPECT_EQ(marked(*select.List), 6);
    const std::int32_t somebody = MemberAt(1);
    Tap(*Page(select).IconArray[0]->mTapIcon->Button);
    select.List->LongClick(somebody);
    Screen<CharacterDetailed>();
    ItemGetFunction::JumpScene(story_master::GetData(10100400), {.scene_name = CharacterSelect::TAG,
                                                                 .character_id = somebody,
                                                                 .scene_character_detail = CharacterDetailed::TAG});
    Screen<StoryDetail>().party->OnRightArrow();
    game.RunSeconds(1);
    ASSERT_EQ(Player().party.activePartyIndex, 1);
    game.PressBackKey();
    Screen<CharacterDetailed>();
    game.PressBackKey();
    Screen<CharacterSelect>();
    EXPECT_EQ(Player().party.activePartyIndex, 0);
    EXPECT_EQ(MemberAt(0), -1);
    EXPECT_EQ(MemberAt(1), somebody);

    select.List->LongClick(somebody);
    Screen<CharacterDetailed>();
    EXPECT_EQ(marked(*Go<CharacterListScene>().List), 0) << "nobody is chosen for a party there";
}

TEST_F(CharacterScreenTest, SkillsFindTheirOwnersOnAnyPage) {
    Change([](StandIn::Player& player) {
        for (auto& skills : player.Get<StandIn::Characters>().skills)
            skills.teamSkillLevel = 3;
    });
    Download();
    EXPECT_GT(Player().unit.unitInfo.size(), 20u);
    for (const auto& unit : Player().unit.unitInfo)
        EXPECT_EQ(unit.teamSkillLevel, 3) << unit.id;
}

TEST_F(CharacterScreenTest, APartyOfOneElementHasNobodyElse) {
    constexpr std::array ELEMENTS{std::pair{TeamingType::Red, 0}, std::pair{TeamingType::Blue, 2},
                                  std::pair{TeamingType::Green, 1}};
    CharacterSelect& select = Go<CharacterSelect>();
    for (const auto& [type, element] : ELEMENTS) {
        select.OnAutoParty();
        const auto& popup = Screen<TeamingPopup>();
        const ButtonExpansion& button = *popup.ButtonArray[std::size_t(type)];
        const std::int32_t name = character_attribute_master::GetData(element)->attribute_name_id;
        EXPECT_EQ(button.GetGameObject().GetInChildren<TextExpansion>().front()->text,
                  NumberedText("PRM_{0:D4}", name));
        Tap(button);
        Tap(*popup.buttons.back());
        Screen<CharacterSelect>();
        ASSERT_GE(MemberAt(0), 0);
        for (std::size_t slot = 0; slot < 6 && MemberAt(slot) >= 0; slot++)
            EXPECT_EQ(CharacterParameterGenerator::Property(MemberAt(slot))->character_attribute_id % 10, element);
    }
}

TEST_F(CharacterScreenTest, EqualsArePickedInTheOrderOfTheMode) {
    ChangeRows<CharacterGroup>(+[](character_spec_master_novir& row) {
        for (std::int32_t* const value :
             {&row.health_min, &row.health_max, &row.strike_atk_min, &row.strike_atk_max, &row.force_atk_min,
              &row.force_atk_max, &row.strike_def_min, &row.strike_def_max, &row.force_def_min, &row.force_def_max})
            *value = 0;
        row.dodge_prob = 0;
    });
    ChangeRows<CharacterGroup>(+[](character_skill_spec_master& row) { row.skill_score_id = 0; });
    Download();
    CharacterSelect& select = Go<CharacterSelect>();
    const auto power = [](std::int32_t id) {
        return CharacterMasterProxy(*Player().unit.GetUnit(id)).unit_parameter().total_power;
    };
    for (const auto& [type, isLowerFirst] : {std::pair{TeamingType::Power, true}, std::pair{TeamingType::Red, false}}) {
        select.SuccessAutoParty(type);
        ASSERT_EQ(power(MemberAt(0)), power(MemberAt(1)));
        EXPECT_EQ(MemberAt(0) < MemberAt(1), isLowerFirst);
    }
}

TEST_F(CharacterScreenTest, AScreenComesWithItsFaces) {
    game.GetApplication().GetScenes().unpacksPicturesFirst = true;
    EXPECT_TRUE(ChangeTo(CharacterTop::TAG));
    const auto top = [] { return ActiveScene(); };
    ASSERT_TRUE(game.RunUntil(
        [&] { return top() && top()->SceneTag() == CharacterTop::TAG && top()->GetSceneState() == SceneState::In; }));
    const auto pictures = top()->GetGameObject().GetInChildren<Image>();
    EXPECT_TRUE(std::ranges::none_of(pictures, [](const Image* picture) { return picture->IsUnpacking(); }));
}

TEST_F(CharacterScreenTest, RanksOfCharactersMakeAllOfThemStronger) {
    const std::int32_t id = Player().unit.unitInfo[0].id;
    const auto health = [id] { return CharacterParameterGenerator::Parameter(id).health; };
    const std::int32_t before = health();
    Change([id](StandIn::Player& player) {
        for (auto& [key, count] : player.Get<StandIn::Items>().counts)
            if (key.first == master::ItemCategory::SHARD && key.second != id)
                count = 1000;
    });
    EXPECT_TRUE(Go<CharacterListScene>().List->BonusIcon->Active()) << "there are new bonuses to be seen";
    const std::int32_t known = health();
    EXPECT_GT(known, before);
    Player().characterBonus = {};
    EXPECT_LT(health(), before) << "some bonuses counted from the beginning";
    Download();
    EXPECT_EQ(health(), known);
}

TEST_F(CharacterScreenTest, SpareLettersBecomeBells) {
    using master::ItemCategory;
    constexpr std::int32_t FRIENDS = 14, SPARE = 3, LAST_RANK = 15;
    const auto needed = [](std::int32_t id) {
        const std::int32_t rarity = CharacterParameterGenerator::Property(id)->character_rarity;
        const auto rows = shard_master::data();
        return std::ranges::find_if(
                   rows,
                   [rarity](const shard_master& row) { return row.rarity == rarity && row.chara_rank == LAST_RANK; })
            ->shard_num;
    };
    const auto give = [&](std::int32_t bells) {
        Change([&](StandIn::Player& player) {
            auto& counts = player.Get<StandIn::Items>().counts;
            for (std::int32_t id = 1; id <= FRIENDS; id++)
                counts[{ItemCategory::SHARD, id}] = needed(id) + SPARE;
            counts[{ItemCategory::EXCHANGE, 1}] = bells;
        });
        Download();
        return std::ref(Go<CharacterListScene>());
    };
    const auto bells = [] { return ItemParameter::GetItemNum(master::ItemCategory::EXCHANGE, 1); };
    const auto bellsOnServer = [&] { return game.world.Get<StandIn::Items>().counts.at({ItemCategory::EXCHANGE, 1}); };
    const auto trade = [&](const CharacterListScene& list) {
        Tap(*list.MedalButton);
        Tap(*Screen<CommonDialog>().buttonRight, 1);
    };
    using Zephyk::Api::ExchangeShardsRequest;
    const CharacterListScene& list = give(100);
    LoseReply(ExchangeShardsRequest::CmdId);
    trade(list);
    Tap(*Screen<CommonDialog>().buttonRight, 1); // try again
    Tap(*Screen<CommonDialog>().buttonCenter);
    Screen<CharacterListScene>();
    EXPECT_EQ(bells(), 100 + FRIENDS * SPARE);
    EXPECT_EQ(bells(), bellsOnServer());
    EXPECT_EQ(game.world.servers.agent.Received(ExchangeShardsRequest::CmdId), 3) << "twelve at a time, one again";
    EXPECT_EQ(Player().item.ShardCount(1), needed(1));
    EXPECT_FALSE(list.MedalButton->GetButtonImage()->raycastTarget) << "nothing is left";

    const auto limit = std::int32_t(ItemParameter::GetItemCountLimit(master::ItemCategory::EXCHANGE, 1));
    const CharacterListScene& nearlyFull = give(limit - 10);
    trade(nearlyFull);
    Tap(*Screen<CommonDialog>().buttonCenter);
    Screen<CharacterListScene>();
    EXPECT_EQ(bells(), limit);
    EXPECT_EQ(bells(), bellsOnServer());
    Tap(*nearlyFull.MedalButton);
    Tap(*Screen<CommonDialog>().buttonCenter); // there is no room
    Screen<CharacterListScene>();
}

TEST_F(CharacterScreenTest, NewRankBonusesAreMarkedUntilTheyWereSeen) {
    const std::int32_t first = Player().unit.unitInfo[0].id;
    Change([first](StandIn::Player& player) {
        player.Get<StandIn::Items>().counts[{master::ItemCategory::SHARD, first}] = 500;
    });
    const auto enter = [this]() -> CharacterBonusDialog& {
        Tap(*Screen<CharacterListScene>().List->RightButton, 1);
        return Screen<CharacterBonusDialog>();
    };
    Go<CharacterListScene>();
    const CharacterBonusDialog& bonuses = enter();
    EXPECT_TRUE(bonuses.TabNewIcon->Active());
    const auto marked = [&bonuses] {
        const auto rows = bonuses.GetGameObject().GetInChildren<CharacterBonusBodyNode>();
        return std::ranges::count_if(rows, [](const auto* row) { return row->NewFlg->Active(); });
    };
    EXPECT_EQ(marked(), 0) << "those to come";
    Tap(*bonuses.TabButton->tabButtons[1]);
    WritePicture();
    EXPECT_GT(marked(), 0);
    Tap(*bonuses.TabButton->tabButtons[0]);
    EXPECT_FALSE(bonuses.TabNewIcon->Active());
    Tap(game.Find("CharacterBonusDialog/sceneObject/after").GetTransform(), 1);
    WritePicture();
    EXPECT_EQ(bonuses.LabelDotPagenation->PageNumber(), 1);
    game.PressBackKey();
    Screen<CharacterListScene>();
}

TEST_F(CharacterScreenTest, AGameMayHaveNoRankBonuses) {
    Player().characterBonus = {};
    const auto& bonuses = Go<CharacterBonusDialog>();
    EXPECT_TRUE(bonuses.NoneLabel->Active());
    EXPECT_FALSE(bonuses.Bonus->GetGameObject().Active()) << "only the others' original";
    EXPECT_FALSE(bonuses.TabNewIcon->Active());
}

TEST_F(CharacterScreenTest, PartiesAreSeenAndNamedWhereAllWaysBegin) {
    Tap(*dynamic_cast<NvCharacterTopPartyNode&>(Go<CharacterTop>().Party->List->GetCurrentItem())
             .IconArray[0]
             ->mTapIcon->Button);
    Screen<CharacterDetailed>();
    game.PressBackKey();
    const CharacterTop& top = Screen<CharacterTop>();
    const auto page = [&]() -> NvCharacterPartyNodeBase& {
        return dynamic_cast<NvCharacterTopPartyNode&>(top.Party->List->GetCurrentItem());
    };
    EXPECT_NE(page().TotalPower->text, "0");
    top.Party->OnRightArrow();
    game.RunSeconds(1);
    EXPECT_EQ(Player().party.activePartyIndex, 1);
    Tap(page().GetGameObject().Find("rename")->GetTransform());
    const NameInputDialog& dialog = Screen<NameInputDialog>();
    finger.Type(dialog.TextInputField->GetGameObject(), "Swifts");
    Tap(*dialog.DecideButton, 1);
    Screen<CharacterTop>();
    EXPECT_EQ(game.world.Get<StandIn::Parties>().parties[1].partyName.Text(), "Swifts");
    EXPECT_EQ(page().PartyName->text, "Swifts");

    const std::int32_t unmet = Player().unit.unitInfo.back().id;
    Player().unit.unitInfo.EraseIf([unmet](const auto& unit) { return unit.id == unmet; });
    Tap(*top.ways[1].button, 1);
    const NvCharacterListL& all = *Screen<CharacterListScene>().List;
    EXPECT_GT(all.Characters().size(), Player().unit.unitInfo.size());
    EXPECT_FALSE(all.BonusIcon->Active());
    all.Click(unmet);
    EXPECT_FALSE(Screen<CharacterDetailed>().NomalObject->owned->Active());
    game.PressBackKey();
    Screen<CharacterListScene>();
    game.PressBackKey();
    Screen<CharacterTop>();
}

TEST_F(CharacterScreenTest, PartyIsOnlyChosenBeforeAFriendIsFought) {
    TapTo<FriendBattleLobby>([](FriendBattleLobby& lobby) {
        lobby.Setup(FriendBattleLobby::From::Default, FriendBattleLobby::Mode::Default,
                    BattleSetting::FriendBattleType::Host, "");
    });
    NvCharacterParty& party = *Screen<FriendBattleLobby>().party;
    const auto& page = dynamic_cast<const NvFriendBattleLobbyPartyNode&>(party.List->GetCurrentItem());
    EXPECT_EQ(page.PartyName->text, Player().party.partyInfo[0].Name());
    EXPECT_NE(page.TotalPower->text, "0");
    Tap(*page.IconArray[0]->mTapIcon->Button);
    Screen<FriendBattleLobby>();
    Tap(*party.Tab->tabButtons[3], 2);
    EXPECT_EQ(Player().party.activePartyIndex, 3);
    party.Keep(); // both are ready
    Tap(*party.Tab->tabButtons[1], 2);
    EXPECT_EQ(Player().party.activePartyIndex, 3);
}

TEST_F(CharacterScreenTest, ATextUnfoldsWhatExplainsIt) {
    GameObject& main = Go<CharacterTop>().sceneObject->AddChild("main");
    ScrollContent& content = main.Add<ScrollContent>();
    content.mainImageObject = &main;
    content.layoutGroup = &main.Add<VerticalLayoutGroup>();
    main.Add<ContentSizeFitter>().verticalFit = FitMode::PreferredSize;
    content.mainTextObject = &main.AddChild("title").Add<TextExpansion>();
    GameObject& info = main.AddChild("info");
    info.Add<VerticalLayoutGroup>();
    content.infoImageObject = &info;
    content.infTextObject = &info.AddChild("words").Add<TextExpansion>();
    content.Setting("Swift", "Comes back each spring.\nLeaves in August.");
    game.Run(1);
    const auto height = [&] { return main.GetTransform().Size().y; };
    const float open = height();
    content.Initialize();
    game.Run(1);
    const float closed = height();
    EXPECT_LT(closed, open);
    for (const bool isOpen : {true, false}) {
        content.onClick();
        game.RunSeconds(0.1);
        EXPECT_GT(height(), closed);
        EXPECT_LT(height(), open);
        EXPECT_FALSE(info.Active()) << "only its room is there";
        game.RunSeconds(0.3);
        EXPECT_EQ(info.Active(), isOpen);
        EXPECT_FLOAT_EQ(height(), isOpen ? open : closed);
    }
}

TEST_F(CharacterScreenTest, SmallSignsMoveByThemselves) {
    const CharacterTop& top = Go<CharacterTop>();
    GameObject& signs = top.sceneObject->AddChild("signs");
    signs.SetActive(false);
    auto& buffs = signs.Add<BuffController>();
    buffs.buffObject = &signs;
    buffs.buffText = &signs.AddChild("name").Add<TextExpansion>();
    auto& friends = signs.AddChild("friends").Add<FriendsNode>();
    friends.Anim = &friends.GetGameObject().Add<AnimationContller>();
    friends.Anim->animator = &friends.GetGameObject().Add<Animator>();
    const AnimatorLayer states{.states = {{.name = "off"}, {.name = "effect", .length = 0.5f}, {.name = "on"}}};
    friends.Anim->animator->SetController(std::make_shared<AnimatorController>(AnimatorController{.layers = {states}}));

    auto& circle = top.sceneObject->AddChild("circle").Add<UICharacterCircle>();
    const auto& list = *top.Party->List;
    circle.TargetCircle = &circle.GetGameObject();
    circle.TargetContext = &list.GetGameObject();
    circle.EndPosition = -list.ItemDistance();
    circle.MaxAngle = 180; // a page leads to the other side
    GameObject &place = circle.GetGameObject().AddChild("place"), &character = top.sceneObject->AddChild("character");
    place.GetTransform().SetLocalPosition({200, 0, 0});
    circle.Positions = {&place};
    circle.Characters = {&character};

    signs.SetActive(true);
    buffs.Setup({1, 2});
    friends.Play(FriendsNode::ANIM_TYPE::effect);
    game.RunSeconds(0.2);
    const auto isAt = [&character](float x) { return std::abs(character.GetTransform().LocalPosition().x - x) < 1; };
    EXPECT_TRUE(isAt(200));
    EXPECT_EQ(friends.Anim->NowState(), "effect");
    EXPECT_EQ(buffs.buffText->text, BuffFunction::GetBuffName(1));
    top.Party->OnRightArrow();
    game.RunSeconds(2);
    EXPECT_TRUE(isAt(-200));
    EXPECT_EQ(friends.Anim->NowState(), "on");
    EXPECT_EQ(buffs.buffText->text, BuffFunction::GetBuffName(2));
    game.RunSeconds(2);
    EXPECT_EQ(buffs.buffText->text, BuffFunction::GetBuffName(1));
    buffs.Setup({});
    EXPECT_FALSE(signs.Active());
}

TEST_F(CharacterScreenTest, PartyGetsAName) {
    const CharacterSelect& select = Go<CharacterSelect>();
    Tap(*Page(select).IconArray[0]->mTapIcon->Button); // a change that isn't saved
    Tap(Page(select).GetGameObject().Find("rename")->GetTransform());
    const NameInputDialog& dialog = Screen<NameInputDialog>();
    finger.Type(dialog.TextInputField->GetGameObject(), "Kites");
    Tap(*dialog.DecideButton, 1);
    Screen<CharacterSelect>();
    EXPECT_TRUE(game.Shows("Kites"));
    const Zephyk::Api::PartyInfo kept = game.world.Get<StandIn::Parties>().parties[0];
    EXPECT_EQ(kept.partyName.Text(), "Kites");
    EXPECT_GE(kept.partyCharacters[0].characterId, 0);
    EXPECT_EQ(MemberAt(0), -1) << "that change is still there";
}

TEST_F(CharacterScreenTest, AnEmptyPartyCanBeLeftButNotSaved) {
    const auto empty = [this] {
        CharacterSelect& select = Go<CharacterSelect>();
        Tap(*select.clearButton);
        Tap(*Screen<CommonDialog>().buttonRight);
        return Ref(&Screen<CharacterSelect>());
    };
    empty();
    game.PressBackKey();
    Tap(*Screen<CommonDialog>().buttonRight); // without saving
    Screen<CharacterTop>();
    EXPECT_GE(Player().party.partyInfo[0].characters[0].characterId, 0);

    CharacterSelect& select = *empty();
    Tap(*select.decideButton);
    Tap(*Screen<CommonDialog>().buttonCenter);
    Screen<CharacterSelect>();
    Tap(*select.autoButton);
    Tap(*Screen<TeamingPopup>().ButtonArray[std::size_t(TeamingType::Red)]);
    WritePicture();
    Tap(*Screen<TeamingPopup>().buttons[1]);
    Screen<CharacterSelect>();
    for (const auto& member : NvCharacterTempData::Instance()->current_party_info.characters)
        if (member.characterId >= 0)
            EXPECT_EQ(character_property_master::GetData(member.characterId)->character_attribute_id, 0);
    EXPECT_GE(MemberAt(0), 0);
    Tap(*select.decideButton, 2);
    EXPECT_EQ(SavesOfParties(), 1U);
    Screen<CharacterTop>(); // wherever he came from
}

TEST_F(CharacterScreenTest, ListIsFilteredAndSortedAsThePlayerLikes) {
    const NvCharacterList& list = *Go<CharacterSelect>().List;
    const std::size_t all = list.Characters().size();
    Tap(*list.FilterButton);
    CharacterSearchPopup& search = Screen<CharacterSearchPopup>();
    EXPECT_FALSE(search.acquisitionParent->Active()) << "all of them are the player's";
    Tap(*search.attribute.Red);
    Tap(*search.attribute.RedP);
    WritePicture();
    game.PressBackKey();
    Screen<CharacterSelect>();
    EXPECT_EQ(list.Characters().size(), all) << "he has changed his mind";
    Tap(*list.FilterButton);
    CharacterSearchPopup& again = Screen<CharacterSearchPopup>();
    Tap(*again.attribute.Red);
    Tap(*again.attribute.RedP);
    Tap(*again.buttons[1]);
    Screen<CharacterSelect>();
    EXPECT_LT(list.Characters().size(), all);
    const auto has = [&list](CharacterAttribute::Id attribute) {
        return std::ranges::any_of(list.Characters(), [attribute](const NvUnitInfo& unit) {
            return CharacterAttribute::GetCharacterAttributeGroup(unit.proxy().character_attribute_id()) == attribute;
        });
    };
    EXPECT_FALSE(has(CharacterAttribute::Red));
    Tap(*list.FilterButton);
    for (const auto* const button :
         Screen<CharacterSearchPopup>().GetGameObject().GetInChildren<TabButtonExpansion>()) {
        const std::string name = button->GetGameObject().GetInChildren<TextExpansion>().front()->text;
        if (name == Localized("PRM_0202") || name == Localized("PRM_0212")) // wind
            Tap(*button);
    }
    Tap(*Screen<CharacterSearchPopup>().buttons[1]);
    Screen<CharacterSelect>();
    EXPECT_FALSE(has(CharacterAttribute::Green));
    EXPECT_TRUE(has(CharacterAttribute::Blue));

    Tap(*list.SortButton);
    SortPopup& sort = Screen<SortPopup>();
    sort.Choose(1); // by level
    sort.OnPushToggle(false);
    Tap(*sort.buttons[0]);
    Screen<CharacterSelect>();
    EXPECT_TRUE(std::ranges::is_sorted(list.Characters(), std::greater(),
                                       [](const NvUnitInfo& unit) { return unit.info().level; }));
}

/// Strangers have no date, level or letters, and would else come first.
TEST_F(CharacterScreenTest, FriendsAreListedBeforeStrangers) {
    constexpr int FRIENDS = 6;
    Change([](StandIn::Player& player) {
        std::erase_if(player.Get<StandIn::Characters>().owned,
                      [](const Zephyk::Api::CharacterInfo& character) { return character.characterId > FRIENDS; });
    });
    Download();
    const std::vector<NvUnitInfo>& shown = Go<CharacterListScene>().List->Characters();
    ASSERT_GT(shown.size(), std::size_t(FRIENDS));
    for (int place = 0; place < FRIENDS; place++)
        EXPECT_EQ(shown[std::size_t(place)].id, place + 1);
}

TEST_F(CharacterScreenTest, SkillsAndValuesAreExplained) {
    Player().unit.GetUnit(2)->friendshipPoint = 125; // the first level takes 120
    Go<CharacterSelect>();
    CharacterDetailPopup::Open(2);
    const CharacterDetailPopup& detail = Screen<CharacterDetailPopup>();
    EXPECT_EQ(detail.StatusTab.friend_lv->text, "1");
    EXPECT_EQ(detail.StatusTab.friend_point->text, "5");
    Tap(*detail.TabButtons->tabButtons[1]);
    WritePicture();
    Tap(*detail.TabButtons->tabButtons[2]);
    WritePicture();
    Tap(*detail.modelButton);
    EXPECT_EQ(Screen<CharacterModelViewer>().characterId, 2);
    game.PressBackKey();
    Screen<CharacterDetailPopup>();
    game.PressBackKey();
    const auto& party = Player().party.partyInfo[0];
    TeamSkillDetailPopup::Open(party, std::vector{party.characters[0].characterId});
    const TeamSkillDetailPopup& team = Screen<TeamSkillDetailPopup>();
    Tap(*team.TabButton->tabButtons[1]);
    team.SkillDetail->Scroll->ForceNext();
    game.RunSeconds(1);
    WritePicture();
    EXPECT_EQ(team.SkillDetail->DotMark->PageNumber(), 1);
    game.PressBackKey();
    EnemySkillDetailPopup::Open(1, StoryFunction::GetEnemyDatas(10100500, true));
    Screen<EnemySkillDetailPopup>();
}

}
