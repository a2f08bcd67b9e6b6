#pragma once

#include "data/texts/LanguageMasterData.hpp"

#include <string>

/// What the command line says. Throws when that makes no sense.
struct Arguments {
    Arguments(int argc, char** argv);

    std::string content;
    std::string saves = "saves";
    Language language = Language::None; // that of the options
    std::string scene;                  // the one to begin with
    std::string joined;                 // the folder of the window whose servers it plays on, in place of its own
    std::string servers;                // a file that leads to a publisher's servers, in place of its own
    std::string packed;                 // a folder for what his data server has to serve: then nothing is played
    int height = 1920;                  // without a display, of the screen by a width of 1080
    bool isNew = false;                 // begins as a new player
    bool isDebug = false;               // measures all the time, and logs what happens on the connections
};
