#include "requests/ServerSettings.hpp"

#include "engine/records/Records.hpp"
#include "protocol/tls/CertStore.hpp"
#include "requests/NetworkConfig.hpp"

#include <cstdint>
#include <stdexcept>

namespace {

[[noreturn]] void Refuse(const std::string& field, const std::string& reason) {
    throw std::runtime_error(field + " " + reason);
}

/// A misspelt field would otherwise leave the right one empty.
void RefuseUnknownFields(const Json& given, const Json& known, const std::string& place) {
    const auto* const fields = given.As<JsonObject>();
    for (std::size_t i = 0; fields && i < fields->Names().size(); i++) {
        const std::string& name = fields->Names()[i];
        const Json* const found = known.As<JsonObject>() ? known.As<JsonObject>()->Find(name) : nullptr;
        if (!found)
            Refuse(place + name, "is no field");
        RefuseUnknownFields(fields->Values()[i], *found, place + name + ".");
    }
}

struct Address {
    const char* field;
    const std::string& value;
    bool isNeeded = true;
};

void Check(const Address& address) {
    if (address.value.empty() && address.isNeeded)
        Refuse(address.field, "is missing");
    if (!address.value.empty() && !address.value.starts_with("https://") && !address.value.starts_with("http://"))
        Refuse(address.field, "must begin with https:// or http://");
}

}

ServerSettings::ServerSettings(std::string_view text) : fields(Json::Parse(text)) {
    NetworkConfig config;
    RefuseUnknownFields(fields, JsonWriter().Write(config), "");
    JsonReader().Read(fields, config);
    const NetworkConfig::Servers& servers = config.product;
    if (servers.apiServer.empty())
        Refuse("product.apiServer", "is missing");
    if (servers.apiServer.find_first_of(":/") != std::string::npos)
        Refuse("product.apiServer", "must be the name of a host, and nothing else");
    if (servers.apiPort <= 0 || servers.apiPort > UINT16_MAX)
        Refuse("product.apiPort", "is no port");
    for (const Address& address : {Address{"product.dataServer", servers.dataServer},
                                   {"product.infomationAddress", servers.infomationAddress},
                                   {"product.maintenanceServer", servers.maintenanceServer},
                                   {"serviceStatusURL", config.serviceStatusURL},
                                   {"verificationPage", config.verificationPage},
                                   {"regionPage", config.regionPage},
                                   {"signInPage", config.signInPage, false},
                                   {"examinationURL", config.examinationURL, false},
                                   {"storeURL", config.storeURL, false}})
        Check(address);
    if (!servers.dataServer.ends_with('/'))
        Refuse("product.dataServer", "must end with /");
    if (!config.authorities.empty() && config.authorities.find("-----BEGIN CERTIFICATE-----") == std::string::npos)
        Refuse("authorities", "holds no certificate");
    loginServer = servers.apiServer;
    files = {{"product.dataServer", servers.dataServer + "index"},
             {"product.infomationAddress", servers.infomationAddress + "/en/information_en.json"},
             {"product.maintenanceServer", servers.maintenanceServer},
             {"serviceStatusURL", config.serviceStatusURL},
             {"verificationPage", config.verificationPage},
             {"regionPage", config.regionPage}};
}

void ServerSettings::Use() const {
    NetworkConfig& config = *NetworkConfig::Instance();
    JsonReader().Read(fields, config);
    Quillet::Runtime::IO::CertStore::AddAll(config.authorities);
}
