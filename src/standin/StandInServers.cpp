#include "standin/StandInServers.hpp"

#include "engine/records/Json.hpp"
#include "standin/data/DataServer.hpp"
#include "standin/data/WebPages.hpp"

namespace StandIn {

StandInServers::StandInServers(const Server::Options& options)
    : agent(world, AgentReplies(), {.tls = options.tls, .framing = options.framing}),
      login(world, LoginReplies(), options) {
    const auto lock = world.Lock();
    world.onMoved = [this] { agent.Wake(); };
    world.agentEndPoint = {{127, 0, 0, 1}, agent.Port()};
}

void StandInServers::Serve(DataServer& data, GameFiles files) {
    const auto [appMajor, appMinor] = files.OldestApp();
    const std::int32_t version = data.Serve(std::move(files));
    ServeWebPages(data, world);
    const auto lock = world.Lock();
    world.versions = {version, version, appMajor, appMinor};
}

std::string StandInServers::SettingsWith(const DataServer& data, const TestAuthority* authority) const {
    JsonObject product, settings;
    product.Add("apiServer", std::string("127.0.0.1"));
    product.Add("apiPort", std::int64_t(login.Port()));
    product.Add("dataServer", data.Address());
    product.Add("infomationAddress", data.Address() + "news");
    product.Add("maintenanceServer", data.Address() + "maintenance.json");
    settings.Add("product", std::move(product));
    settings.Add("useSSL", authority != nullptr);
    settings.Add("authorities", authority ? authority->RootPem() : "");
    for (const auto& [field, page] : {std::pair{"serviceStatusURL", "status.php"},
                                      {"examinationURL", "review"},
                                      {"storeURL", "store"},
                                      {"signInPage", "sign-in"},
                                      {"verificationPage", "human-check"},
                                      {"regionPage", "region.json"}})
        settings.Add(field, data.Address() + page);
    return Json(std::move(settings)).ToPrettyString();
}

}
