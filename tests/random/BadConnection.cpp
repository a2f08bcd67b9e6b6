#include "random/BadConnection.hpp"

#include "engine/core/Pending.hpp"
#include "protocol/login/LoginMessages.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "support/engine/Finger.hpp"

void BadConnection::Disturb(std::uint16_t command) {
    if (Below(6) == 0)
        game.world.servers.login.SetOrder(Zephyk::Login::Api::RequestLoginRequest::CmdId, Trouble());
    else if (Below(6) == 0)
        game.world.servers.agent.SetOrder(Zephyk::Api::HelloRequest::CmdId, Trouble());
    else
        game.world.servers.agent.SetOrder(*disturbed.insert(command).first, Trouble());
}

void BadConnection::Mend() {
    game.world.servers.login.SetOrder(Zephyk::Login::Api::RequestLoginRequest::CmdId, {});
    for (const std::uint16_t command : disturbed)
        game.world.servers.agent.SetOrder(command, {});
}

StandIn::Order BadConnection::Trouble() {
    using Reply = StandIn::Order::Reply;
    switch (Below(8)) {
    case 0:
        return {.status = 1004};
    case 1:
    case 2:
        return {.delay = std::chrono::milliseconds(1 + Below(3))};
    case 3:
        return {.delay = std::chrono::milliseconds(Below(2)), .drop = true};
    case 4:
        return {.reply = Reply::None, .drop = true};
    case 5:
        return {.reply = Reply::None, .times = 1 + Below(7)};
    case 6:
        return {.reply = Reply::Half, .drop = true};
    default:
        return {.reply = Below(2) == 0 ? Reply::Damaged : Reply::Nonsense};
    }
}

/// While the server owes a reply, time flies.
void BadConnection::Step() {
    const bool isMute = !Pending::WaitForAll(std::chrono::milliseconds(5));
    game.GetApplication().Step(isMute ? 1 : 1.0 / 60);
    if (SceneRoot::Instance()->IsOpenErrorDialog())
        AnswerDialog();
}

void BadConnection::AnswerDialog() {
    auto* const dialog = dynamic_cast<CommonDialog*>(PiledScene().Get());
    if (!dialog || !dialog->MayClose())
        return;
    const bool isRetry = dialog->buttonRight->GetGameObject().ActiveInHierarchy() && Below(4) != 0;
    const GameObject& title = dialog->buttonCenter->GetGameObject().ActiveInHierarchy()
                                  ? dialog->buttonCenter->GetGameObject()
                                  : dialog->buttonLeft->GetGameObject();
    Finger(game).Tap(isRetry ? dialog->buttonRight->GetGameObject() : title);
    hasGivenUp = hasGivenUp || !isRetry;
}
