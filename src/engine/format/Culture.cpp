/*
 * Keeps for each thread a function, asked anew by Shown, that names the culture; threads start
 * with the invariant one.
 */
#include "engine/format/Culture.hpp"

#include "engine/format/Languages.hpp"

namespace {

thread_local const Culture& (*shown)() = &Culture::Invariant;

}

const Culture& Culture::Shown() {
    return shown();
}

void Culture::Show(const Culture& (*ofPlayer)()) {
    shown = ofPlayer;
}

const Culture& Culture::Invariant() {
    static const Culture invariant;
    return invariant;
}

const Culture& Culture::Of(const std::string& name) {
    // The region doesn't count: "fr-CA" is looked up as "fr".
    const Language language = Languages::Find(name.substr(0, 2));
    return language == Language::None ? Invariant() : Languages::Of(language).culture;
}
