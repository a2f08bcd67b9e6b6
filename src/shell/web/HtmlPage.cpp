#include "shell/web/HtmlPage.hpp"

#include <algorithm>
#include <array>
#include <cctype>

namespace {

constexpr std::string_view BLANKS = " \t\r\n";

/// What stands between the brackets: "/p", "a href='…'".
struct Tag {
    std::string name; // in small letters, with the slash
    std::string_view inside;

    explicit Tag(std::string_view inside)
        : name(inside.substr(0, inside.find_first_of(" \t\r\n/", 1))), inside(inside) {
        std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
    }

    std::string Address() const {
        const std::size_t start = inside.find("href=");
        if (start == inside.npos)
            return "";
        std::string_view value = inside.substr(start + 5);
        const bool isQuoted = value.starts_with('"') || value.starts_with('\'');
        const std::size_t end = isQuoted ? value.find(value.front(), 1) : value.find_first_of(BLANKS);
        return std::string(isQuoted ? value.substr(1, end == value.npos ? end : end - 1) : value.substr(0, end));
    }
};

std::string Unescape(std::string_view text) {
    constexpr std::array<std::pair<std::string_view, std::string_view>, 6> ENTITIES{
        {{"&lt;", "<"}, {"&gt;", ">"}, {"&quot;", "\""}, {"&#39;", "'"}, {"&nbsp;", " "}, {"&amp;", "&"}}};
    std::string plain;
    while (!text.empty()) {
        const auto entity =
            std::ranges::find_if(ENTITIES, [text](const auto& entry) { return text.starts_with(entry.first); });
        const bool isEntity = entity != ENTITIES.end();
        plain += isEntity ? entity->second : text.substr(0, 1);
        text.remove_prefix(isEntity ? entity->first.size() : 1);
    }
    return plain;
}

class Reader {
public:
    HtmlPage Read(std::string_view html) {
        while (!html.empty()) {
            const std::size_t open = html.find('<'), close = open == html.npos ? open : html.find('>', open);
            if (close == html.npos)
                break;
            AddText(html.substr(0, open));
            const Tag tag(html.substr(open + 1, close - open - 1));
            html.remove_prefix(close + 1);
            if (tag.name == "script" || tag.name == "style")
                html.remove_prefix(std::min(html.find("</" + tag.name), html.size()));
            else
                Take(tag);
        }
        AddText(html);
        EndBlock();
        return std::move(page);
    }

private:
    /// Blanks and line ends are one blank, as in a browser.
    void AddText(std::string_view text) {
        for (const char letter : Unescape(text)) {
            const bool isBlank = BLANKS.find(letter) != BLANKS.npos;
            if (!isBlank)
                block.text += letter;
            else if (!block.text.empty() && block.text.back() != ' ' && block.text.back() != '\n')
                block.text += ' ';
        }
    }

    void Take(const Tag& tag) {
        constexpr std::array ENDS{"p", "div", "li", "tr", "h1", "h2", "h3", "h4", "ul", "ol", "table", "title", "body"};
        const std::string_view name = std::string_view(tag.name).substr(tag.name.starts_with('/') ? 1 : 0);
        if (name == "br")
            block.text += '\n';
        else if (tag.name == "a" && block.link.empty())
            block.link = tag.Address();
        else if (std::ranges::find(ENDS, name) != ENDS.end())
            EndBlock();
        if (tag.name.size() == 2 && tag.name[0] == 'h' && std::isdigit(static_cast<unsigned char>(tag.name[1])))
            block.isHeading = true;
        if (tag.name == "li")
            block.text = "・";
    }

    void EndBlock() {
        block.text.erase(block.text.find_last_not_of(" \n") + 1);
        if (!block.text.empty())
            page.blocks.push_back(block);
        block = {};
    }

    HtmlPage page;
    HtmlPage::Block block;
};

}

HtmlPage HtmlPage::Parse(std::string_view html) {
    return Reader().Read(html);
}
