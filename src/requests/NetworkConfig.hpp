#pragma once

#include "engine/core/SingletonComponent.hpp"

#include <optional>

/// Every server address that the client uses. The scene file gives those of the deployment; a version of the app that a
/// store is still reviewing plays on servers of its own.
class NetworkConfig : public SingletonComponent<NetworkConfig> {
public:
    enum class ServiceStatusType { NOP = -1, InOperation, End };

    struct Servers {
        std::string apiServer; // the login server, which names the agent servers
        int apiPort = 34210;
        std::string v6ApiDomain; // of the agent servers' names, with its dot
        std::string dataServer;  // ends with "/"
        std::string infomationAddress;
        std::string maintenanceServer; // the notice of closed servers
        FIELDS(apiServer, apiPort, v6ApiDomain, dataServer, infomationAddress, maintenanceServer)
    };

    Servers product;
    bool useSSL = true;
    std::string authorities; // that may sign the login and agent servers' certificates, beside the app's own; as PEM
    std::string serviceStatusURL;
    std::string examinationURL, examinationKey; // names the servers for reviews; the key is Base64
    std::string appVersion;
    std::string storeURL;
    // Of outside services: where players sign in, prove that they are people, and learn where they live
    std::string signInPage, verificationPage, regionPage;
    std::string assetBundleURL, masterDataURL; // what the last bootstrap found; each ends with "/"
    bool prefersV4 = false;                    // the last way to the login server that worked
    FIELDS(product, useSSL, authorities, serviceStatusURL, examinationURL, examinationKey, appVersion, storeURL,
           signInPage, verificationPage, regionPage, assetBundleURL, masterDataURL)

    const std::string& ApiServer() const { return Current().apiServer; }
    int ApiPort() const { return Current().apiPort; }
    const std::string& V6ApiDomain() const { return Current().v6ApiDomain; }
    const std::string& DataServer() const { return Current().dataServer; }
    const std::string& InfomationAddress() const { return Current().infomationAddress; }
    const std::string& MaintenanceServer() const { return Current().maintenanceServer; }
    /// The index of the news in the player's language.
    std::string InfomationServer() const;
    const std::string& StoreURL() const { return storeURL; }
    const std::string& AssetBundleURL() const { return assetBundleURL; }
    const std::string& MasterDataURL() const { return masterDataURL; }
    // Of what lies there
    std::int32_t AssetVersion() const { return assetVersion; }
    std::int32_t MasterVersion() const { return masterVersion; }
    ServiceStatusType ServiceStatus() const { return serviceStatus; }
    bool IsReview() const { return review.has_value(); }

    /// Learns where today's asset bundles and design tables lie. Ends once it knows.
    Routine Initialize();
    /// Learns whether the game is still served.
    Routine GetServiceStatus();
    Routine CheckReview();

    static std::string GetDirectoryName(std::uint32_t value, const std::string& name);
    /// Of the index: eight digits, the lowest byte first. 0 when they aren't there.
    static std::uint32_t GetVersionValue(const std::string& text, std::size_t start);

private:
    const Servers& Current() const { return review ? *review : product; }
    void SetDirectories(std::uint32_t newAssetVersion, std::uint32_t newMasterVersion);

    std::optional<Servers> review; // while it counts
    std::int32_t assetVersion = 0, masterVersion = 0;
    ServiceStatusType serviceStatus = ServiceStatusType::NOP;
};
