// Draws the pictures of all characters from their sheets into content/pictures and content/sprites, one picture a kind.
// Large ones are also written at half the size into content/compact, for players who want small downloads. Run it from
// the top folder when a look has changed, and commit what it writes:
//
//     draw-characters [characters|strays|faces|cards|cut-ins|stray-cut-ins|check]

#include "engine/files/Content.hpp"
#include "figures/figure/FigurePicture.hpp"
#include "figures/figure/Scenery.hpp"

#include <SDL2/SDL_image.h>

#include <algorithm>
#include <array>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <memory>

namespace {

struct Portrayed {
    std::string asset;
    Look look;
};

enum class Shown { Friends, Strays, Both };

/// A kind of picture, and how it shows a character.
struct Kind {
    std::string name, sprites; // of the picture, and of the folder of its sprites
    int width, height;
    void (*paint)(Picture& picture, const Look& look);
    Shown shown = Shown::Friends;
    bool isLarge = true;
};

constexpr int COLUMNS = 8, GAP = 2;

/// How high hair and what is worn on it reach.
float TopOf(const Look& look) {
    float top = 300;
    for (const FigurePiece& piece : DrawFigure(look))
        if (piece.part == FigurePart::Fringe || piece.part == FigurePart::Extra || piece.part == FigurePart::BackHair)
            top = std::min(top, piece.sketch.Bounds().min.y);
    return top;
}

auto Framed(Vector2 corner, float scale) {
    return [=](Vector2 point) { return (point - corner) * scale; };
}

/// Head and shoulders. What rises very high is cut, so that all faces are about as large.
auto Bust(const Picture& picture, const Look& look, float low) {
    const float top = std::max(TopOf(look) - 24, 184.0f), scale = static_cast<float>(picture.Height()) / (low - top);
    return Framed({FigureBuild::MIDDLE - static_cast<float>(picture.Width()) / 2 / scale, top}, scale);
}

FigurePose Resting() {
    FigurePose pose;
    pose.sway = -0.3f, pose.turn = -0.5f, pose.nod = 0.08f, pose.tilt = 0.3f;
    return pose;
}

/// Small pictures would only show an end of it.
Look WithoutWeapon(Look look) {
    look.weapon.clear();
    return look;
}

/// In the corners that the frames of portraits have.
void PaintPortrait(Picture& picture, const Look& look) {
    PaintFigure(picture, WithoutWeapon(look), Resting(), Bust(picture, look, 896));
    const auto width = static_cast<float>(picture.Width()), height = static_cast<float>(picture.Height());
    const auto corner = [&](Vector2 at, Vector2 inwards, float radius) {
        Path cut{at, at + Vector2{inwards.x * radius, 0}};
        for (int i = 0; i <= 12; i++) {
            const float angle = 1.5708f * static_cast<float>(i) / 12;
            cut.push_back(at + inwards * radius -
                          Vector2{inwards.x * std::sin(angle), inwards.y * std::cos(angle)} * radius);
        }
        return cut;
    };
    Sketch corners;
    corners.Erase(corner({0, 0}, {1, 1}, 65));
    corners.Erase(corner({width, height}, {-1, -1}, 65));
    corners.Erase(corner({width, 0}, {-1, 1}, 20));
    corners.Erase(corner({0, height}, {1, -1}, 20));
    picture.Paint(corners, [](Vector2 point) { return point; });
}

void PaintFace(Picture& picture, const Look& look) {
    const float scale = static_cast<float>(picture.Height()) / 470;
    PaintFigure(picture, WithoutWeapon(look), Resting(), Framed({FigureBuild::MIDDLE - 235, 312}, scale));
}

void PaintBehind(Picture& picture, const std::function<Vector2(Vector2)>& place, const Look& look) {
    const Scenery scenery(look);
    picture.Paint(scenery.Sky(), place);
    Picture dial(picture.Width(), picture.Height());
    dial.Paint(scenery.Dial(), place);
    picture.Add(dial, 0.5f);
    picture.Paint(scenery.Land(), place);
}

void PaintCard(Picture& picture, const Look& look) {
    const float scale = static_cast<float>(picture.Width()) / 880;
    PaintBehind(picture, Framed({60, 60}, static_cast<float>(picture.Width()) / 960), look);
    PaintFigure(picture, look, Resting(), Framed({50, std::min(TopOf(look) - 60, 170.0f)}, scale));
}

/// The eyes as it strikes, on streaks of its colours.
void PaintCutIn(Picture& picture, const Look& look) {
    const auto width = static_cast<float>(picture.Width()), height = static_cast<float>(picture.Height());
    Sketch streaks;
    streaks.Fill({{0, 0}, {width, 0}, {width, height}, {0, height}}, look.cloth);
    for (int i = 0; i < 9; i++) {
        const float x = static_cast<float>(i) * width / 8, wide = i % 3 == 0 ? 34.0f : 14.0f;
        streaks.Fill({{x - 90, height}, {x + 90, 0}, {x + 90 + wide, 0}, {x - 90 + wide, height}},
                     i % 2 ? Tone(look.cloth).shade : Color(look.second));
    }
    picture.Paint(streaks, [](Vector2 point) { return point; });
    FigurePose pose;
    pose.turn = -0.7f, pose.nod = 0.25f, pose.tilt = 0.9f, pose.mouth = 0.9f;
    pose.brows = -1, pose.slant = -1.6f, pose.lids = 0.18f;
    Look striking = look;
    striking.hold = "shoulder"; // where the head of the weapon is beside the face
    const float scale = width / 780;
    PaintFigure(picture, striking, pose, Framed({100, 606 - height / 2 / scale + 12}, scale));
}

const std::vector<Kind> KINDS{{"characters", "characters", 290, 350, PaintPortrait},
                              {"strays", "characters", 290, 350, PaintPortrait, Shown::Strays},
                              {"faces", "faces", 160, 160, PaintFace, Shown::Both, false},
                              {"cards", "cards", 320, 480, PaintCard},
                              {"cut-ins", "cut-ins", 540, 200, PaintCutIn},
                              {"stray-cut-ins", "cut-ins", 540, 200, PaintCutIn, Shown::Strays}};

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

struct Sheet {
    int width, height;
    std::vector<std::uint8_t> bytes;
};

/// Nobody sees it, and the file is a fifth smaller.
void Coarsen(Sheet& sheet) {
    for (std::uint8_t& byte : sheet.bytes)
        byte = static_cast<std::uint8_t>((byte & 0xfc) | byte >> 6);
}

std::vector<Portrayed> CastOf(const Kind& kind) {
    const Content content("content");
    std::vector<Portrayed> cast;
    for (const bool isStray : {false, true})
        if (kind.shown != (isStray ? Shown::Friends : Shown::Strays))
            for (const std::string& name : content.NamesIn("characters")) {
                const std::string asset = isStray ? Look::StrayOf(name) : name;
                cast.push_back({asset, Look::Read(content, asset)});
            }
    return cast;
}

int ColumnsOf(const Kind& kind) {
    return std::min(COLUMNS, 2048 / (kind.width + GAP));
}

Sheet Paint(const Kind& kind, const std::vector<Portrayed>& cast) {
    const int columns = ColumnsOf(kind), rows = (static_cast<int>(cast.size()) + columns - 1) / columns;
    Sheet sheet{columns * (kind.width + GAP), rows * (kind.height + GAP), {}};
    sheet.bytes.resize(static_cast<std::size_t>(sheet.width * sheet.height * 4));
    for (int i = 0; i < static_cast<int>(cast.size()); i++) {
        Picture picture(kind.width, kind.height);
        kind.paint(picture, cast[static_cast<std::size_t>(i)].look);
        picture.CopyTo(sheet.bytes, sheet.width, i % columns * (kind.width + GAP), i / columns * (kind.height + GAP));
    }
    Coarsen(sheet);
    return sheet;
}

Sheet Halved(const Sheet& sheet) {
    constexpr std::size_t ALPHA = 3;
    Sheet half{sheet.width / 2, sheet.height / 2, {}};
    for (int y = 0; y < half.height; y++)
        for (int x = 0; x < half.width; x++) {
            std::array<int, ALPHA + 1> sums{}; // colours count as much as they are seen
            for (const int place : {0, 1, sheet.width, sheet.width + 1}) {
                const std::uint8_t* const pixel =
                    &sheet.bytes[static_cast<std::size_t>(2 * y * sheet.width + 2 * x + place) * sums.size()];
                for (std::size_t i = 0; i < ALPHA; i++)
                    sums[i] += pixel[i] * pixel[ALPHA];
                sums[ALPHA] += pixel[ALPHA];
            }
            for (std::size_t i = 0; i < ALPHA; i++)
                half.bytes.push_back(static_cast<std::uint8_t>(sums[i] / std::max(sums[ALPHA], 1)));
            half.bytes.push_back(static_cast<std::uint8_t>(sums[ALPHA] / 4));
        }
    Coarsen(half);
    return half;
}

void Save(Sheet& sheet, const std::string& file) {
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(sheet.bytes.data(), sheet.width, sheet.height, 32,
                                                             sheet.width * 4, SDL_PIXELFORMAT_RGBA32),
                          &SDL_FreeSurface);
    if (!surface || IMG_SavePNG(surface.get(), file.c_str()) != 0)
        throw std::runtime_error("can't write " + file + ": " + SDL_GetError());
}

std::string FileOf(const Kind& kind) {
    return "content/pictures/" + kind.name + ".png";
}

void Write(const Kind& kind, const std::vector<Portrayed>& cast) {
    Sheet sheet = Paint(kind, cast);
    Save(sheet, FileOf(kind));
    if (kind.isLarge) {
        std::filesystem::create_directories("content/compact/pictures");
        Sheet half = Halved(sheet);
        Save(half, "content/compact/pictures/" + kind.name + ".png");
    }
    for (int i = 0; i < static_cast<int>(cast.size()); i++) {
        const int columns = ColumnsOf(kind), x = i % columns * (kind.width + GAP),
                  y = i / columns * (kind.height + GAP);
        const auto part = [](int pixels, int whole) { return static_cast<double>(pixels) / whole; };
        const std::filesystem::path file =
            "content/sprites/" + kind.sprites + "/" + cast[static_cast<std::size_t>(i)].asset + ".json";
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file) << "{\"picture\": \"" << kind.name << ".png\", \"size\": [" << kind.width << ", "
                            << kind.height << "], \"uv\": {\"min\": [" << part(x, sheet.width) << ", "
                            << 1 - part(y + kind.height, sheet.height) << "], \"size\": ["
                            << part(kind.width, sheet.width) << ", " << part(kind.height, sheet.height) << "]}}\n";
    }
}

/// Throws when the written picture isn't what the sheets of the characters say.
void Check(const Kind& kind, const std::vector<Portrayed>& cast) {
    const Sheet sheet = Paint(kind, cast);
    const Surface loaded(IMG_Load(FileOf(kind).c_str()), &SDL_FreeSurface);
    const Surface written(loaded ? SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr,
                          &SDL_FreeSurface);
    bool isSame = written && written->w == sheet.width && written->h == sheet.height;
    int different = 0; // another processor may round otherwise
    for (int y = 0; isSame && y < sheet.height; y++)
        for (int x = 0; x < sheet.width * 4; x++) {
            const int byte = static_cast<const std::uint8_t*>(written->pixels)[y * written->pitch + x];
            different += std::abs(byte - sheet.bytes[static_cast<std::size_t>(y * sheet.width * 4 + x)]) > 16;
        }
    if (!isSame || different > sheet.width * sheet.height / 1000)
        throw std::runtime_error(FileOf(kind) + " is old: run draw-characters, and commit what it writes");
}

}

int main(int count, char** arguments) {
    const std::string wanted = count > 1 ? arguments[1] : "";
    try {
        const std::string smallest = "faces";
        if (!wanted.empty() && wanted != "check" && !std::ranges::count(KINDS, wanted, &Kind::name))
            throw std::runtime_error("there is no kind " + wanted);
        for (const Kind& kind : KINDS)
            if (wanted == "check" && kind.name == smallest)
                Check(kind, CastOf(kind));
            else if (wanted.empty() || kind.name == wanted)
                Write(kind, CastOf(kind));
        return 0;
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
