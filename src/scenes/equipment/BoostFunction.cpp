#include "scenes/equipment/BoostFunction.hpp"

#include "data/master/ExpectRow.hpp"

std::shared_ptr<const boost_param_master> BoostFunction::GetParamData(std::int32_t paramMasterId) {
    return ExpectRow<boost_param_master>(paramMasterId, "想定外のパラメーターID:{0}");
}

std::shared_ptr<const boost_class_up_master> BoostFunction::GetClassupData(std::int32_t classUpMasterId) {
    return ExpectRow<boost_class_up_master>(classUpMasterId, "想定外のクラスID:{0}");
}

const boost_class_up_master::Table*
BoostFunction::GetClassupTable(std::int32_t characterClassId, const boost_class_up_master& classUpData, bool isThrow) {
    const boost_class_up_master::Table* const found = classUpData.GetTable(characterClassId);
    if (!found && isThrow)
        throw std::runtime_error(Format("想定外のクラス:{0}", {characterClassId}));
    return found;
}
