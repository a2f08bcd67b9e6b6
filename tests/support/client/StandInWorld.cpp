#include "support/client/StandInWorld.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "requests/NetworkConfig.hpp"

StandInWorld::StandInWorld(const StandIn::Server::Options& options) : servers(options) {
    NetworkConfig& config = *NetworkConfig::Instance();
    config.product.apiServer = "127.0.0.1";
    config.product.apiPort = servers.login.Port();
    config.useSSL = options.tls != nullptr;
    auto& account = UserDataRoot::Instance()->localSaveData->userData;
    account.UpdateGuidAndKey("00000007-0000-0000-0000-000000000000", "00000000-0000-0000-0000-000000000001");
    account.UpdateUid(UID);
}

void StandInWorld::Serve(StandIn::DataServer& data, const Content& content) {
    const std::int32_t version = data.ServeAll(content);
    NetworkConfig& config = *NetworkConfig::Instance();
    config.product.dataServer = data.Address();
    config.product.maintenanceServer = data.Address() + "maintenance.json";
    config.serviceStatusURL = data.Address() + "status.php";
    config.examinationURL = data.Address() + "review";
    const auto lock = servers.world.Lock();
    servers.world.versions.tables = servers.world.versions.assets = version;
}
