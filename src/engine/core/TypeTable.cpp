#include "engine/core/TypeTable.hpp"

#include "engine/core/Log.hpp"

#include <stdexcept>

namespace {

template <class Found>
const Found& Find(const std::map<std::string, Found>& known, const std::string& kind, const std::string& name) {
    const auto found = known.find(name);
    if (found == known.end())
        throw std::runtime_error("no " + kind + " is called " + name);
    return found->second;
}

}

const ObjectType& TypeTable::operator[](const std::string& name) const {
    return *Find(components, "component", name);
}

const TypeTable::BehaviourMaker& TypeTable::BehaviourMakerOf(const std::string& name) const {
    return Find(behaviourMakers, "state behaviour", name);
}

const TypeTable::DataMaker& TypeTable::DataMakerOf(const std::string& name) const {
    return Find(dataMakers, "class of data assets", name);
}

std::string TypeTable::NameOf(const std::type_info& type) {
    const std::string name = TypeName(type);
    const std::size_t colon = name.rfind(':');
    return colon == name.npos ? name : name.substr(colon + 1);
}
