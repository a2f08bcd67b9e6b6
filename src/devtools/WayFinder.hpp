#pragma once

#include <map>
#include <string>
#include <vector>

/// Whoever explores the game by pressing its buttons remembers here where they led.
class WayFinder {
public:
    /// What can be pressed on a screen now.
    void See(const std::string& screen, std::vector<std::string> buttons);
    void Learn(const std::string& screen, const std::string& button, const std::string& reached);
    /// Where a button leads as long as nothing else is known: nobody presses it to find out.
    void Expect(const std::string& screen, const std::string& button, const std::string& reached);

    /// What to press here on the shortest way to something that was never pressed. Empty when no way is known.
    std::string Next(const std::string& screen) const;

private:
    struct Screen {
        std::vector<std::string> buttons;        // that can be pressed now
        std::map<std::string, std::string> ways; // by button; where it led when it was last pressed
    };
    std::map<std::string, Screen> screens;
};
