#pragma once

#include "battle/hud/HudController.hpp"
#include "graphics/stage/BattlePicture.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

class BattleManager;
struct BattleSetting;
struct TeamInfo;

/// What was chosen last, for the whole run.
struct BattleCheckerChoice {
    std::array<std::size_t, 6> members{0, 1, 2, 3, 4, 5}; // places in the list of characters
    int story = 0, background = 0;
};

/// Any two teams fight, again and again: the quickest way to see a battle. A tap on a face puts the next character in
/// its place. Instead of the enemies a battle of the story can be chosen, with its rules; a lesson brings both sides.
class BattleChecker : public SceneBase {
public:
    static constexpr const char* TAG = "BattleCheck";
    using Team = std::array<Ref<ButtonExpansion>, 3>;

    Ref<GameObject> choice; // all that is there between two battles
    Team playerTeam, enemyTeam;
    Ref<Dropdown> storySelect, backgroundSelect; // the first story is none; else it has its own stage
    Ref<ButtonExpansion> startBattleButton;
    Template<BattleManager> battleTemplate{"Battle"};
    Template<BattlePicture> pictureTemplate{"BattlePicture"};
    Template<HudController> hudTemplate{"BattleHud"};
    std::int32_t level = 20;
    FIELDS_OF(SceneBase, choice, playerTeam, enemyTeam, storySelect, backgroundSelect, startBattleButton,
              battleTemplate, pictureTemplate, hudTemplate, level)
    OPERATIONS(OnMember, BattleStart)

    void SetUpScene() override;

    /// The player's are 0 to 2, the enemy's 3 to 5.
    void OnMember(int member);
    void BattleStart();

private:
    void ShowMember(std::size_t member) const;
    TeamInfo MakeTeam(std::size_t firstMember) const;
    BattleSetting MakeSetting();
    Routine BeginProc();
    Routine EndProc();

    std::vector<std::int32_t> characters;           // whom the tables know
    std::vector<std::int32_t> stories, backgrounds; // by option
    static inline BattleCheckerChoice chosen;
    Ref<BattleManager> battle;
    Ref<BattlePicture> picture;
    Ref<HudController> hud;
};

void AddDeveloperTypes(TypeTable& types);
