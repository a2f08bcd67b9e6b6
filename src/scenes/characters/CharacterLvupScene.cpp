#include "scenes/characters/CharacterLvupScene.hpp"

#include "data/CharacterDefinitions.hpp"
#include "data/ItemParameter.hpp"
#include "data/Nonce.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/growth/CharacterMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "scenes/boards/SoulBoostBoardScene.hpp"
#include "scenes/characters/CharacterDetailFunction.hpp"
#include "scenes/characters/CharacterLvupDone.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/FilterPopup.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/dialogs/SortPopup.hpp"
#include "shell/framework/OpenScenes.hpp"

#include <algorithm>

using master::ItemCategory;

namespace {

enum SortKey { Experience, Owned };

const std::vector<SortItemParam>& SortKeys() {
    static const std::vector<SortItemParam> KEYS{{Experience, "CMN_0746"}, {Owned, "CMN_0747"}};
    return KEYS;
}

std::int64_t OwnedOf(const CharacterLvupScene::CostParam& cost) {
    return ItemParameter::GetItemNum(ItemCategory::EXP, cost.id);
}

/// Each bit of the filter hides the items for one attribute group, the last one those for everybody.
bool IsHidden(std::int32_t itemId) {
    static constexpr std::array<std::int32_t, 6> GROUPS{0, 2, 1, 70, 71, -1};
    const auto group = std::ranges::find(GROUPS, item_charaexp_material::GetData(itemId)->fit_attribute_group_id);
    return group != GROUPS.end() && (Saves().expItemCach.FilterAttributeFlg() >> (group - GROUPS.begin()) & 1) != 0;
}

}

Routine CharacterLvupScene::Load() {
    levelMax = Unit().parameter.level_max;
    FindItems();
    ShowList();
    ShowCharacter();
    co_return;
}

void CharacterLvupScene::FindItems() {
    const std::int32_t group = CharacterAttribute::GetCharacterAttributeGroup(Unit().Attribute());
    costs.clear();
    for (const item_charaexp_material& item : item_charaexp_material::data()) {
        const bool fits = item.fit_attribute_group_id != -1 && item.fit_attribute_group_id == group;
        costs.push_back({.id = item.item_id, .exp = fits ? item.fit_attribute_exp : item.baseline_exp, .fit = fits});
    }
}

/// What was chosen stays so, also while the filter hides it.
void CharacterLvupScene::ShowList(bool isPositionReset) {
    const std::int32_t key = Saves().expItemCach.SortType();
    std::vector<CostParam> shown = costs;
    std::erase_if(shown, [](const CostParam& cost) { return IsHidden(cost.id); });
    std::ranges::sort(shown, [key](const CostParam& a, const CostParam& b) {
        const auto order = [key](const CostParam& cost) {
            return std::pair(key == Owned ? -OwnedOf(cost) : -std::int64_t(cost.exp), cost.id);
        };
        return order(a) < order(b);
    });
    if (Saves().expItemCach.GetSortingType() == SortingType::Ascending)
        std::ranges::reverse(shown);
    SortLabel->UpdateLocalize(SortKeys().at(key == Owned ? Owned : Experience).nameId);
    const auto show = [this](CharacterLvupItemListNode& row, const CostParam& item) {
        const CostParam& cost = *std::ranges::find(costs, item.id, &CostParam::id);
        row.Setting(
            cost, OwnedOf(cost), [this](std::int32_t id, CountType type) { return UpdateSelectCount(id, type); },
            MayLeaveForItems()
                ? Bound(this, [this, id = cost.id] { AskForItems({{ItemCategory::EXP, id, 1}}, "WRL_1010"); })
                : Callback());
    };
    IconList->Show<CharacterLvupItemListNode>(std::move(shown), show, isPositionReset);
}

CharacterLvupScene::CostParam CharacterLvupScene::UpdateSelectCount(std::int32_t itemId, CountType type) {
    CostParam& cost = *std::ranges::find(costs, itemId, &CostParam::id);
    if (type == CountType::Remove)
        cost.count = std::max(cost.count - 1, 0);
    else if (cost.count < OwnedOf(cost) && Predict().level < levelMax)
        cost.count++;
    ShowCharacter();
    return cost;
}

/// As the server books it: nothing goes beyond the highest level of the class.
CharacterLvupScene::UnitInfo CharacterLvupScene::Predict() const {
    UnitInfo unit = Unit();
    std::int64_t exp = unit.exp;
    for (const CostParam& cost : costs)
        exp += std::int64_t(cost.count) * cost.exp;
    exp = std::min<std::int64_t>(exp, CharacterParameterGenerator::GetMaxLvExpMaster(unit.id)->exp_num);
    if (exp > unit.exp)
        unit.UpdateLevel(CharacterParameterGenerator::GetLevel(exp, unit.Reality()), exp);
    return unit;
}

void CharacterLvupScene::ShowCharacter() {
    const UnitInfo &now = Unit(), next = Predict();
    const auto progress = [this](const UnitInfo& unit) {
        return CharacterDetailFunction::GetLevelData(unit.id, unit.exp, levelMax);
    };
    const bool isHigher = next.level > now.level;
    Character.icon->Setting(now.id, true);
    Character.name->SetText(CharacterMasterProxy(now).card_name());
    Character.level->Setting(Localized("CMN_0705"), now.level, next.level);
    Character.power->Setting(Localized("CMN_0708"), CharacterMasterProxy(now).unit_parameter().total_power,
                             CharacterMasterProxy(next).unit_parameter().total_power);
    Character.lv_tag->SetActive(isHigher);
    Character.exp->SetText(progress(next).now + "/" + progress(next).next);
    Character.exp_past_gage->SetGageValue(isHigher && now.level < levelMax - 1 ? 0 : progress(now).ratio);
    Character.exp_new_gage->SetGageValue(progress(next).ratio);

    const bool isHighest = now.level >= levelMax;
    LvUpButton->GetGameObject().SetActive(!isHighest);
    BoostButton->GetGameObject().SetActive(isHighest);
    next.exp > now.exp ? LvUpButton->Active() : LvUpButton->Disable();
}

/// The new class raises the highest level. Then he goes on here.
void CharacterLvupScene::OnBoost() {
    SoulBoostBoardScene::Open(CharacterId(), MayLeaveForItems());
}

void CharacterLvupScene::OnSort() {
    const auto change = Bound(this, [this](int key, SortingType order) {
        Saves().expItemCach.UpdateSortType(key);
        Saves().expItemCach.UpdateSortingType(order);
        ShowList();
    });
    OpenDialog<SortPopup>([change](SortPopup& popup) {
        popup.Setting(Saves().expItemCach.SortType(), Saves().expItemCach.GetSortingType(), SortKeys(), change);
    });
}

void CharacterLvupScene::OnFilter() {
    const auto change = Bound(this, [this](const std::vector<std::uint8_t>& hidden) {
        Saves().expItemCach.UpdateAttributeFlg(hidden.at(0));
        ShowList();
    });
    const auto fill = [change](FilterPopup& popup) {
        popup.LoadFlag({Saves().expItemCach.FilterAttributeFlg()});
        popup.SetSaveFunc(change);
    };
    OpenDialog<FilterPopup>(fill, {}, "ExpItemFilterPopup");
}

Routine CharacterLvupScene::LvupProc() {
    using Zephyk::Api::IncreaseCharaexpResponse;
    const InputHold hold;
    const UnitInfo before = Unit();
    Zephyk::Api::IncreaseCharaexpRequest request;
    request.characterId = before.id;
    request.nonce = NewNonce();
    for (const CostParam& cost : costs)
        if (cost.count > 0)
            request.consumingCharaexpMaterials.push_back({cost.id, cost.count});
    AnswerOf<IncreaseCharaexpResponse> reply;
    co_yield ClientRequest::IncreaseCharaexp(std::move(request), reply.Hand());
    if (!reply)
        co_return; // the choice stays
    Zephyk::Api::ExperienceInfo gain = reply->experienceInfo;
    gain.experience = before.exp; // the server only has to tell what the books add
    Player().unit.UpdateUnitExp({gain});
    UpdateValues();
    FindItems();
    ShowList(false);
    ShowCharacter();
    co_yield TellMissions();
    if (Unit().level > before.level)
        co_yield Question::In<CharacterLvupDone>([before, after = Unit()](CharacterLvupDone& dialog) {
            dialog.Setting(CharacterMasterProxy(before), CharacterMasterProxy(after));
        });
}
