#include "devtools/ServerAddresses.hpp"

#include "requests/NetworkConfig.hpp"

void ServerAddresses::Use() const {
    NetworkConfig& config = *NetworkConfig::Instance();
    config.product = {.apiServer = "127.0.0.1",
                      .apiPort = loginPort,
                      .dataServer = data,
                      .infomationAddress = data + "news",
                      .maintenanceServer = data + "maintenance.json"};
    config.useSSL = false;
    config.serviceStatusURL = data + "status.php";
    config.examinationURL = data + "review";
    config.signInPage = data + "sign-in";
    config.storeURL = data + "store";
    config.verificationPage = data + "human-check";
    config.regionPage = data + "region.json";
}
