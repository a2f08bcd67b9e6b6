#include "engine/loading/TypeTable.hpp"

#include <stdexcept>

const TypeTable::Builder& TypeTable::operator[](const std::string& name) const {
    const auto found = builders.find(name);
    if (found == builders.end())
        throw std::runtime_error("no component is called " + name);
    return found->second;
}

const TypeTable::BehaviourMaker& TypeTable::BehaviourMakerOf(const std::string& name) const {
    const auto found = behaviourMakers.find(name);
    if (found == behaviourMakers.end())
        throw std::runtime_error("no state behaviour is called " + name);
    return found->second;
}
