/*
 * Makes a behaviour from its JSON: "class" picks the maker, which reads the same JSON again for
 * the fields.
 */
#include "engine/animation/StateBehaviour.hpp"

std::unique_ptr<StateBehaviour> BehaviourDescription::Make(const TypeTable& types) const {
    std::string className;
    if (const auto* fields = said.As<JsonObject>())
        JsonReader().ReadField(*fields, "class", className);
    return types.BehaviourMakerOf(className)(said);
}
