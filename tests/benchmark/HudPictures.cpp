// Shows every part of the battle's interface over a running battle, in one language. Run it from the top folder:
//
//     hud-pictures <folder> [number of the language] [battle of the story]
//
// It prints what the interface costs a frame without drawing, and how many draw calls it takes.

#include "battle/BattleManager.hpp"
#include "battle/judgment/JudgmentGameManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/master/StoryGroup.hpp"
#include "devtools/BattleChecker.hpp"
#include "engine/drawing/Renderer.hpp"
#include "graphics/character/CharacterAssets.hpp"
#include "hud/ActionAnnounceViewManager.hpp"
#include "hud/AnnounceViewManager.hpp"
#include "hud/CaptionViewManager.hpp"
#include "hud/CommunicationViewManager.hpp"
#include "hud/ConditionStatusViewManager.hpp"
#include "hud/CounterViewManager.hpp"
#include "hud/CutInManager.hpp"
#include "hud/GuideViewManager.hpp"
#include "hud/HitDamageViewManager.hpp"
#include "hud/HudController.hpp"
#include "hud/JudgmentGameViewManager.hpp"
#include "hud/MainSkillViewManager.hpp"
#include "hud/SkillAnnounceManager.hpp"
#include "hud/SupportSkillViewManager.hpp"
#include "scenes/battle/StoryBattlePauseDialog.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/Finger.hpp"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>

namespace {

class HudPictures {
public:
    HudPictures(std::string folder, int language, std::int32_t battle) : folder(std::move(folder)), battle(battle) {
        std::filesystem::create_directories(this->folder);
        UseCharacterModels(game.GetApplication());
        game.Speak(Language(language));
    }

    void Show() {
        Begin();
        ShowChoice();
        ShowPopups();
        ShowMenu();
        ShowWaiting();
        ShowCaptions();
        Measure();
        ShowMiniGame();
        ShowEnd(BattleManager::Result::Lose, "defeat");
        game.RunUntil([] { return !BattleManager::IsExist(); });
        Begin();
        ShowEnd(BattleManager::Result::Win, "victory");
        for (const std::string& line : game.Log())
            std::printf("%s\n", line.c_str());
    }

private:
    static BattleManager& Battle() { return *BattleManager::Instance(); }

    void Write(const std::string& name) {
        Renderer& renderer = game.GetApplication().GetRenderer();
        renderer.WritePicture(folder + "/" + std::to_string(10 + number++) + " " + name + ".png");
    }
    void WaitFor(FlowRole role) {
        for (int frame = 0; frame < 3600 && (!BattleManager::IsExist() || Battle().currentFlowRole() != role); frame++)
            game.Run(1);
    }
    void WriteAfter(double seconds, const std::string& name) {
        game.RunSeconds(seconds);
        Write(name);
    }

    void Begin() {
        auto& checker = game.GoTo<BattleChecker>(BattleChecker::TAG);
        const auto fought = battle > 0 ? story_master::GetData(battle) : nullptr;
        const story_master& row = fought ? *fought : *story_master::data().begin();
        checker.OnClickStoryListItem(row.story_master_id, row.enemy_story_party_id);
        finger.Tap(checker.startBattleButton->GetGameObject());
        WaitFor(FlowRole::Fadein);
        while (Battle().currentFlowRole() < FlowRole::Ready)
            WriteAfter(0.5, "opening");
        WaitFor(FlowRole::Ready);
        WriteAfter(0.5, "how to win");
        WaitFor(FlowRole::Fight);
        WriteAfter(0.5, "fight");
        WaitFor(FlowRole::StandbyPhase);
        WriteAfter(0.8, "turn");
        WaitFor(FlowRole::CommandPhase);
        WriteAfter(0.5, "command");
    }

    void ShowChoice() {
        const MainSkillViewManager& skills = *MainSkillViewManager::Instance();
        finger.Hold(skills.chargeSkillDesc[0]->GetGameObject(), 1.5);
        Write("skill");
        game.PressBackKey();
        ConditionStatusViewManager::Instance()->OpenConditionStatusView(true);
        WriteAfter(0.5, "conditions");
        ConditionStatusViewManager::Instance()->OpenConditionStatusView(false);
        game.RunSeconds(0.5);
        for (const Ref<SkillButton>& skill : skills.chargeSkillDesc) // some still lack cosmos
            finger.Tap(skill->GetGameObject());
        WriteAfter(0.3, "chosen");
        WaitFor(FlowRole::ActionsPhase);
        for (int i = 0; i < 60 && Battle().currentFlowRole() == FlowRole::ActionsPhase; i++)
            WriteAfter(0.25, "action");
        WaitFor(FlowRole::CommandPhase);
        game.RunSeconds(0.5);
    }

    void ShowPopups() {
        Battle().enemyTeam->status->currentConditionFlag = ConditionFlag::AttackHit | ConditionFlag::Critical;
        HitDamageViewManager::Instance()->Setup(*Battle().enemyTeam, 123'456);
        HitDamageViewManager::Instance()->PlayAnimation(true);
        HealthChangeValueManager::Instance()->Play(true, -76, false);
        HealthChangeValueManager::Instance()->Play(false, 4'321, true);
        for (const bool isPlayer : {true, false})
            ActionAnnounceViewManager::Instance()->PlayAnimation(Battle().GetTeam(isPlayer),
                                                                 {CommandType::ChargeSkill, 1, 5});
        WriteAfter(0.3, "damage and action");
        game.RunSeconds(2);
        for (const bool isPlayer : {true, false})
            DodgeViewManager::Instance()->PlayAnimation(isPlayer);
        WriteAfter(0.3, "dodge");
        game.RunSeconds(2);
        for (const bool isPlayer : {true, false})
            CounterViewManager::Instance()->PlayAnimation(isPlayer, 7);
        WriteAfter(0.3, "counter");
        game.RunSeconds(2);
        for (int i = 0; i < 3; i++)
            SkillAnnounceManager::Instance()->PoolAnnounce({.effectName = "Strike attack up +" + std::to_string(i),
                                                            .iconType = 1,
                                                            .affectLocal = true,
                                                            .affectEnemy = true},
                                                           EffectResult::Affected, FlushTiming::Anytime);
        WriteAfter(0.9, "effects");
        CutInManager::Instance()->playerCutInView->characterIcon->sprite = "cut-ins/chr_0001_aki";
        CutInManager::Instance()->enemyCutInView->characterIcon->sprite = "cut-ins/chr_0010_juna";
        CutInManager::Instance()->playerCutInView->Show();
        CutInManager::Instance()->enemyCutInView->Show();
        WriteAfter(0.3, "cut-ins");
        game.RunSeconds(2);
        for (int type = 0; type < 9; type++) {
            AnnounceViewManager::Instance()->PlayAnimation(AnnounceViewManager::AnnounceType(type));
            WriteAfter(0.4, "word " + std::to_string(type));
        }
        AnnounceViewManager::Instance()->PlayAnimation(AnnounceViewManager::AnnounceType::KO);
        game.RunSeconds(2);
        WaitFor(FlowRole::CommandPhase);
        for (const auto& [text, target] : {std::pair("LES_100100", GuideTarget::Skills),
                                           {"LES_100105", GuideTarget::Damage},
                                           {"LES_100125", GuideTarget::Effects},
                                           {"LES_1100", GuideTarget::Nothing}}) {
            GuideViewManager& guide = *GuideViewManager::Instance();
            guide.StartCoroutine(guide.Tell(text, target));
            WriteAfter(0.5, "guide");
            finger.Press({540, 900});
            finger.Release();
            game.RunSeconds(0.5);
        }
    }

    void ShowMenu() {
        game.PressBackKey();
        auto& menu = TestGame::TopDialog<StoryBattlePauseDialog>();
        for (int page = 0; page < 3; page++) {
            finger.Tap(menu.TabButton->tabButtons.at(std::size_t(page))->GetGameObject());
            WriteAfter(0.3, "menu " + std::to_string(page));
        }
        finger.Tap(menu.buttons[0]->GetGameObject());
        WriteAfter(1, "give up");
        game.PressBackKey();
        game.PressBackKey();
    }

    void ShowWaiting() {
        WaitFor(FlowRole::CommandPhase);
        game.RunSeconds(0.5);
        Battle().battleSetting.spec.isNetwork = true;
        Battle().enemyTeam->status->variableTeamStatus.isSelectedCommand = false;
        game.Run(2);
        Write("waiting");
        Battle().battleSetting.spec.isNetwork = false;
        ConditionManager& conditions = *Battle().conditionManager;
        conditions.TryAttachToTeam({.attachConditionInfo = {{Btl::Condition::BlockChange}}, .baseDuration = 1}, 0, true,
                                   {});
        WriteAfter(0.5, "no change");
    }

    void ShowCaptions() {
        for (const std::size_t i : {0U, 1U, 2U}) {
            Battle().playerTeam->status->variableTeamStatus.decideCosmoType = CosmoType(i);
            ActionAnnounceViewManager::Instance()->PlayAnimation(*Battle().playerTeam,
                                                                 {CommandType::ChargeSkill, std::int32_t(i), 7});
            TechniqueNameViewManager::Instance()->PlayAnimationIn(Battle().playerTeam->activeChara());
            WriteAfter(0.4, "skill's name");
        }
        TechniqueNameViewManager::PlayAnimationOut();
        CharacterNameViewManager::Instance()->PlayAnimationIn(Battle().enemyTeam->activeChara());
        CommunicationViewManager::Instance()->SetEnabled(false);
        CommunicationViewManager::Instance()->playerTeam->SetActive(true);
        CommunicationViewManager::Instance()->enemyTeam->SetActive(true);
        WriteAfter(0.4, "character's name");
        CharacterNameViewManager::PlayAnimationOut();
        CommunicationViewManager::Instance()->playerTeam->SetActive(false);
        CommunicationViewManager::Instance()->enemyTeam->SetActive(false);
    }

    void ShowMiniGame() {
        HudController::Instance()->HideCommands();
        game.RunSeconds(0.5);
        Battle().judgmentGameManager->Activate();
        for (const char* name : {"gauge a", "gauge b", "gauge c", "gauge d"})
            WriteAfter(1, name);
        finger.Tap(JudgmentGameViewManager::Instance()->button->GetGameObject());
        game.RunUntil([] { return Battle().judgmentGameManager->GetDeclare(false).enable; });
        WriteAfter(0.5, "gauge's result");
    }

    void ShowEnd(BattleManager::Result result, const std::string& name) {
        Battle().battleResult = result;
        Battle().TransitionBattleFlowByRole(FlowRole::Finish);
        WaitFor(FlowRole::Result);
        for (int i = 0; i < 4; i++)
            WriteAfter(0.7, name);
    }

    double FrameTime() {
        std::vector<double> times;
        for (int frame = 0; frame < 300; frame++) {
            const auto start = std::chrono::steady_clock::now();
            game.GetApplication().Step(1e-6); // no time passes in the battle
            times.push_back(
                std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
        }
        std::ranges::nth_element(times, times.begin() + 150);
        return times[150];
    }
    void Measure() {
        Renderer& renderer = game.GetApplication().GetRenderer();
        GameObject& hud = HudController::Instance()->GetGameObject();
        const double with = FrameTime();
        renderer.Draw();
        const std::size_t calls = renderer.DrawCalls();
        hud.SetActive(false);
        game.Run(1);
        const double without = FrameTime();
        renderer.Draw();
        std::printf("the interface takes %.3f of %.3f ms, and %zu of %zu draw calls\n", with - without, with,
                    calls - renderer.DrawCalls(), calls);
        hud.SetActive(true);
        game.Run(1);
    }

    std::string folder;
    const std::int32_t battle;
    int number = 0;
    SmallGame game;
    Finger finger{game};
};

}

int main(int count, char** arguments) {
    if (count < 2)
        return 1;
    HudPictures(arguments[1], count > 2 ? std::atoi(arguments[2]) : 1, count > 3 ? std::atoi(arguments[3]) : 0).Show();
    return 0;
}
