#pragma once

#include "assets/holders/HolderBase.hpp"

struct BattleSetting;
class BattleCharacterData;
class StageData;

/// Holds what a battle is fought and shown with, from its loading to its end.
class BattleHolder : public HolderBase {
public:
    FIELDS()

    /// A new player's first battle comes from the app itself: nothing has been downloaded yet.
    static bool IsOfApp(const BattleSetting& setting);
    /// All that this battle needs.
    Routine LoadProc(BattleSetting setting);
    /// The pictures of conditions alone, which the battle's interface takes as soon as it is made.
    Routine LoadConditionIconsProc();
    /// Otherwise all at once. The game's settings say so, unless a developer has chosen.
    bool IsIndividualLoading() const;
    std::optional<bool> chosenIndividualLoading;
    /// Of what the last battle needs, 0 to 1.
    float LoadedShare() const { return loadedShare; }
    void AddAssetBattleCharacter(std::int32_t id, Callback onFinish);
    void AddStageAsset(const std::string& assetName, Callback onFinish);
    /// For whoever shows a stage outside of battles.
    void DisposeStageAsset(const std::string& assetName);

    // Absent when they aren't held
    std::shared_ptr<const BattleCharacterData> GetBattleCharacter(std::int32_t id) const;
    std::shared_ptr<const StageData> GetStageAsset(const std::string& assetName) const;

private:
    enum class AssetTags { BattleCharaData, Stage };

    Routine LoadOfAppProc(BattleSetting setting);

    float loadedShare = 0;
};
