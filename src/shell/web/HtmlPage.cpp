#include "shell/web/HtmlPage.hpp"

#include "engine/text/Ascii.hpp"
#include "engine/text/Utf8.hpp"

#include <algorithm>
#include <array>
#include <cctype>
#include <charconv>
#include <filesystem>
#include <optional>

namespace {

constexpr std::string_view BLANKS = " \t\r\n";
constexpr std::size_t MOST_BLOCKS = 2000, MOST_LETTERS = 100'000; // they take time to lay out; nobody reads as far
constexpr std::size_t LONGEST_NAME = 10;                          // of a character, with its "&" and ";"

/// Those of Latin 1 in their order, from the blank that joins words on.
constexpr std::array LATIN{
    "nbsp",   "iexcl",  "cent",   "pound",  "curren", "yen",    "brvbar", "sect",   "uml",    "copy",   "ordf",
    "laquo",  "not",    "shy",    "reg",    "macr",   "deg",    "plusmn", "sup2",   "sup3",   "acute",  "micro",
    "para",   "middot", "cedil",  "sup1",   "ordm",   "raquo",  "frac14", "frac12", "frac34", "iquest", "Agrave",
    "Aacute", "Acirc",  "Atilde", "Auml",   "Aring",  "AElig",  "Ccedil", "Egrave", "Eacute", "Ecirc",  "Euml",
    "Igrave", "Iacute", "Icirc",  "Iuml",   "ETH",    "Ntilde", "Ograve", "Oacute", "Ocirc",  "Otilde", "Ouml",
    "times",  "Oslash", "Ugrave", "Uacute", "Ucirc",  "Uuml",   "Yacute", "THORN",  "szlig",  "agrave", "aacute",
    "acirc",  "atilde", "auml",   "aring",  "aelig",  "ccedil", "egrave", "eacute", "ecirc",  "euml",   "igrave",
    "iacute", "icirc",  "iuml",   "eth",    "ntilde", "ograve", "oacute", "ocirc",  "otilde", "ouml",   "divide",
    "oslash", "ugrave", "uacute", "ucirc",  "uuml",   "yacute", "thorn",  "yuml"};
constexpr char32_t HARD_BLANK = 0xA0;

constexpr std::pair<std::string_view, char32_t> OTHERS[] = {
    {"lt", '<'},        {"gt", '>'},       {"quot", '"'},     {"amp", '&'},       {"apos", '\''},    {"lsquo", 0x2018},
    {"rsquo", 0x2019},  {"sbquo", 0x201A}, {"ldquo", 0x201C}, {"rdquo", 0x201D},  {"bdquo", 0x201E}, {"lsaquo", 0x2039},
    {"rsaquo", 0x203A}, {"ndash", 0x2013}, {"mdash", 0x2014}, {"hellip", 0x2026}, {"bull", 0x2022},  {"euro", 0x20AC},
    {"trade", 0x2122},  {"OElig", 0x152},  {"oelig", 0x153},  {"ensp", ' '},      {"emsp", ' '},     {"thinsp", ' '},
    {"rarr", 0x2192},   {"larr", 0x2190}};

/// Whether its letters are small or not; else where the text ends.
std::size_t FindWord(std::string_view text, std::string_view smallWord) {
    const auto found =
        std::ranges::search(text, smallWord, {}, [](unsigned char letter) { return std::tolower(letter); });
    return static_cast<std::size_t>(found.begin() - text.begin());
}

/// Of the digits in "&#8217;" or "&#x2019;".
std::optional<char32_t> Numbered(std::string_view digits) {
    const bool isHex = digits.starts_with('x') || digits.starts_with('X');
    digits.remove_prefix(isHex ? 1 : 0);
    std::uint32_t number = 0;
    const char* const end = digits.data() + digits.size();
    const auto read = std::from_chars(digits.data(), end, number, isHex ? 16 : 10);
    if (read.ec != std::errc() || read.ptr != end)
        return std::nullopt;
    return char32_t(number);
}

std::optional<char32_t> Named(std::string_view name) {
    if (const auto latin = std::ranges::find(LATIN, name); latin != LATIN.end())
        return HARD_BLANK + char32_t(latin - LATIN.begin());
    const auto other = std::ranges::find(OTHERS, name, &std::pair<std::string_view, char32_t>::first);
    return other == std::end(OTHERS) ? std::nullopt : std::optional(other->second);
}

/// What is written as a character's name or number becomes that character. Anything else stays as it is.
std::string Unescape(std::string_view text) {
    std::string plain;
    while (!text.empty()) {
        const std::size_t begin = std::min(text.find('&'), text.size());
        plain += text.substr(0, begin);
        text.remove_prefix(begin);
        const std::size_t end = text.substr(0, LONGEST_NAME).find(';');
        const std::string_view name = end == text.npos ? "" : text.substr(1, end - 1);
        const auto character = name.starts_with('#') ? Numbered(name.substr(1)) : Named(name);
        if (character)
            plain += ToUtf8(*character == HARD_BLANK ? U' ' : *character);
        else
            plain += text.substr(0, 1);
        text.remove_prefix(character ? end + 1 : std::min<std::size_t>(text.size(), 1));
    }
    return plain;
}

/// What stands between the brackets: "/p", "a href='…'".
struct Tag {
    std::string name; // in small letters, with the slash
    std::string_view inside;

    explicit Tag(std::string_view inside)
        : name(ToLower(std::string(inside.substr(0, inside.find_first_of(" \t\r\n/", 1))))), inside(inside) {}

    std::string Address() const {
        constexpr std::string_view NAME = "href=";
        const std::size_t start = FindWord(inside, NAME);
        if (start == inside.size())
            return "";
        const std::string_view value = inside.substr(start + NAME.size());
        const bool isQuoted = value.starts_with('"') || value.starts_with('\'');
        const std::size_t end = isQuoted ? value.find(value.front(), 1) : value.find_first_of(BLANKS);
        return Unescape(isQuoted ? value.substr(1, end == value.npos ? end : end - 1) : value.substr(0, end));
    }
};

class Reader {
public:
    HtmlPage Read(std::string_view html) {
        while (!html.empty()) {
            const std::size_t open = std::min(html.find('<'), html.size());
            const bool isComment = html.substr(open).starts_with("<!--");
            const std::size_t close = isComment ? html.find("-->", open) : html.find('>', open);
            if (close == html.npos)
                break;
            AddText(html.substr(0, open));
            if (isComment) {
                html.remove_prefix(close + 3);
                continue;
            }
            const Tag tag(html.substr(open + 1, close - open - 1));
            html.remove_prefix(close + 1);
            if (tag.name == "script" || tag.name == "style")
                html.remove_prefix(FindWord(html, "</" + tag.name));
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
            hasOwnWords |= !isBlank && !isInLink;
            if (!isBlank)
                block.text += letter;
            else if (!block.text.empty() && block.text.back() != ' ' && block.text.back() != '\n')
                block.text += ' ';
        }
    }

    void Take(const Tag& tag) {
        constexpr std::array ENDS{"p",  "div", "section", "blockquote", "li",    "tr",  "dt",
                                  "dd", "ul",  "ol",      "table",      "title", "body"};
        const bool isEnd = tag.name.starts_with('/');
        const std::string_view name = std::string_view(tag.name).substr(isEnd ? 1 : 0);
        const bool isHeading =
            name.size() == 2 && name[0] == 'h' && std::isdigit(static_cast<unsigned char>(name[1])) != 0;
        if (name == "br")
            block.text += '\n';
        else if (tag.name == "a")
            BeginLink(tag.Address());
        else if (tag.name == "/a")
            isInLink = false;
        else if (name == "td" || name == "th")
            AddText(" "); // cells stand side by side
        else if (isHeading || std::ranges::find(ENDS, name) != ENDS.end())
            EndBlock();
        if (isHeading && !isEnd)
            block.isHeading = true;
        if (tag.name == "li")
            block.isItem = true;
    }

    /// One to a place on the same page leads nowhere: all of it can be read.
    void BeginLink(const std::string& address) {
        if (address.empty() || address.starts_with('#'))
            return;
        if (!block.link.empty())
            EndBlock();
        block.link = address;
        isInLink = true;
    }

    void EndBlock() {
        block.text.erase(block.text.find_last_not_of(" \n") + 1);
        block.text = CutToUtf16Units(block.text, lettersLeft);
        lettersLeft -= CountUtf16Units(block.text);
        block.isAllLink = !hasOwnWords;
        if (!block.text.empty() && page.blocks.size() < MOST_BLOCKS)
            page.blocks.push_back(block);
        block = {};
        isInLink = hasOwnWords = false;
    }

    HtmlPage page;
    HtmlPage::Block block;
    bool isInLink = false, hasOwnWords = false;
    std::size_t lettersLeft = MOST_LETTERS;
};

}

HtmlPage HtmlPage::Parse(std::string_view html) {
    return Reader().Read(html);
}

std::string HtmlPage::Follow(const std::string& link, const std::string& pageAddress) {
    const std::size_t scheme = pageAddress.find("://");
    const bool isWhole = link.substr(0, link.find_first_of("/?#")).find(':') != link.npos;
    if (scheme == pageAddress.npos || isWhole)
        return link;
    if (link.starts_with("//"))
        return pageAddress.substr(0, scheme + 1) + link;
    const std::string page = pageAddress.substr(0, pageAddress.find_first_of("?#"));
    if (link.starts_with('?'))
        return page + link;
    const std::size_t host = std::min(page.find('/', scheme + 3), page.size());
    const std::size_t query = std::min(link.find_first_of("?#"), link.size());
    const std::filesystem::path folder = std::filesystem::path("/" + page.substr(host)).parent_path();
    const std::filesystem::path way = "/" / folder / link.substr(0, query);
    return page.substr(0, host) + way.lexically_normal().generic_string() + link.substr(query);
}
