#pragma once

#include "engine/assets/DataAsset.hpp"
#include "engine/text/ParseNumber.hpp"
#include "shell/platform/QvHVRSystem.hpp"
#include "shell/platform/SNSUtility.hpp"

/// What outside services know the game by. Texts may be enciphered, so that whoever uses one deciphers it first.
class SDKSettings : public DataAsset {
public:
    /// Of the service that tells which advertisement brought a player.
    struct AttributionData {
        std::string d1 = "-1", d2 = "-1", d3 = "-1", d4 = "-1", d5 = "-1"; // the secret's id and its four parts
        std::string code, code2;
        FIELDS(d1, d2, d3, d4, d5, code, code2)

        std::array<std::int64_t, 5> Secret() const {
            std::array<std::int64_t, 5> numbers{};
            std::ranges::transform(std::array{d1, d2, d3, d4, d5}, numbers.begin(), [](const std::string& stored) {
                return ParseNumber<std::int64_t>(SNSUtility::Decrypto(stored));
            });
            return numbers;
        }
    };

    std::string PUSHCredentialId, PUSHAppId, PUSHSenderId;
    AttributionData Attribution;
    std::string webClientId; // for signing in
    QvHVRSystem::Support support;
    FIELDS(PUSHCredentialId, PUSHAppId, PUSHSenderId, Attribution, webClientId, support)
};
