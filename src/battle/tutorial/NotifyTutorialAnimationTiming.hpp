#pragma once

#include "battle/BattleManager.hpp"
#include "engine/animation/StateBehaviour.hpp"

/// Tells the battle when the animator enters and leaves a state, so that the tutorial can explain what is shown then.
class NotifyTutorialAnimationTiming : public StateBehaviour {
public:
    using Message = BattleManager::TutorialMessage;

    Message messageOnEnter = Message::NOTHING, messageOnExit = Message::NOTHING;
    FIELDS(messageOnEnter, messageOnExit)

    void OnStateEnter(Animator&, const AnimatorStateInfo&, int) override { Tell(messageOnEnter); }
    void OnStateExit(Animator&, const AnimatorStateInfo&, int) override { Tell(messageOnExit); }

private:
    static void Tell(Message message) {
        if (const Ref<BattleManager> battle = BattleManager::Instance())
            battle->ReceiveTutorialMessage(message);
    }
};
