#include "battle/peer/PeerNetworkErrorCode.hpp"

#include "data/texts/LanguageMasterData.hpp"

std::string PeerNetworkErrorCode::GetPeerNetworkErrorCode(PeerNetworkManager::ErrorType error, bool isLocalCause,
                                                          UseScene scene, int addInfo) {
    const int way = PeerNetworkManager::IsExist() ? PeerNetworkManager::Instance()->connectedType : 0;
    return Format("PN{0:0}{1:0}-{2:00}{3:00}{4:00}",
                  {isLocalCause ? 1 : 2, way, int(scene), int(error), std::max(addInfo, 0)});
}

std::string PeerNetworkErrorCode::GetPeerNetworkErrorCodeLocalize(PeerNetworkManager::ErrorType error,
                                                                  bool isLocalCause, UseScene scene, int addInfo) {
    const std::string code = GetPeerNetworkErrorCode(error, isLocalCause, scene, addInfo);
    Log("peer", code);
    return Localized("GEN_1400", {code});
}
