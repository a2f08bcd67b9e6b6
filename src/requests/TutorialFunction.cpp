#include "requests/TutorialFunction.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "engine/format/Format.hpp"
#include "engine/text/ParseNumber.hpp"
#include "protocol/messages/shop/GashaMessages.hpp"
#include "protocol/messages/story/StoryBattleMessages.hpp"
#include "requests/BeginStoryBattle.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/OnlineFunction.hpp"

#include <algorithm>

namespace {

using State = TutorialFunction::State;
using Values = std::map<std::string, std::string>;

constexpr int STATE_NUMBER = 1;
constexpr const char* RANK_EVENT_KEY = "tutorial_rankevent_id";

std::string KeyOf(int number) {
    return Format("tutorial_{0:D3}", {number});
}

std::string KeyOf(TutorialFunction::Flag flag) {
    return KeyOf(static_cast<int>(flag));
}

int NumberIn(const Values& values, const std::string& key, int otherwise) {
    return TryParseNumber<int>(values.at(key)).value_or(otherwise);
}

/// The server takes ten keys at a time.
Routine ReadProc(std::vector<std::string> keys, std::shared_ptr<Values> values) {
    constexpr std::size_t MOST = 10;
    for (std::size_t first = 0; first < keys.size(); first += MOST) {
        const std::size_t end = std::min(first + MOST, keys.size());
        co_yield OnlineFunction::GetValuesServer(
            {keys.begin() + std::ptrdiff_t(first), keys.begin() + std::ptrdiff_t(end)},
            Free([values](const Values& part) { values->insert(part.begin(), part.end()); }));
    }
}

/// A new player's only draw, which costs nothing, is behind him.
bool IsDrawn(const std::vector<Zephyk::Api::GashaInfo>& draws) {
    constexpr int FIRST_SERIES = 0;
    const auto first = std::ranges::find(draws, FIRST_SERIES, &Zephyk::Api::GashaInfo::gashaSeriesId);
    return first == draws.end() || first->currentDrawCount >= first->limitDrawCount;
}

/// Goes on to the next state when its step has been taken already.
Routine CatchUpProc() {
    const UserData& player = Player();
    const Saved::Story::ResumeBattleInfo& battle = Saves().storyData.GetResumeBattleInfo();
    bool isDone = false;
    const State state = Player().tutorialData.state;
    const bool isBattleAsked = state == State::FinishedEditParty && battle.exists && !battle.HasSession();
    if (isBattleAsked) // the reply was lost, but he may have paid
        co_yield BeginStoryBattle(battle.request, battle.isPlayDemo, battle.eventSpecialId);
    // Forgotten if the server has booked its result. A refusal keeps nobody from the game.
    const auto goOn = [](const Zephyk::Api::CheckBattleSessionResponse&) { return AfterRefusal::GoOn; };
    if (state == State::FinishedSelectBattle && battle.HasSession())
        co_yield ClientRequest::CheckBattleSession({.sessionInfo = battle.sessionInfo.Info()}, {}, Free(goOn));
    if (state == State::FinishedInputName) {
        AnswerOf<std::vector<Zephyk::Api::GashaInfo>> draws;
        co_yield ClientRequest::GetGashaInfo(draws.Hand());
        isDone = draws && IsDrawn(*draws);
    } else if (state == State::FinishedGasha)
        isDone = !player.party.partyInfo.empty() && player.party.partyInfo.front().characters[1].characterId != -1;
    else if (state == State::FinishedEditParty)
        isDone = battle.HasSession();
    else if (state == State::FinishedSelectBattle)
        isDone = !battle.exists;
    if (!isDone)
        co_return;
    Answer stored;
    TutorialFunction::SetState(static_cast<State>(static_cast<int>(state) + 1), stored.Hand());
    co_yield stored;
}

}

TutorialFunction::State TutorialFunction::GetState() {
    return Player().tutorialData.state;
}

bool TutorialFunction::GetFlag(Flag flag) {
    if (flag == Flag::RankEvent)
        return Player().tutorialData.rankEventId == Player().rankEventData.groupId;
    const auto found = Player().tutorialData.flags.find(KeyOf(flag));
    return found != Player().tutorialData.flags.end() && found->second;
}

void TutorialFunction::SetState(State state, Callback stored) {
    OnlineFunction::SetValueServer(KeyOf(STATE_NUMBER), std::to_string(static_cast<int>(state)), Free([state, stored] {
                                       Player().tutorialData.state = state;
                                       stored();
                                   }));
}

void TutorialFunction::SetFlag(Flag flag, Callback stored) {
    const std::int32_t event = Player().rankEventData.groupId;
    if (flag == Flag::RankEvent)
        OnlineFunction::SetValueServer(RANK_EVENT_KEY, std::to_string(event), Free([event, stored] {
                                           Player().tutorialData.rankEventId = event;
                                           stored();
                                       }));
    else
        OnlineFunction::SetValueServer(KeyOf(flag), "1", Free([flag, stored] {
                                           Player().tutorialData.flags[KeyOf(flag)] = true;
                                           stored();
                                       }));
}

Routine TutorialFunction::SyncStateAndFlags() {
    std::vector<std::string> keys;
    for (int number = STATE_NUMBER; number <= static_cast<int>(Flag::RankEvent); number++)
        keys.push_back(KeyOf(number));
    keys.emplace_back(RANK_EVENT_KEY);
    const auto values = std::make_shared<Values>();
    co_yield ReadProc(keys, values);

    Player().tutorialData.state = static_cast<State>(NumberIn(*values, KeyOf(STATE_NUMBER), 0));
    Player().tutorialData.rankEventId = NumberIn(*values, RANK_EVENT_KEY, -1);
    for (int number = STATE_NUMBER + 1; number <= static_cast<int>(Flag::RankEvent); number++)
        Player().tutorialData.flags[KeyOf(number)] = NumberIn(*values, KeyOf(number), 0) > 0;
    co_yield CatchUpProc();
}
