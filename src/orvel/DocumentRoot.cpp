/*
 * Reads keys from JSON, looks actions up and lays one document over another. A written key names
 * its kind by the field that holds the payload; MakePayload turns the number of that kind into a
 * default record, which serves reading from JSON and unpacking alike. Payloads are shared between
 * keys, not copied, when one document overrides another.
 */
#include "orvel/DocumentRoot.hpp"

#include <algorithm>

namespace Orvel {

namespace {

// KIND has to be known when compiling, so each index is compared with the one asked for and at
// most one emplace runs.
template <std::size_t... KIND>
void Emplace(KeyPayload& payload, std::size_t kind, std::index_sequence<KIND...>) {
    ((KIND == kind ? void(payload.emplace<KIND>()) : void()), ...);
}

/// What the later action's keys do now happens when the earlier one's do.
void OverrideKeys(Action& action, const Action& later) {
    for (const TimelineKey& source : later.keys)
        for (TimelineKey& key : action.keys)
            if (key.overrideId == source.overrideId && key.Type() == source.Type())
                key.payload = source.payload;
}

}

std::shared_ptr<KeyPayload> MakePayload(std::int32_t type) {
    constexpr std::size_t KINDS = std::variant_size_v<KeyPayload>;
    if (type < 0 || std::size_t(type) >= KINDS)
        return nullptr;
    auto payload = std::make_shared<KeyPayload>();
    Emplace(*payload, std::size_t(type), std::make_index_sequence<KINDS>());
    return payload;
}

void SIntRange::FromJson(const Json& written) {
    std::array<std::int32_t, 2> range{};
    if (written.As<JsonArray>()) {
        JsonReader().Read(written, range);
    } else {
        JsonReader().Read(written, range[0]);
        range[1] = range[0] + 1;
    }
    *this = {range[0], range[1]};
}

void TimelineKey::FromJson(const Json& written) {
    const JsonObject* const object = written.As<JsonObject>();
    if (!object)
        throw std::runtime_error("it is no object");
    // A name such as frameRange is no kind, so it becomes Invalid, MakePayload gives null and it
    // is passed over. Of two kinds the one that Names gives last stays.
    for (const std::string& name : object->Names())
        if (const std::shared_ptr<KeyPayload> made =
                MakePayload(std::int32_t(EnumNames<KeyType>::Find(name).value_or(KeyType::Invalid)))) {
            std::visit([&](auto& record) { JsonReader().ReadField(*object, name, record); }, *made);
            payload = made;
        }
    if (!payload)
        throw std::runtime_error("it has no kind");
    // A projectile's own default. It has to be set before ReadFields, so that a written
    // terminationTrigger replaces it.
    if (Type() == KeyType::Projectile)
        terminationTrigger = {TerminationTrigger::ChangeAction};
    JsonReader().ReadFields(*object, *this);
}

bool TimelineKey::IsHit() const {
    const auto* const projectile = As<Projectile>();
    return As<Hitbox>() || (projectile && projectile->useHitbox);
}

bool TimelineKey::IsLastHitCandidate() const {
    const auto* const projectile = As<Projectile>();
    return projectile ? projectile->IsLastHitCandidate() : As<Hitbox>() && As<Hitbox>()->IsLastHitCandidate();
}

const Action* DocumentRoot::Find(std::int32_t id) const {
    const auto found = std::ranges::find(actions, id, &Action::id);
    return found == actions.end() ? nullptr : &*found;
}

const Action* DocumentRoot::Find(const std::string& name) const {
    const auto found = std::ranges::find(actions, name, &Action::name);
    return found == actions.end() ? nullptr : &*found;
}

void DocumentRoot::OverrideActions(const DocumentRoot& src) {
    for (const Action& later : src.actions) {
        // An id that isn't there yet is added at the end. With All the earlier action is replaced
        // as a whole; otherwise only the payloads of matching keys change, and its name, length
        // and labels stay.
        const auto found = std::ranges::find(actions, later.id, &Action::id);
        if (found == actions.end())
            actions.push_back(later);
        else if (later.overrideMethod == Action::OverrideMethod::All)
            *found = later;
        else
            OverrideKeys(*found, later);
    }
}

}
