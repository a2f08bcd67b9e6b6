#pragma once

#include <string>
#include <string_view>
#include <vector>

/// The readable part of a web page: its paragraphs and headings in order, with the addresses that they link to.
struct HtmlPage {
    struct Block {
        std::string text;
        std::string link; // of the first link in it; empty when there is none
        bool isHeading = false;
        friend bool operator==(const Block&, const Block&) = default;
    };
    std::vector<Block> blocks;

    /// Scripts and styles are left out. Whatever is broken reads as text.
    static HtmlPage Parse(std::string_view html);
};
