#pragma once

#include "engine/ui/Image.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/TextExpansion.hpp"

class TeamManager;

/// A battle as cards, with a button for each command: what players see of it until it has panels of its own.
class BattleCards : public Component {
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
    Ref<TextExpansion> turn, result;          // the result is on a ribbon that comes at the end
    FIELDS(player, enemy, commands, skills, turn, result)
    OPERATIONS(OnSkill, OnCharge, OnChange)

    void Update() override;

    void OnSkill(int type);
    void OnCharge();
    void OnChange();

private:
    void Show(const Card& card, const TeamManager& team) const;
    void ShowResult(const std::string& textId);
};
