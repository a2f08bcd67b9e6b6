#include "scenes/online/OnlineBattleHistoryInfo.hpp"

#include "data/Nonce.hpp"
#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/FriendFunction.hpp"
#include "requests/OnlineFunction.hpp"
#include "rules/equipment/BoostFunction.hpp"
#include "rules/story/NvTmpData.hpp"
#include "scenes/battle/ResultWord.hpp"
#include "scenes/online/AlertInputDialog.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/WayBack.hpp"

using namespace Zephyk::Api;

void HistoryMember::Setup(const CharacterInfoMinimum& member) {
    constexpr std::int16_t FIGHTERS = 3;
    icon->Setting(member.characterId, member.charaRank,
                  BoostFunction::GetBoostRank(member.characterId, member.charaLevel), false, false);
    icon->ViewLevel(member.charaLevel, false);
    const bool isChosen = 0 < member.charaSelect && member.charaSelect <= FIGHTERS;
    order->SetActive(isChosen);
    orderText->SetText(isChosen ? std::to_string(member.charaSelect) : "");
}

Routine OnlineBattleHistoryInfo::Load() {
    SetBack(Free(&WayBack::GoBack));
    const bool isRated = history.battleType == std::int16_t(OnlineBattleType::Rating);
    ShowResultWord(*resultImage, BattleResultForZephykApi(history.battleResult), isRated);
    rpText->SetText(isRated ? OnlineFunction::GetRpChange(history.rpDelta) : "");
    typeText->SetText(Localized(isRated ? "ONL_0006" : "FRB_0030"));
    dateText->SetText(TimeFunction::GetString(history.battleStartDate));
    battleIdText->SetText(history.sharedBattleId.Text());
    enemySubjectText->SetText(Localized("BHT_0101", {history.enemyPlayerName.Text()}));

    const auto show = [](Rows<HistoryMember>& rows, const Ref<HistoryMember>& original,
                         std::vector<CharacterInfoMinimum> team) {
        std::erase_if(team, [](const CharacterInfoMinimum& member) { return member.characterId < 0; });
        rows.Show(original, team, [](HistoryMember& row, const CharacterInfoMinimum& member) {
            Guard("a fighter of the history", [&] { row.Setup(member); }); // the tables may know him no more
        });
    };
    show(ownTeam, ownMember, history.myCharacterList);
    show(enemyTeam, enemyMember, history.enemyCharacterList);
    ShowFriend();
    history.alerted == 0 ? alertButton->Active() : alertButton->Disable(true);
    co_return;
}

void OnlineBattleHistoryInfo::ShowFriend() {
    const bool isFriend = Player().friends.IsFriend(history.enemyUserId);
    friendButtonText->UpdateLocalize(isFriend ? "CMN_0126" : "CMN_0131");
}

void OnlineBattleHistoryInfo::OnClickFriend() {
    const auto hide = Bound(this, [this](bool isOver) {
        if (isOver)
            friendButton->GetGameObject().SetActive(false);
    });
    const auto showSent = Bound(this, [this](bool isSent) {
        if (!isSent)
            return;
        friendButtonText->UpdateLocalize("FRI_0008");
        friendButton->Disable(true);
    });
    const FriendFunction::Person opponent{history.enemyUserId, history.enemyPlayerName.Text()};
    if (history.enemyUserId < 0)
        Act(UnknownProc());
    else if (Player().friends.IsFriend(history.enemyUserId))
        Act(FriendFunction::DissolveFriend(opponent, hide));
    else
        Act(FriendFunction::RequestFriend(opponent, showSent));
}

/// The computer makes no friends.
Routine OnlineBattleHistoryInfo::UnknownProc() {
    co_yield Question::Notice(Localized("FRI_0303"));
    friendButton->GetGameObject().SetActive(false);
}

/// The report is written, read again and sent. Whoever doesn't like it goes on writing.
Routine OnlineBattleHistoryInfo::AlertProc() {
    const std::string name = history.enemyPlayerName.Text();
    const Question sure = Question::In([name](CommonDialog& dialog) {
        dialog.SetWarining();
        dialog.SetPlainText();
        dialog.SettingDirect("", Localized("BHT_0200", {name}));
        dialog.SetupLeftButton(Localized("CMN_0104"));
        dialog.SetupRightButton(Localized("CMN_0103"));
    });
    co_yield sure;
    if (!sure.IsYes())
        co_return;
    using Mode = AlertInputDialog::Mode;
    const auto ask = [](Mode mode, const std::string& enemy) {
        return Question::In<AlertInputDialog>([mode, enemy](AlertInputDialog& dialog) { dialog.Setup(mode, enemy); });
    };
    for (bool isReady = false; !isReady;) {
        const Question written = ask(Mode::Input, name);
        co_yield written;
        if (!written.IsYes())
            co_return;
        const Question read = ask(Mode::Confirm, name);
        co_yield read;
        isReady = read.IsYes();
    }
    if (history.enemyUserId >= 0) {
        const NvTmpData::Report report = NvTmpData::Instance()->reportData;
        const InputHold hold;
        AnswerOf<AlertUserResponse> sent;
        co_yield ClientRequest::AlertUser({.userOnlineBattleId = history.userOnlineBattleId,
                                           .alertCategory = std::int16_t(report.category),
                                           .alertComment = report.comment,
                                           .nonce = NewNonce()},
                                          sent.Hand());
        if (!sent)
            co_return; // the player has been told why
    }
    co_yield Question::Notice(Localized("BHT_0208"));
    alertButton->Disable(true);
}
