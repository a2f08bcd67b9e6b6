#pragma once

#include "engine/ui/Image.hpp"
#include "scenes/tour/TourPage.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

class BattleManager;
class TeamManager;

/// A battle of cards: what there is of it until it has a picture of its own.
class TourBattle : public TourPage {
public:
    /// Who is on the field for a side, and who waits.
    struct Card {
        std::vector<Ref<GameObject>> waiting;
        Ref<GameObject> portrait;
        Ref<TextExpansion> name, health;
        Ref<Image> bar;
        FIELDS(waiting, portrait, name, health, bar)
    };

    Card player, enemy;
    std::vector<Ref<ButtonExpansion>> commands;
    std::array<Ref<TextExpansion>, 3> skills; // they tell how many cosmos there are
    Ref<TextExpansion> result;                // on a ribbon that comes at the end
    FIELDS_OF(TourPage, player, enemy, commands, skills, result)
    OPERATIONS_OF(TourPage, OnSkill, OnCharge, OnChange)

    void SetUpScene() override;
    void Update() override;

    void OnSkill(int type);
    void OnCharge();
    void OnChange();

private:
    static Routine BeginProc(Ref<BattleManager> battle);
    void Show(const Card& card, const TeamManager& team) const;
    void ShowResult(const std::string& textId);

    Ref<BattleManager> battle;
};
