#include "program/Arguments.hpp"

#include "devtools/overlay/DebugRoot.hpp"
#include "engine/text/ParseNumber.hpp"

#include <map>
#include <stdexcept>
#include <vector>

namespace {

constexpr const char* USAGE = "usage: game <content folder> [folder for saved files [language, such as fr]]\n"
                              "  --new               begin as a new player\n"
                              "  --join <folder>     play on the servers of the window whose files lie there\n"
                              "  --servers <file>    play on the servers that the file names\n"
                              "  --pack <folder>     write what their data server has to serve, and play nothing\n"
                              "  --scene <name>      begin with this screen, such as TourLists\n"
                              "  --height <pixels>   of the pictured screen, 1440 to 2520\n"
                              "  --debug             measure, and log what happens on the connections";

Language LanguageOf(const std::string& code) {
    const Language found = Languages::Find(code);
    if (found == Language::None)
        throw std::runtime_error("there is no language " + code);
    return found;
}

}

Arguments::Arguments(int argc, char** argv) {
    std::string wantedHeight = std::to_string(height);
    const std::map<std::string, std::string*> values = {{"--scene", &scene},
                                                        {"--join", &joined},
                                                        {"--servers", &servers},
                                                        {"--pack", &packed},
                                                        {"--height", &wantedHeight}};
    const std::map<std::string, bool*> switches = {{"--new", &isNew}, {"--debug", &isDebug}};
    std::vector<std::string> places;
    for (int i = 1; i < argc; i++) {
        const std::string argument = argv[i];
        if (const auto flag = switches.find(argument); flag != switches.end())
            *flag->second = true;
        else if (!argument.starts_with("--"))
            places.push_back(argument);
        else if (const auto value = values.find(argument); value != values.end() && ++i < argc)
            *value->second = argv[i];
        else
            throw std::runtime_error(USAGE);
    }
    if (places.empty() || places.size() > 3)
        throw std::runtime_error(USAGE);
    if (!joined.empty() && !servers.empty())
        throw std::runtime_error("--join and --servers lead to different servers");
    if (scene == DebugRoot::TAG) { // which is no screen, but lies over all of them
        isDebug = true;
        scene.clear();
    }
    height = TryParseNumber<int>(wantedHeight).value_or(0);
    if (height < 1440 || height > 2520)
        throw std::runtime_error("a screen is 1440 to 2520 pixels high");
    content = places[0];
    saves = places.size() > 1 ? places[1] : saves;
    language = places.size() > 2 ? LanguageOf(places[2]) : language;
}
