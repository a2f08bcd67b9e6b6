// Draws the pictures of all characters from their sheets into content/pictures and content/sprites, one picture a kind.
// Run it from the top folder when a look has changed, and commit what it writes:
//
//     draw-characters [characters|faces|cards|cut-ins]

#include "engine/core/Content.hpp"
#include "graphics/figure/FigurePicture.hpp"
#include "graphics/figure/Scenery.hpp"

#include <SDL2/SDL_image.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <memory>

namespace {

struct Portrayed {
    std::string asset;
    Look look;
};

/// A kind of picture, and how it shows a character.
struct Kind {
    std::string name; // of the picture, and of the folder of its sprites
    int width, height;
    void (*paint)(Picture& picture, const Look& look);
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
    PaintFigure(picture, WithoutWeapon(look), Resting(), Bust(picture, look, 850));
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
    corners.Erase(corner({0, 0}, {1, 1}, 52));
    corners.Erase(corner({width, height}, {-1, -1}, 52));
    corners.Erase(corner({width, 0}, {-1, 1}, 16));
    corners.Erase(corner({0, height}, {1, -1}, 16));
    picture.Paint(corners, [](Vector2 point) { return point; });
}

void PaintFace(Picture& picture, const Look& look) {
    const float scale = static_cast<float>(picture.Height()) / 470;
    PaintFigure(picture, WithoutWeapon(look), Resting(), Framed({FigureBuild::MIDDLE - 235, 330}, scale));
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
    pose.turn = -0.7f, pose.nod = 0.25f, pose.tilt = 0.9f, pose.mouth = 0.8f, pose.brows = -0.7f;
    const float scale = width / 860;
    PaintFigure(picture, look, pose, Framed({60, 606 - height / 2 / scale + 12}, scale));
}

const std::vector<Kind> KINDS{{"characters", 232, 280, PaintPortrait},
                              {"faces", 160, 160, PaintFace},
                              {"cards", 320, 480, PaintCard},
                              {"cut-ins", 540, 200, PaintCutIn}};

void Draw(const Kind& kind, const std::vector<Portrayed>& cast) {
    const int columns = std::min(COLUMNS, 2048 / (kind.width + GAP)),
              rows = (static_cast<int>(cast.size()) + columns - 1) / columns;
    const int width = columns * (kind.width + GAP), height = rows * (kind.height + GAP);
    std::vector<std::uint8_t> bytes(static_cast<std::size_t>(width * height * 4));
    std::filesystem::create_directories("content/sprites/" + kind.name);
    for (int i = 0; i < static_cast<int>(cast.size()); i++) {
        const Portrayed& shown = cast[static_cast<std::size_t>(i)];
        const int x = i % columns * (kind.width + GAP), y = i / columns * (kind.height + GAP);
        Picture picture(kind.width, kind.height);
        kind.paint(picture, shown.look);
        picture.CopyTo(bytes, width, x, y);
        const auto part = [](int pixels, int whole) { return static_cast<double>(pixels) / whole; };
        std::ofstream("content/sprites/" + kind.name + "/" + shown.asset + ".json")
            << "{\"picture\": \"" << kind.name << ".png\", \"size\": [" << kind.width << ", " << kind.height
            << "], \"uv\": {\"min\": [" << part(x, width) << ", " << 1 - part(y + kind.height, height)
            << "], \"size\": [" << part(kind.width, width) << ", " << part(kind.height, height) << "]}}\n";
    }
    for (std::uint8_t& byte : bytes)
        byte = static_cast<std::uint8_t>((byte & 0xfc) | byte >> 6); // nobody sees it, and the file is a fifth smaller
    const std::string file = "content/pictures/" + kind.name + ".png";
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
        SDL_CreateRGBSurfaceWithFormatFrom(bytes.data(), width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32),
        &SDL_FreeSurface);
    if (!surface || IMG_SavePNG(surface.get(), file.c_str()) != 0)
        throw std::runtime_error("can't write " + file + ": " + SDL_GetError());
    std::cout << file << ": " << std::filesystem::file_size(file) / 1000 << " kB\n";
}

}

int main(int count, char** arguments) {
    try {
        const Content content("content");
        std::vector<Portrayed> cast;
        for (const auto& file : std::filesystem::directory_iterator("content/characters"))
            cast.push_back({file.path().stem(), Look::Read(content, file.path().stem())});
        std::ranges::sort(cast, {}, &Portrayed::asset);
        for (const Kind& kind : KINDS)
            if (count < 2 || kind.name == arguments[1])
                Draw(kind, cast);
        return 0;
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
