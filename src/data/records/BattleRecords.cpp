/*
 * Fills and reads the saved records around battles: the session key, the story battle to resume,
 * the requests for results, and lists of ids that were already seen or shown. Setters mark their
 * record as changed, and the queries only look ids up. Requests for results are stored apart from
 * their session key, and the Result methods join the two when a request is needed.
 */
#include "data/records/BattleRecords.hpp"

#include "data/records/IdList.hpp"

namespace Saved {

BattleSession::BattleSession(const Zephyk::Api::SessionInfo& session) {
    _sessionKey._str = session.sessionKey.value.Text();
}

// Only the key was stored, so all other fields of the returned session have their defaults.
Zephyk::Api::SessionInfo BattleSession::Info() const {
    Zephyk::Api::SessionInfo session;
    session.sessionKey = _sessionKey._str.value;
    return session;
}

void Story::FinishIntroDemo(std::int32_t storyTopId) {
    // The record becomes dirty only when AddOnce returns true. The other lists of ids work the
    // same way.
    if (AddOnce(generalInfo.isFinishedIntroDemoStoryTopIds, storyTopId))
        SetDirty();
}

bool Story::IsFinishedIntroDemo(std::int32_t storyTopId) const {
    return Contains(generalInfo.isFinishedIntroDemoStoryTopIds, storyTopId);
}

void Story::SetNotNew(std::int32_t storyMasterId) {
    if (AddOnce(masterInfo.isNotNewIds, storyMasterId))
        SetDirty();
}

// The list holds the battles that are no longer new, so an empty list makes every battle new, and
// one added to the game later starts as new without any entry.
bool Story::IsNew(std::int32_t storyMasterId) const {
    return !Contains(masterInfo.isNotNewIds, storyMasterId);
}

void Story::SetHideAttension(std::int32_t storyMasterId) {
    if (AddOnce(masterInfo.isHideAttensionIds, storyMasterId))
        SetDirty();
}

// Turned round as in IsNew: attention is shown until the id is listed.
bool Story::IsShowAttention(std::int32_t storyMasterId) const {
    return !Contains(masterInfo.isHideAttensionIds, storyMasterId);
}

void Story::SetResumeBattleInfo(const Zephyk::Api::PlayStoryBattleRequest& request,
                                const Zephyk::Api::PlayStoryBattleResponse& response, bool isPlayDemo,
                                std::int32_t itemId) {
    // The record is passed as a whole, so fields of an earlier battle don't linger. The ticket
    // count becomes a yes or no: 0 gives false, 2 gives true.
    Change(resumeBattleInfo,
           {
               .exists = true,
               .storyMasterId = request.storyId,
               .partyId = request.partyId,
               .characterIds = {request.sallyCharacter1Id, request.sallyCharacter2Id, request.sallyCharacter3Id,
                                request.sallyCharacter4Id, request.sallyCharacter5Id, request.sallyCharacter6Id},
               .useSkipTicket = request.useSkipTicket > 0,
               .isPlayDemo = isPlayDemo,
               .sessionInfo = BattleSession(response.sessionInfo),
               .eventSpecialId = itemId,
               .request = request,
           });
}

Zephyk::Api::GetResultRatingBattleRequest Online::Result() const {
    // Works on a copy: the session goes into the returned request, and the stored one stays as it
    // was.
    Zephyk::Api::GetResultRatingBattleRequest result = sessionInfo.result;
    result.sessionInfo = GetSession();
    return result;
}

Zephyk::Api::GetResultFriendBattleRequest Friend::Result() const {
    Zephyk::Api::GetResultFriendBattleRequest told = result;
    // Only the key is filled in, again on a copy.
    told.sessionInfo.sessionKey = session_key.value;
    return told;
}

// Rewards, ranking rewards and start dialog have a list each, so noting one for a season leaves
// the other two still to be shown.
void Online::ShownRewardsDialog(std::int32_t seasonId) {
    if (AddOnce(seasonInfo.isShownRewardsDialogIds, seasonId))
        SetDirty();
}

void Online::ShownRankingRewardsDialog(std::int32_t seasonId) {
    if (AddOnce(seasonInfo.isShownRankingRewardsDialogIds, seasonId))
        SetDirty();
}

void Online::ShownStartDialog(std::int32_t seasonId) {
    if (AddOnce(seasonInfo.isShownStartDialogIds, seasonId))
        SetDirty();
}

bool Online::IsShownRewardsDialog(std::int32_t seasonId) const {
    return Contains(seasonInfo.isShownRewardsDialogIds, seasonId);
}

bool Online::IsShownRankingRewardsDialog(std::int32_t seasonId) const {
    return Contains(seasonInfo.isShownRankingRewardsDialogIds, seasonId);
}

bool Online::IsShownStartDialog(std::int32_t seasonId) const {
    return Contains(seasonInfo.isShownStartDialogIds, seasonId);
}

// Results stand from oldest to newest. Once RESULT_MAX are stored, the next one pushes out the
// first. Equal results are all kept, so unlike the lists of ids this one changes with each call
// and is marked every time.
void Online::AddResult(std::uint8_t result) {
    resultInfo.results.push_back(result);
    if (resultInfo.results.size() > RESULT_MAX)
        resultInfo.results.erase(resultInfo.results.begin());
    SetDirty();
}

}
