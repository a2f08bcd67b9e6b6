#include "support/client/StandInWorld.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "requests/NetworkConfig.hpp"

StandInWorld::StandInWorld(const StandIn::Server::Options& options) : servers(options) {
    NetworkConfig& config = *NetworkConfig::Instance();
    config.product.apiServer = "127.0.0.1";
    config.product.apiPort = servers.login.Port();
    config.useSSL = options.tls != nullptr;
    auto& account = Saves().userData;
    account.UpdateGuidAndKey("00000007-0000-0000-0000-000000000000", "00000000-0000-0000-0000-000000000001");
    account.UpdateUid(UID);
}
