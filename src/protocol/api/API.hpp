/*
 * Binds the messages of the agent server to names that client code can call. An operation is a
 * compile-time constant, told apart from the next by its template arguments: the request, mostly a
 * response, sometimes a failure message. Answers come back to the callbacks given with the call,
 * while pushes arrive unasked and go to callbacks set beforehand through the setters at the end.
 * The class declares no data that changes and enforces no order of calls, so its users must keep
 * track of both.
 */
#pragma once

#include "protocol/api/AgentMessages.hpp"
#include "protocol/api/AllMessages.hpp"
#include "protocol/connection/ServerFacade.hpp"

namespace Zephyk::Api {

/// The agent server, which holds the player's game. Each operation takes the fields of its request in their order, then
/// a callback for the response and, where there is one, for the failure. The client itself asks through
/// `ClientRequest`, which also tells the player what went wrong, and keeps what came.
class API : public Quillet::Runtime::ServerCommon::ServerFacade<API> {
public:
    // ServerFacade gets this class as its template argument, which lets a base reach a static
    // member like this one without an object or a virtual call. For that it has to stay public and
    // static and keep its name.
    static const MessageTable& Messages() { return AgentMessages(); }

    // Account and user
    static constexpr Operation<GetConventionPartyListRequest, GetConventionPartyListResponse> GetConventionPartyList{};
    // Two types mean request and response, with no message for a failure, so there is only the
    // callback for the response to give. A static constexpr member is implicitly inline, so the
    // constants need no definition in a source file however many include this header.
    static constexpr Operation<GetConventionCharacterRequest, GetConventionCharacterResponse> GetConventionCharacter{};
    // Registering and unregistering are separate operations for SNS, Game Center and Hvr ids. The
    // caller chooses the service by the operation, not by an argument, so support for another kind
    // of id means another pair here.
    static constexpr Operation<RegisterSnsIdRequest, RegisterSnsIdResponse> RegisterSnsId{};
    static constexpr Operation<RegisterGameCenterIdRequest, RegisterGameCenterIdResponse> RegisterGameCenterId{};
    static constexpr Operation<UnregisterSnsIdRequest, UnregisterSnsIdResponse> UnregisterSnsId{};
    static constexpr Operation<UnregisterGameCenterIdRequest, UnregisterGameCenterIdResponse> UnregisterGameCenterId{};
    static constexpr Operation<GetSnsListRequest, GetSnsListResponse> GetSnsList{};
    static constexpr Operation<RegisterHvrIdRequest, RegisterHvrIdResponse> RegisterHvrId{};
    static constexpr Operation<UnregisterHvrIdRequest, UnregisterHvrIdResponse> UnregisterHvrId{};
    // Neither CreateUser nor LoginUser leaves a trace in this class, as the constants cannot
    // change. What later calls need from the answer must be taken out of the response in the
    // callback.
    static constexpr Operation<CreateUserRequest, CreateUserResponse> CreateUser{};
    static constexpr Operation<LoginUserRequest, LoginUserResponse> LoginUser{};
    static constexpr Operation<GetVersionRequest, GetVersionResponse> GetVersion{};
    // Setting and getting have different response types, so a callback written for
    // GetOptionsResponse does not serve for SetOptions. The same goes for SetValue and GetValue
    // further down.
    static constexpr Operation<SetOptionsRequest, SetOptionsResponse> SetOptions{};
    static constexpr Operation<GetOptionsRequest, GetOptionsResponse> GetOptions{};
    static constexpr Operation<GetUserAvatarRequest, GetUserAvatarResponse> GetUserAvatar{};
    // Characters, equipment, tickets, shards and souls are asked for one by one. Code that needs
    // several of them starts several operations and must itself find out when the last callback
    // has come, as no order among the answers is laid down here.
    static constexpr Operation<GetUserCharacterRequest, GetUserCharacterResponse> GetUserCharacter{};
    static constexpr Operation<GetUserEquipmentRequest, GetUserEquipmentResponse> GetUserEquipment{};
    static constexpr Operation<GetUserGashaTicketRequest, GetUserGashaTicketResponse> GetUserGashaTicket{};
    static constexpr Operation<GetUserShardRequest, GetUserShardResponse> GetUserShard{};
    static constexpr Operation<GetUserSoulRequest, GetUserSoulResponse> GetUserSoul{};
    static constexpr Operation<GetUserTrainingItemRequest, GetUserTrainingItemResponse> GetUserTrainingItem{};
    // Operations are objects and not functions, so they cannot be overloaded: two of them may not
    // share the name GetUserEquipment and differ in their arguments. A variant of a request
    // therefore needs a name of its own, as here.
    static constexpr Operation<GetUserEquipmentByIdRequest, GetUserEquipmentByIdResponse> GetUserEquipmentById{};
    static constexpr Operation<GetUserItemAndPointRequest, GetUserItemAndPointResponse> GetUserItemAndPoint{};
    static constexpr Operation<GetPartyRequest, GetPartyResponse> GetParty{};
    static constexpr Operation<CheckNewDayRequest, CheckNewDayResponse> CheckNewDay{};
    static constexpr Operation<SetNextLoginBonusItemRequest, SetNextLoginBonusItemResponse> SetNextLoginBonusItem{};
    // Even short names like this are members of the class and share its scope. A new operation
    // must not be called Connection, which would clash with the calls that the push setters make,
    // nor Messages, which is taken by the table above.
    static constexpr Operation<GetValueRequest, GetValueResponse> GetValue{};
    static constexpr Operation<SetValueRequest, SetValueResponse> SetValue{};
    static constexpr Operation<GetUserGeneralItemRequest, GetUserGeneralItemResponse> GetUserGeneralItem{};
    static constexpr Operation<GetUserCodeRequest, GetUserCodeResponse> GetUserCode{};
    static constexpr Operation<GetFamousCharacterRequest, GetFamousCharacterResponse> GetFamousCharacter{};
    static constexpr Operation<GetCustomMessageRequest, GetCustomMessageResponse> GetCustomMessage{};
    static constexpr Operation<GetUserGenericMaterialRequest, GetUserGenericMaterialResponse> GetUserGenericMaterial{};
    // The name of an operation is that of its request without the last Request:
    // GetUserEquipEnhanceStoneRequest gives GetUserEquipEnhanceStone. The response puts Response
    // in that place, and a failure message ErrorResponse. Keeping to this lets one search find an
    // operation together with its messages.
    static constexpr Operation<GetUserEquipEnhanceStoneRequest, GetUserEquipEnhanceStoneResponse>
        GetUserEquipEnhanceStone{};
    static constexpr Operation<GetUserCharaexpMaterialRequest, GetUserCharaexpMaterialResponse>
        GetUserCharaexpMaterial{};
    // Covers items only by its own request. Equipment has SellEquipment in the growth group, so
    // code that sells both has to choose between two operations and handle two response types.
    static constexpr Operation<SellItemRequest, SellItemResponse> SellItem{};
    static constexpr Operation<GetUserStaminaRecoverItemRequest, GetUserStaminaRecoverItemResponse>
        GetUserStaminaRecoverItem{};
    static constexpr Operation<GetUserCharacterSkillRequest, GetUserCharacterSkillResponse> GetUserCharacterSkill{};
    // Here stamina has a small s, as in the message types, while RecoverOnlineStamina writes it
    // large. A search that minds the case finds only one of them.
    static constexpr Operation<GetUserOnlinestaminaRecoverItemRequest, GetUserOnlinestaminaRecoverItemResponse>
        GetUserOnlinestaminaRecoverItem{};
    static constexpr Operation<GetUserAssistPhraseRequest, GetUserAssistPhraseResponse> GetUserAssistPhrase{};
    static constexpr Operation<GetUserHonorRequest, GetUserHonorResponse> GetUserHonor{};
    static constexpr Operation<GetUserEventSpecialItemRequest, GetUserEventSpecialItemResponse>
        GetUserEventSpecialItem{};
    static constexpr Operation<GetUserEventPointRequest, GetUserEventPointResponse> GetUserEventPoint{};
    static constexpr Operation<GetLatestAttentionVersionRequest, GetLatestAttentionVersionResponse>
        GetLatestAttentionVersion{};
    static constexpr Operation<GetRefundMessageRequest, GetRefundMessageResponse> GetRefundMessage{};

    // Online and matching
    static constexpr Operation<CreateFriendMatchTokenRequest, CreateFriendMatchTokenResponse,
                               CreateFriendMatchTokenErrorResponse>
        CreateFriendMatchToken{};
    // The third type is the message for a failure, for which the caller can give a second
    // callback. The operations that have one all stand in this group; elsewhere in the class the
    // response is the only answer declared.
    static constexpr Operation<GetCurrentFriendMatchTokenRequest, GetCurrentFriendMatchTokenResponse,
                               GetCurrentFriendMatchTokenErrorResponse>
        GetCurrentFriendMatchToken{};
    // Has no failure type, unlike the operations that create and fetch the token. A caller that
    // must know how it went has only the response to go by.
    static constexpr Operation<InvalidateFriendMatchTokenRequest, InvalidateFriendMatchTokenResponse>
        InvalidateFriendMatchToken{};
    static constexpr Operation<RequestFriendMatchRequest, RequestFriendMatchResponse, RequestFriendMatchErrorResponse>
        RequestFriendMatch{};
    // Cancelling has no failure message although requesting has one. The same split runs through
    // the group: AcceptFriendMatch has one and DenyFriendMatch has none, RequestRankMatch has one
    // and CancelRankMatch has none.
    static constexpr Operation<CancelFriendMatchRequest, CancelFriendMatchResponse> CancelFriendMatch{};
    static constexpr Operation<AcceptFriendMatchRequest, AcceptFriendMatchResponse, AcceptFriendMatchErrorResponse>
        AcceptFriendMatch{};
    static constexpr Operation<DenyFriendMatchRequest, DenyFriendMatchResponse> DenyFriendMatch{};
    static constexpr Operation<DeliverFriendMatchTokenRequest, DeliverFriendMatchTokenResponse,
                               DeliverFriendMatchTokenErrorResponse>
        DeliverFriendMatchToken{};
    // Uses a response and a failure message of its own, so callbacks written for the types of
    // RequestFriendMatch do not fit and both ways need their own handling.
    static constexpr Operation<RequestDirectFriendMatchRequest, RequestDirectFriendMatchResponse,
                               RequestDirectFriendMatchErrorResponse>
        RequestDirectFriendMatch{};
    static constexpr Operation<RequestRankMatchRequest, RequestRankMatchResponse, RequestRankMatchErrorResponse>
        RequestRankMatch{};
    // Stands beside RequestRankMatch and does not replace it: all three message types are
    // separate, and a change to the fields of one leaves the other alone. For cancelling, the
    // class has only CancelRankMatch, without an Ex form.
    static constexpr Operation<RequestRankMatchExRequest, RequestRankMatchExResponse, RequestRankMatchExErrorResponse>
        RequestRankMatchEx{};
    static constexpr Operation<CancelRankMatchRequest, CancelRankMatchResponse> CancelRankMatch{};
    static constexpr Operation<HelloRequest, HelloResponse, HelloErrorResponse> Hello{};
    // Only a request, so the call itself brings no answer. The result is a push,
    // RequestMatchingResultResponse. Its callback should be set before this is sent, since a push
    // that finds none is lost.
    static constexpr Operation<RequestMatchingRequest> RequestMatching{};
    // Unlike RequestMatching this does have a response, so a caller can wait for the answer to its
    // cancelling before it goes on.
    static constexpr Operation<CancelMatchingRequest, CancelMatchingResponse> CancelMatching{};
    static constexpr Operation<RequestTurnRequest, RequestTurnResponse, RequestTurnErrorResponse> RequestTurn{};
    // The plain and the Ex form have separate pushes as their counterparts, RecvPeerInfoResponse
    // and RecvPeerInfoExResponse. Code that changes from one form to the other has to change the
    // callback it sets as well.
    static constexpr Operation<SendPeerInfoRequest, SendPeerInfoResponse> SendPeerInfo{};
    // With RequestMatching, one of the two operations that have no response type. The sender
    // learns nothing from the call about whether the message arrived; if it needs to know, the
    // other side has to send something back.
    static constexpr Operation<SendMessageRequest> SendMessage{};
    static constexpr Operation<RequestTurnExRequest, RequestTurnExResponse, RequestTurnExErrorResponse> RequestTurnEx{};
    static constexpr Operation<SendPeerInfoExRequest, SendPeerInfoExResponse> SendPeerInfoEx{};
    static constexpr Operation<CheckAliveRequest, CheckAliveResponse> CheckAlive{};
    static constexpr Operation<RatingTopInfoRequest, RatingTopInfoResponse> RatingTopInfo{};
    static constexpr Operation<GetRatingBattleInfoRequest, GetRatingBattleInfoResponse> GetRatingBattleInfo{};
    // A battle takes two operations, one to play and one to get the result, for rating and friend
    // battles here and for story and free battles below. Nothing in this class links the two
    // calls, so the caller must hold on to whatever the second request needs.
    static constexpr Operation<PlayRatingBattleRequest, PlayRatingBattleResponse> PlayRatingBattle{};
    static constexpr Operation<GetResultRatingBattleRequest, GetResultRatingBattleResponse> GetResultRatingBattle{};
    static constexpr Operation<PlayFriendBattleRequest, PlayFriendBattleResponse> PlayFriendBattle{};
    static constexpr Operation<GetResultFriendBattleRequest, GetResultFriendBattleResponse> GetResultFriendBattle{};
    static constexpr Operation<GetTopRankingRequest, GetTopRankingResponse> GetTopRanking{};
    static constexpr Operation<GetPlayerRankingRequest, GetPlayerRankingResponse> GetPlayerRanking{};
    // The Prev forms are operations of their own and not an argument of GetTopRanking and
    // GetPlayerRanking, so a view that switches between the two periods also switches between
    // response types.
    static constexpr Operation<GetPrevTopRankingRequest, GetPrevTopRankingResponse> GetPrevTopRanking{};
    static constexpr Operation<GetPrevPlayerRankingRequest, GetPrevPlayerRankingResponse> GetPrevPlayerRanking{};
    static constexpr Operation<GetOldRankingRequest, GetOldRankingResponse> GetOldRanking{};
    static constexpr Operation<GetPlayerBattleStatusRequest, GetPlayerBattleStatusResponse> GetPlayerBattleStatus{};
    static constexpr Operation<GetOnlineBattleHistoryRequest, GetOnlineBattleHistoryResponse> GetOnlineBattleHistory{};
    static constexpr Operation<AlertUserRequest, AlertUserResponse> AlertUser{};
    static constexpr Operation<GetFriendBattleInfoRequest, GetFriendBattleInfoResponse> GetFriendBattleInfo{};
    static constexpr Operation<GetPrevSeasonRewardRequest, GetPrevSeasonRewardResponse> GetPrevSeasonReward{};
    // Not the same as RecoverStamina in the story group. Each has its own request and response,
    // and the caller must pick the one that fits.
    static constexpr Operation<RecoverOnlineStaminaRequest, RecoverOnlineStaminaResponse> RecoverOnlineStamina{};

    // Growth
    static constexpr Operation<UpdatePartyInfoRequest, UpdatePartyInfoResponse> UpdatePartyInfo{};
    static constexpr Operation<UnlockEquipmentRequest, UnlockEquipmentResponse> UnlockEquipment{};
    static constexpr Operation<UnlockBoostPanelRequest, UnlockBoostPanelResponse> UnlockBoostPanel{};
    static constexpr Operation<UnlockBoostBoardRequest, UnlockBoostBoardResponse> UnlockBoostBoard{};
    // As the fields of a request are passed one by one, their order in the message is part of how
    // an operation is called. Swapping two fields of the same type there would still compile at
    // the callers and send the values in the wrong places.
    static constexpr Operation<UpdateMainPartyRequest, UpdateMainPartyResponse> UpdateMainParty{};
    static constexpr Operation<ChangeEquipmentRequest, ChangeEquipmentResponse> ChangeEquipment{};
    static constexpr Operation<SetEquipmentLockFlagRequest, SetEquipmentLockFlagResponse> SetEquipmentLockFlag{};
    static constexpr Operation<SellEquipmentRequest, SellEquipmentResponse> SellEquipment{};
    static constexpr Operation<CreateEquipmentRequest, CreateEquipmentResponse> CreateEquipment{};
    static constexpr Operation<DisassembleEquipmentRequest, DisassembleEquipmentResponse> DisassembleEquipment{};
    static constexpr Operation<IncreaseCharaexpRequest, IncreaseCharaexpResponse> IncreaseCharaexp{};
    static constexpr Operation<UpgradeSkillLevelRequest, UpgradeSkillLevelResponse> UpgradeSkillLevel{};
    static constexpr Operation<GetRankBonusRequest, GetRankBonusResponse> GetRankBonus{};
    static constexpr Operation<ExchangeShardsRequest, ExchangeShardsResponse> ExchangeShards{};
    static constexpr Operation<SetCharacterFightPowerRequest, SetCharacterFightPowerResponse> SetCharacterFightPower{};
    static constexpr Operation<UpdateMissionProgressRequest, UpdateMissionProgressResponse> UpdateMissionProgress{};
    // Upload here and Update in the next one: two bulk operations whose names and types differ in
    // that word alone. The form for single progress, UpdateMissionProgress, exists only with
    // Update.
    static constexpr Operation<UploadMissionProgressBulkRequest, UploadMissionProgressBulkResponse>
        UploadMissionProgressBulk{};
    static constexpr Operation<UpdateMissionProgressBulkRequest, UpdateMissionProgressBulkResponse>
        UpdateMissionProgressBulk{};
    static constexpr Operation<GetCompletedMissionRequest, GetCompletedMissionResponse> GetCompletedMission{};
    static constexpr Operation<GetMissionTypeRequest, GetMissionTypeResponse> GetMissionType{};
    static constexpr Operation<GetMissionInfoRequest, GetMissionInfoResponse> GetMissionInfo{};
    static constexpr Operation<GetMissionRewardRequest, GetMissionRewardResponse> GetMissionReward{};
    static constexpr Operation<UnlockDispatchLineRequest, UnlockDispatchLineResponse> UnlockDispatchLine{};
    static constexpr Operation<GetDispatchInfoRequest, GetDispatchInfoResponse> GetDispatchInfo{};
    // Starting, aborting and completing are independent requests, and no record of a running
    // dispatch is kept here. Code that has lost track of it must ask again, for which there is
    // GetDispatchInfo.
    static constexpr Operation<StartDispatchRequest, StartDispatchResponse> StartDispatch{};
    static constexpr Operation<AbortDispatchRequest, AbortDispatchResponse> AbortDispatch{};
    static constexpr Operation<CompleteDispatchRequest, CompleteDispatchResponse> CompleteDispatch{};
    static constexpr Operation<GetTrainingTypeRequest, GetTrainingTypeResponse> GetTrainingType{};
    static constexpr Operation<GetTrainingSpotRequest, GetTrainingSpotResponse> GetTrainingSpot{};
    static constexpr Operation<StartTrainingRequest, StartTrainingResponse> StartTraining{};
    // None of the push setters below is for training, so a client that wants to follow its
    // progress has to send this request again.
    static constexpr Operation<GetTrainingProgressInfoRequest, GetTrainingProgressInfoResponse>
        GetTrainingProgressInfo{};
    static constexpr Operation<GetResultTrainingRequest, GetResultTrainingResponse> GetResultTraining{};

    // Story and event
    static constexpr Operation<GetResultStoryBattleRequest, GetResultStoryBattleResponse> GetResultStoryBattle{};
    static constexpr Operation<GetStoryInfoRequest, GetStoryInfoResponse> GetStoryInfo{};
    // The order of the declarations is not the order of calls: GetResultStoryBattle stands above
    // this one. No constant refers to another, so they can be moved about freely.
    static constexpr Operation<PlayStoryBattleRequest, PlayStoryBattleResponse> PlayStoryBattle{};
    static constexpr Operation<VerifyStoryBattleRequest, VerifyStoryBattleResponse> VerifyStoryBattle{};
    static constexpr Operation<GetStoryTopInfoRequest, GetStoryTopInfoResponse> GetStoryTopInfo{};
    static constexpr Operation<PlayFreeBattleRequest, PlayFreeBattleResponse> PlayFreeBattle{};
    static constexpr Operation<RecoverStaminaRequest, RecoverStaminaResponse> RecoverStamina{};
    static constexpr Operation<GetResultFreeBattleRequest, GetResultFreeBattleResponse> GetResultFreeBattle{};
    static constexpr Operation<GetStoryModeStatusRequest, GetStoryModeStatusResponse> GetStoryModeStatus{};
    static constexpr Operation<GetTrainCategoryInfoRequest, GetTrainCategoryInfoResponse> GetTrainCategoryInfo{};
    static constexpr Operation<GetTrainBattleInfoRequest, GetTrainBattleInfoResponse> GetTrainBattleInfo{};
    static constexpr Operation<OpenStoryBattleRequest, OpenStoryBattleResponse> OpenStoryBattle{};
    static constexpr Operation<RecoverStoryBattleRequest, RecoverStoryBattleResponse> RecoverStoryBattle{};
    static constexpr Operation<GetStoryMaintenanceStatusRequest, GetStoryMaintenanceStatusResponse>
        GetStoryMaintenanceStatus{};
    static constexpr Operation<CheckBattleSessionRequest, CheckBattleSessionResponse> CheckBattleSession{};
    static constexpr Operation<GetRankingEventInfoRequest, GetRankingEventInfoResponse> GetRankingEventInfo{};
    // Ranking appears twice because RankingEvent is the prefix of this run of operations.
    // GetRankingEventInfo without the second one is a different request.
    static constexpr Operation<GetRankingEventRankingInfoRequest, GetRankingEventRankingInfoResponse>
        GetRankingEventRankingInfo{};
    static constexpr Operation<GetRankingEventTopRankingRequest, GetRankingEventTopRankingResponse>
        GetRankingEventTopRanking{};
    static constexpr Operation<GetRankingEventBestScoreRankingRequest, GetRankingEventBestScoreRankingResponse>
        GetRankingEventBestScoreRanking{};
    static constexpr Operation<GetRankingEventTotalScoreRewardRequest, GetRankingEventTotalScoreRewardResponse>
        GetRankingEventTotalScoreReward{};
    static constexpr Operation<GetRankingEventRankingRewardRequest, GetRankingEventRankingRewardResponse>
        GetRankingEventRankingReward{};
    // Lacks the RankingEvent prefix of its neighbours, so a search for that word passes it over.
    static constexpr Operation<GetReceivedTotalScoreRewardListRequest, GetReceivedTotalScoreRewardListResponse>
        GetReceivedTotalScoreRewardList{};

    // Shop and social
    static constexpr Operation<GetHomeInfoRequest, GetHomeInfoResponse> GetHomeInfo{};
    static constexpr Operation<GetPresentBoxRequest, GetPresentBoxResponse> GetPresentBox{};
    static constexpr Operation<ReceivePresentBoxRequest, ReceivePresentBoxResponse> ReceivePresentBox{};
    static constexpr Operation<GetPresentBoxHistoryRequest, GetPresentBoxHistoryResponse> GetPresentBoxHistory{};
    static constexpr Operation<GetPersonalMessageRequest, GetPersonalMessageResponse> GetPersonalMessage{};
    static constexpr Operation<UpdateAvatarRequest, UpdateAvatarResponse> UpdateAvatar{};
    static constexpr Operation<UpdateUserNameRequest, UpdateUserNameResponse> UpdateUserName{};
    static constexpr Operation<GetAvatarRequest, GetAvatarResponse> GetAvatar{};
    static constexpr Operation<SearchUserRequest, SearchUserResponse> SearchUser{};
    // Request is part of the name here, so the message type has it twice. Only the last one is
    // dropped: SendFriendRequestRequest gives SendFriendRequest, which is an operation and not a
    // message.
    static constexpr Operation<SendFriendRequestRequest, SendFriendRequestResponse> SendFriendRequest{};
    static constexpr Operation<ApproveFriendRequestRequest, ApproveFriendRequestResponse> ApproveFriendRequest{};
    static constexpr Operation<RejectFriendRequestRequest, RejectFriendRequestResponse> RejectFriendRequest{};
    static constexpr Operation<GetFriendListRequest, GetFriendListResponse> GetFriendList{};
    static constexpr Operation<GetRequestListRequest, GetRequestListResponse> GetRequestList{};
    // The other way round from SendFriendRequest: DissolveFriendRequest is the message, and the
    // operation is plain DissolveFriend.
    static constexpr Operation<DissolveFriendRequest, DissolveFriendResponse> DissolveFriend{};
    static constexpr Operation<OffFriendNewBadgeRequest, OffFriendNewBadgeResponse> OffFriendNewBadge{};
    static constexpr Operation<SetAvatarBattleStyleRequest, SetAvatarBattleStyleResponse> SetAvatarBattleStyle{};
    static constexpr Operation<GetAvatarBattleStyleRequest, GetAvatarBattleStyleResponse> GetAvatarBattleStyle{};
    static constexpr Operation<GetNotificationStatusRequest, GetNotificationStatusResponse> GetNotificationStatus{};
    static constexpr Operation<GetPlayerStatusRequest, GetPlayerStatusResponse> GetPlayerStatus{};
    // The matching reads for this and SetHonor are in the first group, as GetUserAssistPhrase and
    // GetUserHonor.
    static constexpr Operation<SetAssistPhraseRequest, SetAssistPhraseResponse> SetAssistPhrase{};
    static constexpr Operation<SetHonorRequest, SetHonorResponse> SetHonor{};
    static constexpr Operation<GetShopItemListRequest, GetShopItemListResponse> GetShopItemList{};
    static constexpr Operation<GetBalanceRequest, GetBalanceResponse> GetBalance{};
    static constexpr Operation<GetPurchaseHistoryRequest, GetPurchaseHistoryResponse> GetPurchaseHistory{};
    static constexpr Operation<GetMedalShopItemListRequest, GetMedalShopItemListResponse> GetMedalShopItemList{};
    static constexpr Operation<TradeMedalItemRequest, TradeMedalItemResponse> TradeMedalItem{};
    static constexpr Operation<GetVipRewardInfoRequest, GetVipRewardInfoResponse> GetVipRewardInfo{};
    static constexpr Operation<GiveVipRewardRequest, GiveVipRewardResponse> GiveVipReward{};
    static constexpr Operation<GetAvailableVipIdListRequest, GetAvailableVipIdListResponse> GetAvailableVipIdList{};
    static constexpr Operation<GetTradingGroupListRequest, GetTradingGroupListResponse> GetTradingGroupList{};
    static constexpr Operation<GetTradingItemListRequest, GetTradingItemListResponse> GetTradingItemList{};
    static constexpr Operation<TradeItemRequest, TradeItemResponse> TradeItem{};
    // Answers with a message of its own and not with GetTradingItemListResponse, so a callback
    // that fills the list from the latter cannot be handed over unchanged.
    static constexpr Operation<ReshuffleTradingItemListRequest, ReshuffleTradingItemListResponse>
        ReshuffleTradingItemList{};
    static constexpr Operation<GetPackageProductListRequest, GetPackageProductListResponse> GetPackageProductList{};
    // Neither this nor ExecuteGasha has a failure message, though both may cost the player
    // something. The response is the only answer declared, so callers should not count on a second
    // callback to tell them that nothing was spent.
    static constexpr Operation<PurchasePackageProductRequest, PurchasePackageProductResponse> PurchasePackageProduct{};
    static constexpr Operation<ExecuteGashaRequest, ExecuteGashaResponse> ExecuteGasha{};
    static constexpr Operation<GetGashaInfoRequest, GetGashaInfoResponse> GetGashaInfo{};
    static constexpr Operation<GetGashaItemHistoryRequest, GetGashaItemHistoryResponse> GetGashaItemHistory{};

    // What the server sends unasked. Without a callback it is dropped.
    template <class Push>
    using PushCallback = Quillet::Runtime::ServerCommon::ReplyCallback<Push>;

    // No name or number of the push is passed on: the type of the callback alone tells SetCallback
    // which message it is for. That is why the parameter type must be exact in each of these
    // setters, whose bodies are otherwise the same.
    static void SetFriendMatchRequestCallback(PushCallback<FriendMatchRequestResponse> callback) {
        Connection().SetCallback(std::move(callback));
    }
    // Frined is spelled as in the message type, so a search for FriendMatch does not find this
    // setter.
    static void SetFrinedMatchCanceledCallback(PushCallback<FrinedMatchCanceledResponse> callback) {
        Connection().SetCallback(std::move(callback));
    }
    static void SetFriendMatchTokenReceivedCallback(PushCallback<FriendMatchTokenReceivedResponse> callback) {
        Connection().SetCallback(std::move(callback));
    }
    // Receives what RequestMatching leads to, as that operation has no response of its own.
    static void SetRequestMatchingResultCallback(PushCallback<RequestMatchingResultResponse> callback) {
        Connection().SetCallback(std::move(callback));
    }
    static void SetRecvPeerInfoCallback(PushCallback<RecvPeerInfoResponse> callback) {
        Connection().SetCallback(std::move(callback));
    }
    static void SetRecvMessageCallback(PushCallback<RecvMessageResponse> callback) {
        Connection().SetCallback(std::move(callback));
    }
    // Setting the callback for RecvPeerInfoResponse does not cover this push, which has a type of
    // its own. A further push would need a setter of the same form, with its message type in
    // PushCallback.
    static void SetRecvPeerInfoExCallback(PushCallback<RecvPeerInfoExResponse> callback) {
        Connection().SetCallback(std::move(callback));
    }
};

}
