#include "engine/text/Font.hpp"

#include "engine/text/Utf8.hpp"

#include <hb-ot.h>
#include <hb.h>

#include <algorithm>
#include <array>
#include <filesystem>
#include <stdexcept>

namespace {

template <class T, void (*destroy)(T*)>
struct Destroyer {
    void operator()(T* object) const { destroy(object); }
};
template <class T, void (*destroy)(T*)>
using Owned = std::unique_ptr<T, Destroyer<T, destroy>>;

/// Debian's package fonts-noto-cjk holds one file with a face for each script.
std::string FindFontFile() {
    constexpr std::array FOLDERS{"/usr/share/fonts/opentype/noto", "/usr/local/share/fonts",
                                 "/usr/share/fonts/noto-cjk"};
    for (const std::filesystem::path folder : FOLDERS)
        if (const auto file = folder / "NotoSansCJK-Regular.ttc"; std::filesystem::exists(file))
            return file.string();
    throw std::runtime_error("the font NotoSansCJK-Regular.ttc of the package fonts-noto-cjk is not installed");
}

/// Control characters have no glyphs and would show as boxes: a tab is a space, the others are not seen.
void HideControlCharacters(hb_buffer_t* buffer) {
    constexpr hb_codepoint_t ZERO_WIDTH_SPACE = 0x200B;
    unsigned count = 0;
    hb_glyph_info_t* const characters = hb_buffer_get_glyph_infos(buffer, &count);
    for (unsigned i = 0; i < count; i++)
        if (characters[i].codepoint < U' ')
            characters[i].codepoint = characters[i].codepoint == U'\t' ? U' ' : ZERO_WIDTH_SPACE;
}

constexpr char32_t JOINER = 0x200D, AS_EMOJI = 0xFE0F;

/// Says how characters around it look, and has no look of its own.
bool IsInvisible(char32_t character) {
    const bool selectsVariant =
        (character >= 0xFE00 && character <= AS_EMOJI) || (character >= 0xE0100 && character <= 0xE01EF);
    return character < U' ' || selectsVariant ||
           hb_unicode_general_category(hb_unicode_funcs_get_default(), character) == HB_UNICODE_GENERAL_CATEGORY_FORMAT;
}

/// Changes the character before it: an accent, or the colour of a skin.
bool IsMark(char32_t character) {
    const bool isSkin = character >= 0x1F3FB && character <= 0x1F3FF;
    return isSkin || hb_unicode_combining_class(hb_unicode_funcs_get_default(), character) != 0;
}

bool RunsToTheLeft(char32_t character) {
    const hb_script_t script = hb_unicode_script(hb_unicode_funcs_get_default(), character);
    return hb_script_get_horizontal_direction(script) == HB_DIRECTION_RTL;
}

}

struct Font::Shaper {
    Owned<hb_face_t, hb_face_destroy> face;
    Owned<hb_font_t, hb_font_destroy> font;
    float unitsPerSize = 1000;
};

const Font& Font::Of(FontScript script) {
    constexpr unsigned JAPANESE_FACE = 0, TRADITIONAL_CHINESE_FACE = 3;
    static const Font japanese(FindFontFile(), JAPANESE_FACE);
    static const Font traditionalChinese(FindFontFile(), TRADITIONAL_CHINESE_FACE);
    return script == FontScript::Japanese ? japanese : traditionalChinese;
}

Font::Font(std::string file, unsigned face) : file(std::move(file)), face(face) {
    const Owned<hb_blob_t, hb_blob_destroy> blob(hb_blob_create_from_file_or_fail(this->file.c_str()));
    if (!blob)
        throw std::runtime_error("can't read the font " + this->file);
    auto made = std::make_shared<Shaper>();
    made->face.reset(hb_face_create(blob.get(), face));
    made->font.reset(hb_font_create(made->face.get()));
    made->unitsPerSize = static_cast<float>(hb_face_get_upem(made->face.get()));
    hb_font_make_immutable(made->font.get());

    hb_font_extents_t extents{};
    hb_font_get_h_extents(made->font.get(), &extents);
    ascent = static_cast<float>(extents.ascender) / made->unitsPerSize;
    descent = -static_cast<float>(extents.descender) / made->unitsPerSize;
    shaper = std::move(made);
}

/// Debian's packages fonts-noto-color-emoji, fonts-noto-ui-core and fonts-dejavu-core.
const std::vector<Font>& Font::Others() {
    constexpr std::array FILES{"noto/NotoColorEmoji.ttf", "noto/NotoSansThaiUI-Regular.ttf",
                               "noto/NotoSansDevanagariUI-Regular.ttf", "dejavu/DejaVuSans.ttf"};
    static const std::vector<Font> others = [&] {
        std::vector<Font> installed;
        for (const std::filesystem::path file : FILES)
            if (const auto path = "/usr/share/fonts/truetype" / file; std::filesystem::exists(path))
                installed.push_back(Font(path.string(), 0));
        return installed;
    }();
    return others;
}

bool Font::Has(char32_t character) const {
    hb_codepoint_t glyph = 0;
    return hb_font_get_nominal_glyph(shaper->font.get(), character, &glyph);
}

/// Itself when no font has the character.
const Font& Font::Choose(char32_t character, char32_t next) const {
    if (Has(character) && next != AS_EMOJI)
        return *this;
    const auto other = std::ranges::find_if(Others(), [&](const Font& font) { return font.Has(character); });
    return other == Others().end() ? *this : *other;
}

std::vector<Font::Part> Font::SplitByFont(std::string_view text) const {
    std::vector<Part> parts;
    char32_t last = 0;
    for (std::size_t start = 0, end = 0; start < text.size(); start = end) {
        const auto [character, length, isValid] = FirstCharacter(text.substr(start));
        end = start + length;
        const char32_t next = end < text.size() ? FirstCharacter(text.substr(end)).codePoint : 0;
        const Font* const present = parts.empty() ? nullptr : parts.back().font;
        // Words that run to the left must be shaped together, or they change places.
        const bool isBetweenWords = character == U' ' && RunsToTheLeft(last) && RunsToTheLeft(next);
        const bool staysWithLast = present && (last == JOINER || IsInvisible(character) ||
                                               ((IsMark(character) || isBetweenWords) && present->Has(character)));
        const Font& font = staysWithLast ? *present : Choose(character, next);
        if (present != &font)
            parts.push_back({&font, start, end});
        parts.back().end = end;
        last = character;
    }
    return parts;
}

std::vector<ShapedGlyph> Font::Shape(std::string_view text) const {
    std::vector<ShapedGlyph> glyphs;
    for (const Part& part : SplitByFont(text))
        part.font->ShapePart(text, part, glyphs);
    return glyphs;
}

void Font::ShapePart(std::string_view text, const Part& part, std::vector<ShapedGlyph>& glyphs) const {
    const Owned<hb_buffer_t, hb_buffer_destroy> buffer(hb_buffer_create());
    hb_buffer_add_utf8(buffer.get(), text.data(), static_cast<int>(text.size()), static_cast<unsigned>(part.start),
                       static_cast<int>(part.end - part.start));
    HideControlCharacters(buffer.get());
    hb_buffer_guess_segment_properties(buffer.get());
    hb_shape(shaper->font.get(), buffer.get(), nullptr, 0);

    unsigned count = 0;
    const hb_glyph_info_t* const infos = hb_buffer_get_glyph_infos(buffer.get(), &count);
    const hb_glyph_position_t* const positions = hb_buffer_get_glyph_positions(buffer.get(), &count);
    const auto toSize = [this](hb_position_t units) { return static_cast<float>(units) / shaper->unitsPerSize; };
    for (unsigned i = 0; i < count; i++)
        glyphs.push_back({this, infos[i].codepoint, infos[i].cluster, toSize(positions[i].x_advance),
                          toSize(positions[i].x_offset), toSize(positions[i].y_offset)});
}
