#include "engine/text/Font.hpp"

#include <hb-ot.h>
#include <hb.h>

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
    throw std::runtime_error("the font NotoSansCJK-Regular.ttc is not installed");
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

std::vector<ShapedGlyph> Font::Shape(std::string_view text) const {
    const Owned<hb_buffer_t, hb_buffer_destroy> buffer(hb_buffer_create());
    hb_buffer_add_utf8(buffer.get(), text.data(), static_cast<int>(text.size()), 0, static_cast<int>(text.size()));
    HideControlCharacters(buffer.get());
    hb_buffer_set_direction(buffer.get(), HB_DIRECTION_LTR);
    hb_buffer_guess_segment_properties(buffer.get());
    hb_shape(shaper->font.get(), buffer.get(), nullptr, 0);

    unsigned count = 0;
    const hb_glyph_info_t* const infos = hb_buffer_get_glyph_infos(buffer.get(), &count);
    const hb_glyph_position_t* const positions = hb_buffer_get_glyph_positions(buffer.get(), &count);
    std::vector<ShapedGlyph> glyphs(count);
    const auto toSize = [this](hb_position_t units) { return static_cast<float>(units) / shaper->unitsPerSize; };
    for (unsigned i = 0; i < count; i++)
        glyphs[i] = {infos[i].codepoint, infos[i].cluster, toSize(positions[i].x_advance),
                     toSize(positions[i].x_offset), toSize(positions[i].y_offset)};
    return glyphs;
}
