#pragma once

#include "data/master/BoostGroup.hpp"

/// The rules of the boost boards. Look-ups throw when there is no such row.
struct BoostFunction {
    static std::shared_ptr<const boost_param_master> GetParamData(std::int32_t paramMasterId);
    static std::shared_ptr<const boost_class_up_master> GetClassupData(std::int32_t classUpMasterId);

    /// Classes count from 1. Without `isThrow` a missing one gives nothing.
    static const boost_class_up_master::Table* GetClassupTable(std::int32_t characterClassId,
                                                               const boost_class_up_master& classUpData, bool isThrow);
};
