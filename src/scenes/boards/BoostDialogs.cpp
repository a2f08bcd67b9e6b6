#include "scenes/boards/BoostDialogs.hpp"

#include "rules/equipment/BoostFunction.hpp"
#include "rules/story/NvTmpData.hpp"
#include "shell/chrome/GeneralRoot.hpp"

void SoulBoostPanelInfoDetailDialog::Setting(const UnitInfo& before, const UnitInfo& after) {
    using Parameter = SCharacterParameter;
    static constexpr std::array VALUES{&Parameter::health,   &Parameter::strike_atk,
                                       &Parameter::shot_atk, &Parameter::strike_def,
                                       &Parameter::shot_def, &Parameter::dodge}; // by ParamType
    const Parameter old = CharacterMasterProxy(before).unit_parameter();
    const Parameter now = CharacterMasterProxy(after).unit_parameter();
    std::vector<std::function<void(ChangeRow&)>> changes;
    if (before.boost.size() != after.boost.size()) {
        changes.emplace_back([&](ChangeRow& row) {
            row.Setting(BoostFunction::GetParamName(BoostFunction::Classup),
                        BoostFunction::GetClassName(std::int32_t(before.boost.size())),
                        BoostFunction::GetClassName(std::int32_t(after.boost.size())));
        });
        changes.emplace_back([&](ChangeRow& row) {
            row.Setting(BoostFunction::GetClassupParamName(BoostFunction::LevelMax), old.level_max, now.level_max);
        });
    }
    for (std::size_t i = 0; i < VALUES.size(); i++)
        if (old.*VALUES[i] != now.*VALUES[i])
            changes.emplace_back([&, i](ChangeRow& row) {
                row.Setting(BoostFunction::GetParamName(std::int32_t(i)), old.*VALUES[i], now.*VALUES[i]);
            });
    rows.Show(UpStatus, changes, [](ChangeRow& row, const auto& show) { show(row); });
}

void BoostConfirmationDialog::Setting() {
    const NvBoostTempData& boosted = *NvBoostTempData::Instance();
    Setting(std::ranges::count(boosted.SelectPanelIdList, 0) > 0 ? "BST_0027" : "BST_0026", "");
    Setting(boosted.CurrentUnit(), boosted.With(boosted.SelectPanelIdList));
    costs.Show(Cost, NvTmpData::Instance()->boostData.Items(),
               [](GeneralSmallSoulIcon& icon, const ItemParamData& item) { icon.Setting(item); });
}

void BoostConfirmationDialog::OnBoost() {
    GeneralRoot::Instance()->PlaySe(SystemSound::sys_soulboost_soulboostbutton);
    Agree();
}

void BoostDoneDialog::Setting(const UnitInfo& before, const UnitInfo& after, Color kiteColor) {
    const bool isNewClass = after.boost.size() > before.boost.size();
    Setting(before, after);
    Setting(isNewClass ? "BST_0013" : "BST_0012", isNewClass ? "BST_0014" : "");
    dialogText->GetGameObject().SetActive(isNewClass);
    Kite->GetGameObject().SetActive(isNewClass);
    Kite->color = kiteColor;
    SetPlayWindowOpenSe(false);
}

void BoostDoneDialog::DoneStart() {
    SoulBoostPanelInfoDetailDialog::DoneStart();
    GeneralRoot::Instance()->PlaySe(SystemSound::sys_panel_unlock);
}
