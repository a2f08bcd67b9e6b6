#pragma once

#include "requests/PagedApiCall.hpp"

namespace Zephyk::Api {

/// All that screens ask of the agent server: `ClientRequest::Instance()->SellEquipment(request, onSucceeded,
/// onFailure)`. A new command takes a line here, and a step beside those of its family when its reply changes the
/// player's data (see SaveSteps).
struct ApiCalls {
    // Versions and settings
    static constexpr ApiCall<struct GetVersionRequest, struct GetVersionResponse> GetVersion{};

    // Possessions
    static constexpr ApiCall<struct GetUserItemAndPointRequest, struct GetUserItemAndPointResponse>
        GetUserItemAndPoint{};
    static constexpr ApiCall<struct GetUserCharaexpMaterialRequest, struct GetUserCharaexpMaterialResponse>
        GetUserCharaexpMaterial{};
    static constexpr ApiCall<struct GetUserGenericMaterialRequest, struct GetUserGenericMaterialResponse>
        GetUserGenericMaterial{};
    static constexpr PagedApiCall<struct GetUserEquipmentRequest, struct GetUserEquipmentResponse> GetUserEquipment{};

    // Parties
    static constexpr ApiCall<struct UpdatePartyInfoRequest, struct UpdatePartyInfoResponse> UpdatePartyInfo{};
    static constexpr ApiCall<struct UpdateMainPartyRequest, struct UpdateMainPartyResponse> UpdateMainParty{};
    static constexpr ApiCall<struct ChangeEquipmentRequest, struct ChangeEquipmentResponse> ChangeEquipment{};

    // Equipment
    static constexpr ApiCall<struct UnlockEquipmentRequest, struct UnlockEquipmentResponse> UnlockEquipment{};
    static constexpr ApiCall<struct CreateEquipmentRequest, struct CreateEquipmentResponse> CreateEquipment{};
    static constexpr ApiCall<struct SetEquipmentLockFlagRequest, struct SetEquipmentLockFlagResponse>
        SetEquipmentLockFlag{};
    static constexpr ApiCall<struct SellEquipmentRequest, struct SellEquipmentResponse> SellEquipment{};
    static constexpr ApiCall<struct DisassembleEquipmentRequest, struct DisassembleEquipmentResponse>
        DisassembleEquipment{};

    // Characters
    static constexpr ApiCall<struct UnlockBoostPanelRequest, struct UnlockBoostPanelResponse> UnlockBoostPanel{};
    static constexpr ApiCall<struct UnlockBoostBoardRequest, struct UnlockBoostBoardResponse> UnlockBoostBoard{};
    static constexpr ApiCall<struct IncreaseCharaexpRequest, struct IncreaseCharaexpResponse> IncreaseCharaexp{};
    static constexpr ApiCall<struct UpgradeSkillLevelRequest, struct UpgradeSkillLevelResponse> UpgradeSkillLevel{};
    static constexpr ApiCall<struct GetRankBonusRequest, struct GetRankBonusResponse> GetRankBonus{};
    static constexpr ApiCall<struct ExchangeShardsRequest, struct ExchangeShardsResponse> ExchangeShards{};
};

}
