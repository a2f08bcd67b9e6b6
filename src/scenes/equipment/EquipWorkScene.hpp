#pragma once

#include "engine/core/AnswerOf.hpp"
#include "engine/core/Rows.hpp"
#include "scenes/equipment/EquipPerformance.hpp"
#include "scenes/equipment/EquipScene.hpp"
#include "scenes/equipment/NvEquipList.hpp"
#include "shell/icons/GeneralItemIcon.hpp"

/// Where materials and Buttons become equipment, or make it better. The player chooses from a list, and sees what that
/// brings and costs before he pays.
class EquipWorkScene : public EquipScene {
public:
    using EquipItem = EquipFunction::EquipItem;
    using MODE = EquipFunction::MODE;

    Ref<NvEquipList> List;
    Ref<TextExpansion> Empty; // until something is chosen
    Ref<CanvasGroup> Chosen;  // what is told of it
    Ref<GeneralEquipIcon> EquipIcon;
    Ref<TextExpansion> EquipName, MaxLabel;
    Ref<EquipPerformance> Performance;
    Ref<GeneralSmallSoulIcon> Cost;
    Ref<ButtonExpansion> ItemButton, PowerupButton, OtherButton;
    FIELDS_OF(EquipScene, List, Empty, Chosen, EquipIcon, EquipName, MaxLabel, Performance, Cost, ItemButton,
              PowerupButton, OtherButton)
    OPERATIONS(OnItem, OnPowerup, OnOther)

    using EquipScene::Setting;
    /// For what a friend wears, and back to where he changes clothes. Below 0 nothing is chosen yet.
    void Setting(const NvChangeSceneData& data, std::int64_t piece);
    Routine Load() override;
    /// Once he has what was missing, such as materials or room, what it is for is still chosen.
    Callback Again() const override;

    /// Where the materials come from.
    void OnItem();
    void OnPowerup() { Act(PowerupProc()); }
    /// From making to improving, or back.
    void OnOther();

protected:
    virtual MODE Mode() const = 0;
    /// An empty one while there is none.
    virtual EquipItem Item() const = 0;
    virtual const char* OtherTag() const = 0;
    /// Pays. Tells the piece that the player has then.
    virtual Routine RequestProc(EquipItem item, CallbackOf<std::int64_t> done) = 0;

private:
    std::vector<ItemParamData> Costs() const;
    void ShowChosen();
    Routine PowerupProc();

    Rows<GeneralSmallSoulIcon> costs;
};

/// Makes new equipment.
class EquipCreate : public EquipWorkScene {
public:
    static constexpr const char* TAG = "EquipCreate";
    FIELDS_OF(EquipWorkScene)

protected:
    MODE Mode() const override { return MODE::Create; }
    EquipItem Item() const override;
    const char* OtherTag() const override;
    Routine RequestProc(EquipItem item, CallbackOf<std::int64_t> done) override;
};

/// Gives equipment more abilities, up to three.
class EquipPowerup : public EquipWorkScene {
public:
    static constexpr const char* TAG = "EquipPowerup";
    FIELDS_OF(EquipWorkScene)

protected:
    MODE Mode() const override { return MODE::Powerup; }
    EquipItem Item() const override;
    const char* OtherTag() const override;
    Routine RequestProc(EquipItem item, CallbackOf<std::int64_t> done) override;
};
