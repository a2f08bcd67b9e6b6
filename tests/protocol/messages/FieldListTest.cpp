/*
 * Checks that message types name all their fields in the list that goes with them, so that a field
 * added to a struct but not to its list makes a test fail. The tests pass whole message lists to
 * ExpectListed, which takes them apart and checks one type after the other. A message is covered
 * only through a list named here.
 */
#include "support/engine/ExpectAllFieldsListed.hpp"

#include "protocol/login/LoginMessages.hpp"
#include "protocol/messages/account/AccountMessages.hpp"
#include "protocol/messages/account/ConventionMessages.hpp"
#include "protocol/messages/account/LoginBonusMessages.hpp"
#include "protocol/messages/account/PossessionMessages.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "protocol/messages/growth/CharacterMessages.hpp"
#include "protocol/messages/growth/DispatchMessages.hpp"
#include "protocol/messages/growth/EquipmentMessages.hpp"
#include "protocol/messages/growth/MissionMessages.hpp"
#include "protocol/messages/growth/PartyMessages.hpp"
#include "protocol/messages/growth/TrainingMessages.hpp"
#include "protocol/messages/online/HistoryMessages.hpp"
#include "protocol/messages/online/MatchMessages.hpp"
#include "protocol/messages/online/PeerMessages.hpp"
#include "protocol/messages/online/RankingMessages.hpp"
#include "protocol/messages/online/RatingMessages.hpp"
#include "protocol/messages/shop/GashaMessages.hpp"
#include "protocol/messages/shop/HomeMessages.hpp"
#include "protocol/messages/shop/PackageMessages.hpp"
#include "protocol/messages/shop/ShopMessages.hpp"
#include "protocol/messages/shop/TradingMessages.hpp"
#include "protocol/messages/social/FriendMessages.hpp"
#include "protocol/messages/social/PresentMessages.hpp"
#include "protocol/messages/social/ProfileMessages.hpp"
#include "protocol/messages/story/RankingEventMessages.hpp"
#include "protocol/messages/story/StaminaMessages.hpp"
#include "protocol/messages/story/StoryBattleMessages.hpp"
#include "protocol/messages/story/StoryMessages.hpp"
#include "protocol/messages/story/TrainingBattleMessages.hpp"

using Quillet::Runtime::MessageList;
using Quillet::Runtime::ResponseType;

namespace {

// The argument is there only for its type, from which the compiler deduces the messages. The fold
// over the comma runs the check for each of them from left to right, and an empty list passes
// without any check. The template stands outside both Api namespaces, so the tests in either can
// call it by its plain name.
template <class... Messages>
void ExpectListed(MessageList<Messages...>) {
    constexpr std::size_t REQUEST_HEADER = 1, RESPONSE_HEADER = 2; // never in the list
    (ExpectAllFieldsListed<Messages, ResponseType<Messages> ? RESPONSE_HEADER : REQUEST_HEADER>(), ...);
}

}

namespace Zephyk::Api {

// A new group of messages needs its own line here and its include above, since nothing collects
// the lists by itself.
TEST(AgentMessages, ListAllTheirFields) {
    ExpectListed(AccountMessages());
    ExpectListed(ConventionMessages());
    ExpectListed(LoginBonusMessages());
    ExpectListed(PossessionMessages());
    ExpectListed(SettingMessages());
    ExpectListed(CharacterMessages());
    ExpectListed(DispatchMessages());
    ExpectListed(EquipmentMessages());
    ExpectListed(MissionMessages());
    ExpectListed(PartyMessages());
    ExpectListed(TrainingMessages());
    ExpectListed(HistoryMessages());
    ExpectListed(MatchMessages());
    ExpectListed(PeerMessages());
    ExpectListed(RankingMessages());
    ExpectListed(RatingMessages());
    ExpectListed(GashaMessages());
    ExpectListed(HomeMessages());
    ExpectListed(PackageMessages());
    ExpectListed(ShopMessages());
    ExpectListed(TradingMessages());
    ExpectListed(FriendMessages());
    ExpectListed(PresentMessages());
    ExpectListed(ProfileMessages());
    ExpectListed(RankingEventMessages());
    ExpectListed(StaminaMessages());
    ExpectListed(StoryBattleMessages());
    ExpectListed(StoryMessages());
    ExpectListed(TrainingBattleMessages());
}

}

namespace Zephyk::Login::Api {

// Login messages have their own namespace and a single list for all of them, so nothing has to be
// added here when that list grows.
TEST(LoginMessages, ListAllTheirFields) {
    ExpectListed(AllLoginMessages());
}

}
