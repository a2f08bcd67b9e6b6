#pragma once

#include "scenes/tour/TourPage.hpp"
#include "shell/dialogs/DialogParts.hpp"
#include "shell/dialogs/SortPopup.hpp"

/// Asks for a name.
class TourNameDialog : public DialogOK {
public:
    static constexpr const char* TAG = "TourNameDialog";

    Ref<DialogInputField> name;
    Ref<DialogButton> random; // fills the field in
    FIELDS_OF(DialogOK, name, random)
};

/// Opens every dialog there is.
class TourDialogs : public TourPage {
public:
    Ref<ScrollRect> list;
    std::vector<Ref<ButtonExpansion>> openers;
    FIELDS_OF(TourPage, list, openers)
    OPERATIONS_OF(TourPage, OnNotice, OnQuestion, OnWarning, OnOverMenu, OnError, OnText, OnLongText, OnReward,
                  OnBanner, OnBroken, OnName, OnPlayerName, OnInput, OnSort, OnChoice, OnMessage, OnSpend, OnTicket,
                  OnChallenge, OnRank, OnLoginBonus, OnMedals, OnReplaced, OnPage, OnData)

    void OnNotice();
    void OnQuestion();
    void OnWarning();
    void OnOverMenu();
    void OnError();
    void OnText();
    void OnLongText();
    void OnReward();
    void OnBanner();
    void OnBroken();
    void OnName();
    void OnPlayerName();
    void OnInput();
    void OnSort();
    void OnChoice();
    void OnMessage();
    void OnSpend();
    void OnTicket();
    void OnChallenge();
    void OnRank();
    void OnLoginBonus();
    void OnMedals();
    void OnReplaced();
    void OnPage();
    void OnData();

private:
    int sortId = 705;
    SortingType sortingType = SortingType::Ascending;

    Callback Answered(const std::string& textId);
};
