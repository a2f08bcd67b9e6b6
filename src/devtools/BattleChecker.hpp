#pragma once

#include "battle/hud/HudController.hpp"
#include "graphics/stage/BattlePicture.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

class BattleManager;
struct TeamInfo;

/// Any two teams fight, again and again: the quickest way to see a battle. A tap on a face puts the next character in
/// its place.
class BattleChecker : public SceneBase {
public:
    static constexpr const char* TAG = "BattleCheck";
    using Team = std::array<Ref<ButtonExpansion>, 3>;

    Ref<GameObject> choice; // all that is there between two battles
    Team playerTeam, enemyTeam;
    Ref<ButtonExpansion> startBattleButton;
    Template<BattleManager> battleTemplate{"Battle"};
    Template<BattlePicture> pictureTemplate{"BattlePicture"};
    Template<HudController> hudTemplate{"BattleHud"};
    std::int32_t level = 20;
    FIELDS_OF(SceneBase, choice, playerTeam, enemyTeam, startBattleButton, battleTemplate, pictureTemplate, hudTemplate,
              level)
    OPERATIONS(OnMember, BattleStart)

    void SetUpScene() override;

    /// The player's are 0 to 2, the enemy's 3 to 5.
    void OnMember(int member);
    void BattleStart();

private:
    void ShowMember(std::size_t member) const;
    TeamInfo MakeTeam(std::size_t firstMember) const;
    Routine BeginProc(Ref<BattleManager> started);
    Routine EndProc();

    std::vector<std::int32_t> characters; // whom the tables know
    std::array<std::size_t, 6> members{0, 1, 2, 3, 4, 5};
    Ref<BattleManager> battle;
    Ref<BattlePicture> picture;
    Ref<HudController> hud;
};

void AddDeveloperTypes(TypeTable& types);
