#include "scenes/friends/FriendListItem.hpp"

#include "requests/OnlineFunction.hpp"

void FriendListItem::ShowStanding(std::int32_t rank, std::int64_t lastAccess) {
    rankIcon->Setup(rank);
    rankValText->SetText(OnlineFunction::GetRankName(rank));
    loginValText->SetText(OnlineFunction::GetLoginInfo(lastAccess));
}

void FriendListItem::ShowButtons(bool isWaiting, const std::string& friendButtonId) {
    friendButton->GetGameObject().SetActive(!isWaiting);
    friendButtonText->UpdateLocalize(friendButtonId);
    for (const Ref<ButtonExpansion>& button : {noButton, yesButton})
        button->GetGameObject().SetActive(isWaiting);
}
