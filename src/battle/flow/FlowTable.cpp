#include "battle/flow/ActionPhases.hpp"
#include "battle/flow/ClosingPhases.hpp"
#include "battle/flow/CommandPhases.hpp"
#include "battle/flow/OpeningPhases.hpp"
#include "battle/flow/StandbyPhases.hpp"
#include "rules/battle/BattleSetting.hpp"

namespace {

template <class Flow>
std::shared_ptr<FlowBase> Make(auto... arguments) {
    return std::make_shared<Flow>(arguments...);
}

FlowTable NormalMode(const BattleSetting::Spec& spec) {
    using F = FlowManager;
    return {
        {F::Preload, Make<Flow_Preload>(F::Init)},
        {F::Init, Make<Flow_Init>(F::Start)},
        {F::Start, Make<Flow_Start>(F::Restore)},
        {F::Restore, Make<Flow_Restore>(F::Fadein)},
        {F::Fadein, Make<Flow_Fadein>(F::IntroDemo)},
        {F::IntroDemo, Make<Flow_IntroDemo>(F::IntroStory)},
        {F::IntroStory, Make<Flow_IntroStory>(F::Ready, spec.introDemoId)},
        {F::Ready, Make<Flow_Ready>(F::Fight)},
        {F::Fight, Make<Flow_Fight>(F::StandbyBegin)},
        {F::StandbyBegin, Make<Flow_StandbyBegin>()},
        {F::StandbyPhase, Make<Flow_StandbyPhase>()},
        {F::StandbyEnd, Make<Flow_StandbyEnd>()},
        {F::CommandBegin, Make<Flow_CommandBegin>()},
        {F::CommandPhase, Make<Flow_CommandPhase>()},
        {F::CommandEnd, Make<Flow_CommandEnd>()},
        {F::ActionsBegin, Make<Flow_ActionsBegin>()},
        {F::ActionsPhase, Make<Flow_ActionsPhase>()},
        {F::ActionsEnd, Make<Flow_ActionsEnd>()},
        {F::TurnEnd, Make<Flow_TrunEnd>()},
        {F::Finish, Make<Flow_Finish>(F::OutroStory)},
        {F::OutroStory, Make<Flow_StoryDemo>(F::Result, spec.outroDemoId)},
        {F::Result, Make<Flow_Result>(F::Terminate)},
        {F::Terminate, Make<Flow_Terminate>()},
        {F::Reset, Make<Flow_Reset>(F::Fight)},
    };
}

FlowTable PreviewMode() {
    enum { Preload = 100, Init, Start, Fadein, Preview, Terminate };
    return {
        {Preload, Make<Flow_Preload>(Init)},      {Init, Make<Flow_Init>(Start)},
        {Start, Make<Flow_Start>(Fadein)},        {Fadein, Make<Flow_Fadein>(Preview)},
        {Preview, Make<Flow_Preview>(Terminate)}, {Terminate, Make<Flow_Terminate>()},
    };
}

}

FlowTable MakeFlowTable(const BattleSetting& setting) {
    using enum BattleSetting::Mode;
    switch (setting.spec.mode) {
    case Story:
    case Online:
    case Test:
    case Tutorial:
        return NormalMode(setting.spec);
    case Preview:
        return PreviewMode();
    case AssetProfile:
        return {}; // it was only to be loaded
    }
    return {};
}
