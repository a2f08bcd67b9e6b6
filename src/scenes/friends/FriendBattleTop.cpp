#include "scenes/friends/FriendBattleTop.hpp"

#include "engine/text/Ascii.hpp"
#include "scenes/friends/FriendBattleLobby.hpp"
#include "shell/framework/OpenScenes.hpp"

using From = FriendBattleLobby::From;
using FriendBattleType = BattleSetting::FriendBattleType;

Routine FriendBattleTop::Load() {
    OnInput();
    co_return;
}

/// Tokens have no small letters, whatever the player types.
void FriendBattleTop::OnInput() {
    inputField->SetText(ToUpper(inputField->GetText()));
    IsWhole() ? inButton->Active() : inButton->Disable(true);
}

void FriendBattleTop::OnClickIn() {
    if (IsWhole())
        TapTo<FriendBattleLobby>([token = inputField->GetText()](FriendBattleLobby& lobby) {
            lobby.Setup(From::LobbyTopInput, FriendBattleLobby::Mode::Default, FriendBattleType::Client, token);
        });
}

void FriendBattleTop::OnClickMake() {
    TapTo<FriendBattleLobby>([](FriendBattleLobby& lobby) {
        lobby.Setup(From::Default, FriendBattleLobby::Mode::Default, FriendBattleType::Host, "");
    });
}
