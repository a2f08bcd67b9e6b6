// Battles under quick fingers: they tap and hold anything, open the menu, give up, and leave the app in the middle.
// Each battle comes to an end, and leads back to where it began:
//
//     random-fights <first seed> <count>

#include "battle/BattleManager.hpp"
#include "data/master/FindRow.hpp"
#include "devtools/BattleChecker.hpp"
#include "devtools/DeveloperState.hpp"
#include "engine/core/Pending.hpp"
#include "engine/device/Device.hpp"
#include "hud/BattleButtonExpansion.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIRay.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/Finger.hpp"
#include "support/engine/TemporaryFolder.hpp"

#include <cstdio>
#include <cstdlib>
#include <random>

namespace {

class RandomFights {
public:
    explicit RandomFights(int seed) : random(static_cast<unsigned>(seed)) {
        game.GetApplication().GetDevice().dataFolder = folder.Path();
    }

    /// What is wrong; empty when nothing is.
    std::string Fight() {
        ChooseSides();
        finger.Tap(Checker()->startBattleButton->GetGameObject());
        game.RunSeconds(1);
        if (PiledScene())
            game.PressBackKey(); // an event asks whether an item is to be used
        if (!game.RunUntil([] { return BattleManager::IsExist() && BattleManager::Instance()->isBattleStart; }))
            return "it doesn't begin";
        // As the last one ended.
        BattleManager::Instance()->isAutoPlay = BattleManager::Instance()->isFastForward = false;
        for (int step = 0; step < MOST_STEPS && !Checker(); step++)
            Play();
        finger.Release();
        if (!ComeToItsEnd())
            return "it doesn't end, in " + CurrentSceneTag();
        if (GeneralRoot::Instance()->GetUIRay()->IsBlocking())
            return "the screen takes no touches";
        return game.Log().empty() ? "" : game.Log().front();
    }

private:
    static constexpr int MOST_STEPS = 60;

    int Below(int limit) { return static_cast<int>(random() % static_cast<unsigned>(limit)); }

    /// Nothing while there is a battle.
    static BattleChecker* Checker() {
        const Ref<SceneBase> scene = ActiveScene();
        return scene && scene->IsSceneEnable() ? dynamic_cast<BattleChecker*>(scene.Get()) : nullptr;
    }

    /// Any six characters for each, or those of a story.
    void ChooseSides() {
        std::vector<BattleCheck::DebugCharacter> characters = BattleCheck::DebugCharacter::All();
        BattleCheck::CheckedBattle battle;
        for (BattleCheck::CheckedTeam* const team : {&battle.playerTeam, &battle.enemyTeam}) {
            std::ranges::shuffle(characters, random);
            team->Take(characters);
        }
        DeveloperState::Instance().Store(BattleCheck::CheckedBattle::KEY, battle);
        auto& checker = game.GoTo<BattleChecker>(BattleChecker::TAG);
        const BattleChecker::StoryRow& row = checker.StoryRowAt(Below(checker.storyList->iconMax));
        const auto story = FindRow(&story_master::enemy_story_party_id, row.partyId);
        if (story && Below(3) == 0)
            checker.OnClickStoryListItem(story->story_master_id, row.partyId);
    }

    void Play() {
        const std::vector<BattleButtonExpansion*> buttons = game.GetApplication().FindAll<BattleButtonExpansion>();
        const int choice = Below(15);
        if (choice > 11) {
            game.PressBackKey(0);
        } else if (choice == 1) {
            game.GetApplication().Pause(true);
            game.GetApplication().Pause(false);
        } else {
            finger.Press(buttons.empty() || choice < 5
                             ? Vector2{float(Below(1080)), float(Below(1920))}
                             : Finger::CenterOf(buttons[random() % buttons.size()]->GetGameObject()));
            game.Run(1 + (choice == 11 ? 60 : Below(5)));
            finger.Release();
        }
        game.Run(Below(2) == 0 ? Below(10) : Below(60)); // often while what he did is still under way
    }

    /// As somebody would play who only wants to get out of it: he closes what lies over the battle, and lets the
    /// computer choose.
    bool ComeToItsEnd() {
        constexpr int MOST_SECONDS = 900;
        for (int second = 0; second < MOST_SECONDS && !Checker(); second++) {
            Pending::WaitForAll(std::chrono::seconds(1)); // files take real time
            if (PiledScene())
                game.PressBackKey();
            else if (BattleManager::IsExist())
                BattleManager::Instance()->isAutoPlay = BattleManager::Instance()->isFastForward = true;
            finger.Press({540, 1100}); // a guide waits for it
            game.RunSeconds(0.1);
            finger.Release();
            game.RunSeconds(0.9);
        }
        game.RunSeconds(1);
        return Checker() && !BattleManager::IsExist();
    }

    std::mt19937 random;
    TemporaryFolder folder;
    SmallGame game;
    Finger finger{game};
};

}

int main(int argc, char** argv) {
    const int first = argc > 1 ? std::atoi(argv[1]) : 0, count = argc > 2 ? std::atoi(argv[2]) : 1;
    constexpr int FIGHTS = 2; // one after the other, in the same game
    for (int seed = first; seed < first + count; seed++) {
        RandomFights fights(seed);
        for (int fight = 0; fight < FIGHTS; fight++)
            if (const std::string fault = fights.Fight(); !fault.empty()) {
                std::printf("seed %d, fight %d: %s\n", seed, fight, fault.c_str());
                return 1;
            }
    }
    std::printf("%d battles ended in order\n", count * FIGHTS);
}
