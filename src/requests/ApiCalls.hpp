#pragma once

#include "requests/PagedApiCall.hpp"
#include "requests/ResultCall.hpp"

namespace Mirror {
enum class FriendBattleType;
}

namespace Zephyk::Api {

struct GashaInfo;

/// All that screens ask of the agent server. Operations take the request, where it has fields, and what to do after it:
///
///     client.SellEquipment({.equipmentInsIds = ids, .nonce = NewNonce()}, onSucceeded, onFailure);
///     client.GetParty(onSucceeded);
///
/// A new command takes a line here, and a step beside those of its family when its reply changes the player's data (see
/// SaveSteps). Whatever needs more than that is a function, which stands in the family's file.
struct ApiCalls {
    /// Also hears of what the server sends unasked from then on, until the next operation that takes the same.
    template <class Push>
    using OnPush = CallbackOf<const Push&>;

private:
    static constexpr RequestFlags UNSEEN{.DisplayLoadingIcon = false};
    static constexpr RequestFlags SHOP{.part = Closable::Shop}, TRADING{.part = Closable::Trading},
        GASHA{.part = Closable::Gasha}, STORY{.part = Closable::Story}, RATING{.part = Closable::RatingBattle};
    /// Done, although the player can't hold all that it brings.
    static constexpr RequestFlags SALE{.successStatus = StatusCode::ERROR_GIVE_ITEMS_OVERFLOW_TO_DROP};

public:
    // The account. The user id of the new one is saved on the device.
    static ICommand CreateUser(OnSucceeded<struct CreateUserResponse> onSucceeded = {},
                               OnFailure<struct CreateUserResponse> onFailure = {});
    static constexpr ApiCall<struct GetVersionRequest, struct GetVersionResponse> GetVersion{};
    static constexpr ApiCall<struct SetOptionsRequest, struct SetOptionsResponse> SetOptions{};
    static constexpr ApiCall<struct GetOptionsRequest, struct GetOptionsResponse> GetOptions{};
    static constexpr ApiCall<struct GetUserCodeRequest, struct GetUserCodeResponse> GetUserCode{};
    static constexpr ApiCall<struct CheckNewDayRequest, struct CheckNewDayResponse> CheckNewDay{};
    static constexpr ApiCall<struct SetNextLoginBonusItemRequest, struct SetNextLoginBonusItemResponse>
        SetNextLoginBonusItem{};
    static constexpr ApiCall<struct GetValueRequest, struct GetValueResponse> GetValue{};
    static constexpr ApiCall<struct SetValueRequest, struct SetValueResponse> SetValue{};
    static constexpr ApiCall<struct GetFamousCharacterRequest, struct GetFamousCharacterResponse> GetFamousCharacter{};
    static constexpr ApiCall<struct GetCustomMessageRequest, struct GetCustomMessageResponse> GetCustomMessage{};
    static constexpr PagedApiCall<struct GetRefundMessageRequest, struct GetRefundMessageResponse> GetRefundMessage{};
    static constexpr ApiCall<struct GetLatestAttentionVersionRequest, struct GetLatestAttentionVersionResponse>
        GetLatestAttentionVersion{};

    // Links to outside accounts
    static constexpr ApiCall<struct RegisterSnsIdRequest, struct RegisterSnsIdResponse> RegisterSnsId{};
    static constexpr ApiCall<struct RegisterGameCenterIdRequest, struct RegisterGameCenterIdResponse>
        RegisterGameCenterId{};
    static constexpr ApiCall<struct RegisterHvrIdRequest, struct RegisterHvrIdResponse> RegisterHvrId{};
    static constexpr ApiCall<struct UnregisterSnsIdRequest, struct UnregisterSnsIdResponse> UnregisterSnsId{};
    static constexpr ApiCall<struct UnregisterGameCenterIdRequest, struct UnregisterGameCenterIdResponse>
        UnregisterGameCenterId{};
    static constexpr ApiCall<struct UnregisterHvrIdRequest, struct UnregisterHvrIdResponse> UnregisterHvrId{};
    static constexpr ApiCall<struct GetSnsListRequest, struct GetSnsListResponse> GetSnsList{};

    // An account of another device moves to this one, by the login server alone (see TakeOver.hpp)
    static ICommand PreviewTakeOverUserStatus(struct PreviewTakeOverUserStatusRequest request,
                                              CallbackOf<const struct PreviewTakeOverUserStatusResponse&> onSucceeded,
                                              CallbackOf<const struct PreviewTakeOverUserStatusResponse&> onFailure);
    static ICommand GetTakeOverUserStatus(CallbackOf<const struct GetTakeOverUserStatusResponse&> onSucceeded,
                                          CallbackOf<const struct GetTakeOverUserStatusResponse&> onFailure);
    static ICommand CancelPreviewTakeOverUserStatus(Callback onSucceeded = {});

    // Possessions. Where they come in pages, the success callback runs for each of them.
    static constexpr PagedApiCall<struct GetUserCharacterRequest, struct GetUserCharacterResponse> GetUserCharacter{};
    static constexpr PagedApiCall<struct GetUserCharacterSkillRequest, struct GetUserCharacterSkillResponse>
        GetUserCharacterSkill{};
    static constexpr PagedApiCall<struct GetUserEquipmentRequest, struct GetUserEquipmentResponse> GetUserEquipment{};
    static constexpr PagedApiCall<struct GetUserShardRequest, struct GetUserShardResponse> GetUserShard{};
    static constexpr PagedApiCall<struct GetUserAvatarRequest, struct GetUserAvatarResponse> GetUserAvatar{};
    static constexpr PagedApiCall<struct GetUserAssistPhraseRequest, struct GetUserAssistPhraseResponse>
        GetUserAssistPhrase{};
    static constexpr PagedApiCall<struct GetUserHonorRequest, struct GetUserHonorResponse> GetUserHonor{};
    static constexpr ApiCall<struct GetUserGashaTicketRequest, struct GetUserGashaTicketResponse> GetUserGashaTicket{};
    static constexpr ApiCall<struct GetUserGeneralItemRequest, struct GetUserGeneralItemResponse> GetUserGeneralItem{};
    static constexpr ApiCall<struct GetUserEventSpecialItemRequest, struct GetUserEventSpecialItemResponse>
        GetUserEventSpecialItem{};
    static constexpr ApiCall<struct GetUserGenericMaterialRequest, struct GetUserGenericMaterialResponse>
        GetUserGenericMaterial{};
    static constexpr ApiCall<struct GetUserEquipEnhanceStoneRequest, struct GetUserEquipEnhanceStoneResponse>
        GetUserEquipEnhanceStone{};
    static constexpr ApiCall<struct GetUserCharaexpMaterialRequest, struct GetUserCharaexpMaterialResponse>
        GetUserCharaexpMaterial{};
    static constexpr ApiCall<struct GetUserStaminaRecoverItemRequest, struct GetUserStaminaRecoverItemResponse>
        GetUserStaminaRecoverItem{};
    static constexpr ApiCall<struct GetUserEventPointRequest, struct GetUserEventPointResponse> GetUserEventPoint{};
    static constexpr ApiCall<struct GetUserSoulRequest, struct GetUserSoulResponse> GetUserSoul{};
    static constexpr ApiCall<struct GetUserTrainingItemRequest, struct GetUserTrainingItemResponse>
        GetUserTrainingItem{};
    static constexpr ApiCall<struct GetUserOnlinestaminaRecoverItemRequest,
                             struct GetUserOnlinestaminaRecoverItemResponse>
        GetUserOnlinestaminaRecoverItem{};
    static constexpr ApiCall<struct GetUserEquipmentByIdRequest, struct GetUserEquipmentByIdResponse>
        GetUserEquipmentById{};
    /// Medals and tickets that the server has none of are only written when that is asked for.
    static ICommand GetUserItemAndPoint(OnSucceeded<struct GetUserItemAndPointResponse> onSucceeded = {},
                                        OnFailure<struct GetUserItemAndPointResponse> onFailure = {},
                                        bool isZeroCount = false);
    static ICommand SellItem(const struct SellItemRequest& request,
                             OnSucceeded<struct SellItemResponse> onSucceeded = {},
                             OnFailure<struct SellItemResponse> onFailure = {});

    // Parties, equipment, characters
    static constexpr ApiCall<struct GetPartyRequest, struct GetPartyResponse> GetParty{};
    static constexpr ApiCall<struct UpdatePartyInfoRequest, struct UpdatePartyInfoResponse> UpdatePartyInfo{};
    static constexpr ApiCall<struct UpdateMainPartyRequest, struct UpdateMainPartyResponse> UpdateMainParty{};
    static constexpr ApiCall<struct ChangeEquipmentRequest, struct ChangeEquipmentResponse> ChangeEquipment{};
    static constexpr ApiCall<struct UnlockEquipmentRequest, struct UnlockEquipmentResponse> UnlockEquipment{};
    static constexpr ApiCall<struct CreateEquipmentRequest, struct CreateEquipmentResponse> CreateEquipment{};
    static constexpr ApiCall<struct SetEquipmentLockFlagRequest, struct SetEquipmentLockFlagResponse>
        SetEquipmentLockFlag{};
    static constexpr ApiCall<struct SellEquipmentRequest, struct SellEquipmentResponse, SALE> SellEquipment{};
    static constexpr ApiCall<struct DisassembleEquipmentRequest, struct DisassembleEquipmentResponse, SALE>
        DisassembleEquipment{};
    static constexpr ApiCall<struct UnlockBoostPanelRequest, struct UnlockBoostPanelResponse> UnlockBoostPanel{};
    static constexpr ApiCall<struct UnlockBoostBoardRequest, struct UnlockBoostBoardResponse> UnlockBoostBoard{};
    static constexpr ApiCall<struct IncreaseCharaexpRequest, struct IncreaseCharaexpResponse> IncreaseCharaexp{};
    static constexpr ApiCall<struct UpgradeSkillLevelRequest, struct UpgradeSkillLevelResponse> UpgradeSkillLevel{};
    static constexpr ApiCall<struct GetRankBonusRequest, struct GetRankBonusResponse> GetRankBonus{};
    static constexpr ApiCall<struct ExchangeShardsRequest, struct ExchangeShardsResponse> ExchangeShards{};

    // Missions. Sets and missions come in pages, too.
    static constexpr PagedApiCall<struct GetMissionTypeRequest, struct GetMissionTypeResponse> GetMissionType{};
    static constexpr PagedApiCall<struct GetMissionInfoRequest, struct GetMissionInfoResponse> GetMissionInfo{};
    static constexpr ApiCall<struct UpdateMissionProgressRequest, struct UpdateMissionProgressResponse>
        UpdateMissionProgress{};
    static constexpr ApiCall<struct UpdateMissionProgressBulkRequest, struct UpdateMissionProgressBulkResponse>
        UpdateMissionProgressBulk{};
    static constexpr ApiCall<struct GetCompletedMissionRequest, struct GetCompletedMissionResponse>
        GetCompletedMission{};
    static constexpr ApiCall<struct GetMissionRewardRequest, struct GetMissionRewardResponse> GetMissionReward{};
    /// Those of a battle go out with its result.
    static constexpr ApiCall<struct UploadMissionProgressBulkRequest, struct UploadMissionProgressBulkResponse>
        UploadMissionProgressBulk{};

    // Home, presents, profile
    /// Asks once an hour unless it is forced to. Empty when it doesn't.
    static ICommand GetHomeInfo(OnSucceeded<struct GetHomeInfoResponse> onSucceeded = {},
                                OnFailure<struct GetHomeInfoResponse> onFailure = {}, bool isForce = false);
    static constexpr ApiCall<struct GetNotificationStatusRequest, struct GetNotificationStatusResponse>
        GetNotificationStatus{};
    static constexpr ApiCall<struct GetPlayerStatusRequest, struct GetPlayerStatusResponse> GetPlayerStatus{};
    static constexpr ApiCall<struct GetPersonalMessageRequest, struct GetPersonalMessageResponse> GetPersonalMessage{};
    static constexpr ApiCall<struct GetPresentBoxRequest, struct GetPresentBoxResponse> GetPresentBox{};
    static constexpr ApiCall<struct ReceivePresentBoxRequest, struct ReceivePresentBoxResponse> ReceivePresentBox{};
    static constexpr ApiCall<struct GetPresentBoxHistoryRequest, struct GetPresentBoxHistoryResponse>
        GetPresentBoxHistory{};
    static constexpr ApiCall<struct UpdateAvatarRequest, struct UpdateAvatarResponse> UpdateAvatar{};
    static constexpr ApiCall<struct UpdateUserNameRequest, struct UpdateUserNameResponse> UpdateUserName{};
    static constexpr ApiCall<struct GetAvatarRequest, struct GetAvatarResponse> GetAvatar{};
    static constexpr ApiCall<struct SetAvatarBattleStyleRequest, struct SetAvatarBattleStyleResponse>
        SetAvatarBattleStyle{};
    static constexpr ApiCall<struct GetAvatarBattleStyleRequest, struct GetAvatarBattleStyleResponse>
        GetAvatarBattleStyle{};
    static constexpr ApiCall<struct SetAssistPhraseRequest, struct SetAssistPhraseResponse> SetAssistPhrase{};
    static constexpr ApiCall<struct SetHonorRequest, struct SetHonorResponse> SetHonor{};

    // Friends
    static constexpr ApiCall<struct SearchUserRequest, struct SearchUserResponse> SearchUser{};
    static constexpr ApiCall<struct SendFriendRequestRequest, struct SendFriendRequestResponse> SendFriendRequest{};
    static constexpr ApiCall<struct ApproveFriendRequestRequest, struct ApproveFriendRequestResponse>
        ApproveFriendRequest{};
    static constexpr ApiCall<struct RejectFriendRequestRequest, struct RejectFriendRequestResponse>
        RejectFriendRequest{};
    static constexpr ApiCall<struct DissolveFriendRequest, struct DissolveFriendResponse> DissolveFriend{};
    static constexpr ApiCall<struct GetFriendListRequest, struct GetFriendListResponse> GetFriendList{};
    static constexpr ApiCall<struct GetRequestListRequest, struct GetRequestListResponse> GetRequestList{};
    static constexpr ApiCall<struct OffFriendNewBadgeRequest, struct OffFriendNewBadgeResponse> OffFriendNewBadge{};

    // Draws
    static ICommand GetGashaInfo(OnSucceeded<struct GetGashaInfoResponse> onSucceeded,
                                 OnFailure<struct GetGashaInfoResponse> onFailure = {});
    static ICommand ExecuteGasha(const struct ExecuteGashaRequest& request,
                                 OnSucceeded<struct ExecuteGashaResponse> onSucceeded = {},
                                 OnFailure<struct ExecuteGashaResponse> onFailure = {});
    /// The callback gets an empty list when the server refuses.
    static Routine GetGashaInfo(CallbackOf<const std::vector<GashaInfo>&> callback);
    /// The callback hears whether it worked. When the draw is over already, the player is told before that.
    static Routine ExecuteGasha(std::int32_t id, CallbackOf<bool, const struct ExecuteGashaResponse&> callback);
    static constexpr PagedApiCall<struct GetGashaItemHistoryRequest, struct GetGashaItemHistoryResponse>
        GetGashaItemHistory{};

    // Shops
    /// Nobody waits for it.
    static constexpr ApiCall<struct GetShopItemListRequest, struct GetShopItemListResponse,
                             RequestFlags{.DisplayLoadingIcon = false, .part = Closable::Shop, .IsSilent = true}>
        GetShopItemList{};
    static constexpr ApiCall<struct GetBalanceRequest, struct GetBalanceResponse> GetBalance{};
    static constexpr ApiCall<struct GetPurchaseHistoryRequest, struct GetPurchaseHistoryResponse> GetPurchaseHistory{};
    static constexpr PagedApiCall<struct GetPackageProductListRequest, struct GetPackageProductListResponse>
        GetPackageProductList{};
    static constexpr ApiCall<struct PurchasePackageProductRequest, struct PurchasePackageProductResponse>
        PurchasePackageProduct{};
    static constexpr ApiCall<struct GetVipRewardInfoRequest, struct GetVipRewardInfoResponse> GetVipRewardInfo{};
    static constexpr ApiCall<struct GiveVipRewardRequest, struct GiveVipRewardResponse> GiveVipReward{};
    static constexpr ApiCall<struct GetAvailableVipIdListRequest, struct GetAvailableVipIdListResponse>
        GetAvailableVipIdList{};
    /// For the button that leads to what they bring: nobody waits for it.
    static constexpr ApiCall<struct GetAvailableVipIdListRequest, struct GetAvailableVipIdListResponse,
                             RequestFlags{.DisplayLoadingIcon = false, .IsSilent = true}>
        LookForSubscriptions{};
    static constexpr ApiCall<struct TradeMedalItemRequest, struct TradeMedalItemResponse> TradeMedalItem{};
    /// Asks once an hour, and is empty when it doesn't.
    static ICommand GetMedalShopItemList(OnSucceeded<struct GetMedalShopItemListResponse> onSucceeded = {},
                                         OnFailure<struct GetMedalShopItemListResponse> onFailure = {});
    static constexpr ApiCall<struct GetTradingGroupListRequest, struct GetTradingGroupListResponse, TRADING>
        GetTradingGroupList{};
    static constexpr ApiCall<struct GetTradingItemListRequest, struct GetTradingItemListResponse, TRADING>
        GetTradingItemList{};
    /// Further pages, while the player goes on looking.
    static constexpr ApiCall<struct GetTradingItemListRequest, struct GetTradingItemListResponse,
                             RequestFlags{.DisplayLoadingIcon = false, .part = Closable::Trading, .IsSilent = true}>
        GetMoreTradingItems{};
    static constexpr ApiCall<struct TradeItemRequest, struct TradeItemResponse, TRADING> TradeItem{};
    static constexpr ApiCall<struct ReshuffleTradingItemListRequest, struct ReshuffleTradingItemListResponse, TRADING>
        ReshuffleTradingItemList{};

    // The story
    static constexpr ApiCall<struct GetStoryMaintenanceStatusRequest, struct GetStoryMaintenanceStatusResponse>
        GetStoryMaintenanceStatus{};
    static constexpr ApiCall<struct GetStoryModeStatusRequest, struct GetStoryModeStatusResponse> GetStoryModeStatus{};
    static constexpr ApiCall<struct GetTrainCategoryInfoRequest, struct GetTrainCategoryInfoResponse>
        GetTrainCategoryInfo{};
    static constexpr ApiCall<struct GetTrainBattleInfoRequest, struct GetTrainBattleInfoResponse> GetTrainBattleInfo{};
    static constexpr ApiCall<struct RecoverStaminaRequest, struct RecoverStaminaResponse> RecoverStamina{};
    static constexpr ApiCall<struct OpenStoryBattleRequest, struct OpenStoryBattleResponse> OpenStoryBattle{};
    static constexpr ApiCall<struct RecoverStoryBattleRequest, struct RecoverStoryBattleResponse> RecoverStoryBattle{};
    static constexpr ResultCall<struct GetResultStoryBattleRequest, struct GetResultStoryBattleResponse, STORY>
        GetResultStoryBattle{};
    static ICommand PlayStoryBattle(const struct PlayStoryBattleRequest& request, bool isPlayDemo, std::int32_t itemId,
                                    OnSucceeded<struct PlayStoryBattleResponse> onSucceeded = {},
                                    OnFailure<struct PlayStoryBattleResponse> onFailure = {});
    static ICommand CheckBattleSession(struct CheckBattleSessionRequest request,
                                       OnSucceeded<struct CheckBattleSessionResponse> onSucceeded = {},
                                       OnFailure<struct CheckBattleSessionResponse> onFailure = {});
    // All pages of a list
    static ICommand GetStoryModeStatusAll();
    static ICommand GetTrainCategoryInfoAll();
    static ICommand GetTrainBattleInfoAll();
    /// These three lists.
    static Routine GetStoryAll();

    // The ranking event
    static constexpr ApiCall<struct GetRankingEventInfoRequest, struct GetRankingEventInfoResponse> GetRankEventInfo{};
    static constexpr ApiCall<struct GetRankingEventTotalScoreRewardRequest,
                             struct GetRankingEventTotalScoreRewardResponse>
        GetRankingEventTotalScoreReward{};
    static constexpr ApiCall<struct GetReceivedTotalScoreRewardListRequest,
                             struct GetReceivedTotalScoreRewardListResponse>
        GetReceivedTotalScoreRewardList{};
    static constexpr ApiCall<struct GetRankingEventRankingRewardRequest, struct GetRankingEventRankingRewardResponse>
        GetRankingEventRankingReward{};
    static constexpr ApiCall<struct GetRankingEventRankingInfoRequest, struct GetRankingEventRankingInfoResponse>
        GetRankingEventRankingInfo{};
    static constexpr ApiCall<struct GetRankingEventTopRankingRequest, struct GetRankingEventTopRankingResponse>
        GetRankingEventTopRanking{};
    static constexpr ApiCall<struct GetRankingEventBestScoreRankingRequest,
                             struct GetRankingEventBestScoreRankingResponse>
        GetRankingEventBestScoreRanking{};

    // Battles against other players, and their rankings
    static ICommand RatingTopInfo(bool isMissionCompleteCheckDirty,
                                  OnSucceeded<struct RatingTopInfoResponse> onSucceeded = {},
                                  OnFailure<struct RatingTopInfoResponse> onFailure = {});
    static ICommand PlayFriendBattle(const struct PlayFriendBattleRequest& request,
                                     Mirror::FriendBattleType friendBattleType,
                                     OnSucceeded<struct PlayFriendBattleResponse> onSucceeded = {},
                                     OnFailure<struct PlayFriendBattleResponse> onFailure = {});
    static constexpr ApiCall<struct RecoverOnlineStaminaRequest, struct RecoverOnlineStaminaResponse>
        RecoverOnlineStamina{};
    static constexpr ResultCall<struct GetResultFriendBattleRequest, struct GetResultFriendBattleResponse>
        GetResultFriendBattle{};
    static constexpr ApiCall<struct GetPlayerBattleStatusRequest, struct GetPlayerBattleStatusResponse>
        GetPlayerBattleStatus{};
    static constexpr ApiCall<struct GetOnlineBattleHistoryRequest, struct GetOnlineBattleHistoryResponse>
        GetOnlineBattleHistory{};
    static constexpr ApiCall<struct AlertUserRequest, struct AlertUserResponse> AlertUser{};
    static constexpr ApiCall<struct GetRatingBattleInfoRequest, struct GetRatingBattleInfoResponse, RATING>
        GetRatingBattleInfo{};
    static constexpr ApiCall<struct PlayRatingBattleRequest, struct PlayRatingBattleResponse, RATING>
        PlayRatingBattle{};
    static constexpr ResultCall<struct GetResultRatingBattleRequest, struct GetResultRatingBattleResponse, RATING>
        GetResultRatingBattle{};
    static constexpr ApiCall<struct GetFriendBattleInfoRequest, struct GetFriendBattleInfoResponse, RATING>
        GetFriendBattleInfo{};
    static constexpr ApiCall<struct GetTopRankingRequest, struct GetTopRankingResponse, RATING> GetTopRanking{};
    /// An extra: whatever becomes of it, the ranking is there.
    static constexpr ApiCall<struct GetPlayerRankingRequest, struct GetPlayerRankingResponse,
                             RequestFlags{.part = Closable::RatingBattle, .IsSilent = true}>
        GetPlayerRanking{};
    static constexpr ApiCall<struct GetPrevTopRankingRequest, struct GetPrevTopRankingResponse, RATING>
        GetPrevTopRanking{};
    static constexpr ApiCall<struct GetPrevPlayerRankingRequest, struct GetPrevPlayerRankingResponse, RATING>
        GetPrevPlayerRanking{};
    static constexpr ApiCall<struct GetOldRankingRequest, struct GetOldRankingResponse, RATING> GetOldRanking{};
    static constexpr ApiCall<struct GetPrevSeasonRewardRequest, struct GetPrevSeasonRewardResponse, RATING>
        GetPrevSeasonReward{};

    // Opponents. A cancelled search ends at once.
    static ICommand CreateFriendMatchToken(OnSucceeded<struct CreateFriendMatchTokenResponse> onSucceeded,
                                           OnFailure<struct CreateFriendMatchTokenResponse> onFailure,
                                           OnPush<struct FriendMatchRequestResponse> onFriendMatchRequest,
                                           OnPush<struct FrinedMatchCanceledResponse> onFriendMatchCanceled);
    static ICommand GetCurrentFriendMatchToken(OnSucceeded<struct GetCurrentFriendMatchTokenResponse> onSucceeded,
                                               OnFailure<struct GetCurrentFriendMatchTokenResponse> onFailure,
                                               OnPush<struct FriendMatchRequestResponse> onFriendMatchRequest,
                                               OnPush<struct FrinedMatchCanceledResponse> onFriendMatchCanceled);
    static ICommand RequestFriendMatch(const struct RequestFriendMatchRequest& request,
                                       OnSucceeded<struct RequestFriendMatchResponse> onSucceeded,
                                       OnFailure<struct RequestFriendMatchResponse> onFailure,
                                       OnPush<struct RecvPeerInfoResponse> onRecvPeerInfo);
    static ICommand AcceptFriendMatch(const struct AcceptFriendMatchRequest& request,
                                      OnSucceeded<struct AcceptFriendMatchResponse> onSucceeded,
                                      OnFailure<struct AcceptFriendMatchResponse> onFailure,
                                      OnPush<struct RecvPeerInfoResponse> onRecvPeerInfo);
    static ICommand RequestRankMatch(const struct RequestRankMatchRequest& request,
                                     OnSucceeded<struct RequestRankMatchResponse> onSucceeded,
                                     OnFailure<struct RequestRankMatchResponse> onFailure,
                                     OnPush<struct RecvPeerInfoResponse> onRecvPeerInfo);
    static ICommand RequestMatching(const struct RequestMatchingRequest& request,
                                    OnSucceeded<struct RequestMatchingResultResponse> onSucceeded,
                                    OnFailure<struct RequestMatchingResultResponse> onFailure,
                                    OnPush<struct RecvPeerInfoResponse> onRecvPeerInfo);
    static ICommand CancelFriendMatch(OnSucceeded<struct CancelFriendMatchResponse> onSucceeded = {});
    static ICommand CancelRankMatch(OnSucceeded<struct CancelRankMatchResponse> onSucceeded = {});
    static ICommand CancelMatching(OnSucceeded<struct CancelMatchingResponse> onSucceeded = {});
    static constexpr ApiCall<struct InvalidateFriendMatchTokenRequest, struct InvalidateFriendMatchTokenResponse>
        InvalidateFriendMatchToken{};
    /// At any time, also in a battle: the player notices nothing of it, whatever the server says.
    static void DenyFriendMatch(const struct DenyFriendMatchRequest& request);
    static constexpr ApiCall<struct DeliverFriendMatchTokenRequest, struct DeliverFriendMatchTokenResponse>
        DeliverFriendMatchToken{};
    static constexpr ApiCall<struct RequestDirectFriendMatchRequest, struct RequestDirectFriendMatchResponse>
        RequestDirectFriendMatch{};
    static constexpr ApiCall<struct SendPeerInfoRequest, struct SendPeerInfoResponse, UNSEEN> SendPeerInfo{};
    static constexpr ApiCall<struct RequestTurnRequest, struct RequestTurnResponse, UNSEEN> RequestTurn{};
    static constexpr ApiCall<struct RequestTurnExRequest, struct RequestTurnExResponse, UNSEEN> RequestTurnEx{};
};

}
