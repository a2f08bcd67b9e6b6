#pragma once

#include <cstdint>
#include <map>
#include <utility>

/// How hard one attribute hits another, in percent.
class AttributeCorrelation {
public:
    static constexpr std::int32_t DefaultCoeficcientOnAttribute = 100; // of pairs that the table doesn't list

    /// Copies the design table.
    AttributeCorrelation();

    std::int32_t GetDamageParam(std::int32_t senderAttribute, std::int32_t receiverAttribute) const {
        const auto found = damageParams.find({senderAttribute, receiverAttribute});
        return found == damageParams.end() ? DefaultCoeficcientOnAttribute : found->second;
    }

private:
    std::map<std::pair<std::int32_t, std::int32_t>, std::int32_t> damageParams;
};
