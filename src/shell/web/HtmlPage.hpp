#pragma once

#include <string>
#include <string_view>
#include <vector>

/// The readable part of a web page: its paragraphs and headings in order, with the addresses that they link to.
struct HtmlPage {
    struct Block {
        std::string text;
        std::string link; // as the page has it; empty when there is none
        bool isHeading = false;
        bool isItem = false;    // of a list
        bool isAllLink = false; // it has no words beside the link
        friend bool operator==(const Block&, const Block&) = default;
    };
    std::vector<Block> blocks;

    /// Scripts and styles are left out. Whatever is broken reads as text. A paragraph with two links becomes two.
    static HtmlPage Parse(std::string_view html);

    /// Where a link leads. Most name only the way from the page that they stand on.
    static std::string Follow(const std::string& link, const std::string& pageAddress);
};
