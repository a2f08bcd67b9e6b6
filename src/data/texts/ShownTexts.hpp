#pragma once

#include "engine/loading/WrittenTexts.hpp"

#include <memory>
#include <set>

/// The texts of the language that is shown. Who loads them puts them here.
struct ShownTexts {
    Texts ofApp;                         // those that come with the app, for the time before the others are there
    std::shared_ptr<const Texts> loaded; // from the data server: once they are there, only they count
    std::set<std::string> missing;       // that were logged
};
