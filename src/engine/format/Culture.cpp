#include "engine/format/Culture.hpp"

#include <map>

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
    static const std::map<std::string, Culture> cultures{
        {"ja", {".", ",", "yyyy/MM/dd"}}, {"en", {".", ",", "M/d/yyyy"}},   {"fr", {",", "\u00A0", "dd/MM/yyyy"}},
        {"zh", {".", ",", "yyyy/M/d"}},   {"pt", {",", ".", "dd/MM/yyyy"}}, {"es", {",", ".", "dd/MM/yyyy"}},
    };
    const auto found = cultures.find(name.substr(0, 2));
    return found == cultures.end() ? Invariant() : found->second;
}
