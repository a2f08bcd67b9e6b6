#include "requests/TutorialFunction.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "engine/format/Format.hpp"
#include "engine/format/ParseNumber.hpp"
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

Mirror::Tutorial& Progress() {
    return UserDataRoot::Instance()->userData->tutorialData;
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
    const UserData& player = *UserDataRoot::Instance()->userData;
    const Saved::Story::ResumeBattleInfo& battle =
        UserDataRoot::Instance()->localSaveData->storyData.GetResumeBattleInfo();
    bool isDone = false;
    const State state = Progress().state;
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
    return Progress().state;
}

bool TutorialFunction::GetFlag(Flag flag) {
    if (flag == Flag::RankEvent)
        return Progress().rankEventId == UserDataRoot::Instance()->userData->rankEventData.groupId;
    const auto found = Progress().flags.find(KeyOf(flag));
    return found != Progress().flags.end() && found->second;
}

void TutorialFunction::SetState(State state, Callback stored) {
    OnlineFunction::SetValueServer(KeyOf(STATE_NUMBER), std::to_string(static_cast<int>(state)), Free([state, stored] {
                                       Progress().state = state;
                                       stored();
                                   }));
}

void TutorialFunction::SetFlag(Flag flag, Callback stored) {
    const std::int32_t event = UserDataRoot::Instance()->userData->rankEventData.groupId;
    if (flag == Flag::RankEvent)
        OnlineFunction::SetValueServer(RANK_EVENT_KEY, std::to_string(event), Free([event, stored] {
                                           Progress().rankEventId = event;
                                           stored();
                                       }));
    else
        OnlineFunction::SetValueServer(KeyOf(flag), "1", Free([flag, stored] {
                                           Progress().flags[KeyOf(flag)] = true;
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

    Progress().state = static_cast<State>(NumberIn(*values, KeyOf(STATE_NUMBER), 0));
    Progress().rankEventId = NumberIn(*values, RANK_EVENT_KEY, -1);
    for (int number = STATE_NUMBER + 1; number <= static_cast<int>(Flag::RankEvent); number++)
        Progress().flags[KeyOf(number)] = NumberIn(*values, KeyOf(number), 0) > 0;
    co_yield CatchUpProc();
}
