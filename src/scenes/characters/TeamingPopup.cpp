#include "scenes/characters/TeamingPopup.hpp"

#include "shell/dialogs/Question.hpp"

Routine TeamingPopup::OpenTeamingPopup(CallbackOf<TeamingType> onSucceeded, bool tutorialFlg) {
    const auto selected = std::make_shared<TeamingType>(TeamingType::Power);
    const Question type = Question::In<TeamingPopup>([=](TeamingPopup& popup) {
        popup.selected = selected;
        popup.tutorialFlg = tutorialFlg;
    });
    co_yield type;
    if (type.IsYes())
        onSucceeded(*selected);
}

void TeamingPopup::BeforeLoad(Callback loadEvent) {
    for (std::size_t i = 0; i < ButtonArray.size(); i++)
        if (tutorialFlg && TeamingType(i) != TeamingType::Power)
            ButtonArray[i]->Disable(true);
        else
            ButtonArray[i]->AddOnClickEvent(Bound(this, [this, i] { Choose(TeamingType(i)); }));
    if (tutorialFlg)
        CancelButton->Disable(true);
    Choose(TeamingType::Power);
    DialogBase::BeforeLoad(std::move(loadEvent));
}

void TeamingPopup::Choose(TeamingType type) {
    *selected = type;
    for (std::size_t i = 0; i < ButtonArray.size(); i++)
        ButtonArray[i]->SetIsEnable(TeamingType(i) == type);
}
