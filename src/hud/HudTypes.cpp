#include "hud/HudTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "hud/ActionAnnounceViewManager.hpp"
#include "hud/ActionReadyView.hpp"
#include "hud/AnnounceViewManager.hpp"
#include "hud/BattleButtonExpansion.hpp"
#include "hud/BattleHUDButtonExpansion.hpp"
#include "hud/CaptionViewManager.hpp"
#include "hud/ChargeSkillQuickInfo.hpp"
#include "hud/ClearConditionsViewManager.hpp"
#include "hud/CommandButton.hpp"
#include "hud/CommunicationViewManager.hpp"
#include "hud/ConditionStatusViewManager.hpp"
#include "hud/CounterViewManager.hpp"
#include "hud/CutInManager.hpp"
#include "hud/GuideViewManager.hpp"
#include "hud/HitDamageViewManager.hpp"
#include "hud/HudController.hpp"
#include "hud/HudParameter.hpp"
#include "hud/HudPopup.hpp"
#include "hud/HudScripts.hpp"
#include "hud/JudgmentGameViewManager.hpp"
#include "hud/MainSkillViewManager.hpp"
#include "hud/PauseButtonViewManager.hpp"
#include "hud/SkillAnnounceManager.hpp"
#include "hud/SkillDescriptionViewManager.hpp"
#include "hud/SpareHudScripts.hpp"
#include "hud/SupportSkillViewManager.hpp"
#include "hud/TeamView.hpp"
#include "hud/TimerViewManager.hpp"
#include "hud/ToggleButtonViewManager.hpp"
#include "hud/TurnAnnounceViewManager.hpp"
#include "hud/TurnViewManager.hpp"

void AddHudTypes(TypeTable& types) {
    types.Add<ActionAnnounceViewManager, ActionReadyView, ActionReadyViewManager, AnnounceViewManager,
              BattleButtonExpansion, BattleHUDButtonExpansion, CharacterNameViewManager, ChargeSkillQuickInfo,
              ClearConditionsViewManager, CommandButton, CommunicationViewManager, ConditionStatusView,
              ConditionStatusViewManager, CounterView, CounterViewManager, CutInManager, CutInView, DodgeViewManager,
              ActionAnnounceView, GuideViewManager, HealthChangeValueManager, HitDamageView, HitDamageViewManager,
              HudControlTop, HudButton, HudController, HudParameter, HudPopup, JudgmentGameViewManager,
              MainSkillViewManager, SupportSkillViewManager, PauseButtonViewManager, ResistConditionContent,
              SkillAnnounce, SkillAnnounceManager, SkillButton, SkillDescriptionViewManager, TeamSlot, TeamView,
              TeamViewManager, TechniqueNameViewManager, TimerViewManager, ToggleButtonViewManager, TurnViewManager,
              TurnAnnounceViewManager, WaitingAnnounceView>();
    types.AddData<HideHud, ShowHudActionAnnounce, ShowHudCharacterName, ShowHudHitDamage, ShowHudKoFinish, ShowHudTeam,
                  ShowHudTechniqueName>();
}
