#pragma once

#include "shell/widgets/TextExpansion.hpp"

#include <memory>
#include <vector>

struct tips_master;

/// Hints for the time of loading, in changing order. None comes again before all have been shown.
class Tips {
public:
    enum class Screen { Battle, OnlineBattle, Download };

    explicit Tips(Screen screen) : screen(screen) {}
    /// Nothing changes when there are none.
    void ShowNext(TextExpansion& title, TextExpansion& text);

private:
    void Fill();

    Screen screen;
    std::vector<std::shared_ptr<const tips_master>> tips; // not shown yet, the urgent ones last
};
