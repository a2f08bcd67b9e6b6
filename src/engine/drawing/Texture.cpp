#include "engine/drawing/Texture.hpp"

#include "engine/Application.hpp"
#include "engine/assets/AssetSource.hpp"
#include "engine/drawing/GraphicsDevice.hpp"
#include "engine/drawing/Renderer.hpp"

#include <GLES3/gl3.h>
#include <SDL2/SDL_image.h>

#include <algorithm>
#include <array>
#include <mutex>
#include <stdexcept>

namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

constexpr int BYTES_A_PIXEL = 4;

constexpr std::uint64_t MOST_PIXELS = 1 << 23; // 2048 x 4096. A small file may state a size that takes all memory

constexpr std::string_view PNG = "\x89PNG\r\n\x1A\n", JPEG = "\xFF\xD8";

/// As a PNG or JPEG file states it, in the place where it is read from, too; 0 for any other.
std::uint64_t PixelsIn(std::string_view file) {
    const auto number = [file](std::size_t place, std::size_t bytes) {
        std::uint64_t value = 0;
        for (const char byte : file.substr(std::min(place, file.size()), bytes))
            value = value << 8 | static_cast<std::uint8_t>(byte);
        return value;
    };
    if (file.starts_with(PNG))
        return file.substr(PNG.size()).find("IHDR") == 4 ? number(16, 4) * number(20, 4) : 0;
    std::size_t place = file.starts_with(JPEG) ? JPEG.size() : file.size();
    while (place < file.size() && number(place, 1) == 0xFF) {
        const std::uint64_t kind = number(place + 1, 1);
        if (kind == 0) // no mark, but a part of a picture that hasn't begun
            return 0;
        if (kind == 0xC0 || (kind > 0xC0 && kind < 0xD0 && kind % 4 != 0)) // a frame begins
            return number(place + 5, 2) * number(place + 7, 2);
        const bool isBare = kind == 0x01 || (kind >= 0xD0 && kind < 0xD9); // a mark without a length
        place += kind == 0xFF ? 1 : isBare ? 2 : 2 + number(place + 2, 2);
    }
    return 0;
}

/// Pictures in files begin with their upper row.
std::vector<std::uint8_t> TurnOver(const std::uint8_t* pixels, std::size_t pitch, std::size_t rowSize, int height) {
    std::vector<std::uint8_t> turned;
    turned.reserve(rowSize * static_cast<std::size_t>(height));
    for (int row = height - 1; row >= 0; row--) {
        const std::uint8_t* const start = pixels + static_cast<std::size_t>(row) * pitch;
        turned.insert(turned.end(), start, start + rowSize);
    }
    return turned;
}

/// Where a picture is drawn smaller, neighbours mix. So what can't be seen takes the colour of the visible pixels
/// beside it: black would show as a frayed line around everything.
void SpreadColours(std::vector<std::uint8_t>& pixels, std::size_t width) {
    constexpr int REACH = 3;             // pixels
    constexpr std::uint8_t COLOURED = 1; // their alpha meanwhile
    constexpr std::size_t ALPHA = BYTES_A_PIXEL - 1;
    const std::size_t count = pixels.size() / BYTES_A_PIXEL;
    const auto alpha = [&](std::size_t pixel) -> std::uint8_t& { return pixels[pixel * BYTES_A_PIXEL + ALPHA]; };
    std::vector<std::size_t> coloured;
    const auto spreadFrom = [&](std::size_t pixel) {
        for (const std::size_t other : {pixel - 1, pixel + 1, pixel - width, pixel + width}) // below 0 they are huge
            if (other < count && alpha(other) == 0) {
                std::copy_n(&pixels[pixel * BYTES_A_PIXEL], ALPHA, &pixels[other * BYTES_A_PIXEL]);
                alpha(other) = COLOURED;
                coloured.push_back(other);
            }
    };
    for (std::size_t pixel = 0; pixel < count; pixel++)
        if (alpha(pixel) > COLOURED)
            spreadFrom(pixel);
    std::size_t last = 0;
    for (int step = 1; step < REACH; step++)
        for (const std::size_t end = coloured.size(); last < end; last++)
            spreadFrom(coloured[last]);
    for (const std::size_t pixel : coloured)
        alpha(pixel) = 0;
}

/// What is to leave the graphics memory. A worker can be the last to hold a texture, but only the thread that draws may
/// delete it.
class Discarded {
public:
    static Discarded& Get() {
        static Discarded discarded;
        return discarded;
    }

    void Add(unsigned id) {
        const std::lock_guard lock(mutex);
        ids.push_back(id);
    }

    void Delete() {
        const std::lock_guard lock(mutex);
        glDeleteTextures(static_cast<GLsizei>(ids.size()), ids.data());
        ids.clear();
    }

private:
    std::mutex mutex;
    std::vector<unsigned> ids;
};

/// Each pixel is the mean of those that lay there. Those that are hardly seen hardly count.
std::vector<std::uint8_t> Shrink(const std::vector<std::uint8_t>& pixels, int width, int height, int newWidth,
                                 int newHeight) {
    constexpr std::size_t ALPHA = BYTES_A_PIXEL - 1;
    std::vector<std::uint8_t> small;
    small.reserve(static_cast<std::size_t>(newWidth) * static_cast<std::size_t>(newHeight) * BYTES_A_PIXEL);
    for (int row = 0; row < newHeight; row++)
        for (int column = 0; column < newWidth; column++) {
            std::array<std::uint64_t, BYTES_A_PIXEL> sums{};
            std::uint64_t weights = 0, count = 0;
            for (int y = row * height / newHeight; y < (row + 1) * height / newHeight; y++)
                for (int x = column * width / newWidth; x < (column + 1) * width / newWidth; x++) {
                    const std::uint8_t* const pixel = &pixels[static_cast<std::size_t>(y * width + x) * BYTES_A_PIXEL];
                    const std::uint64_t weight = 1 + 255 * std::uint64_t{pixel[ALPHA]};
                    for (std::size_t i = 0; i < ALPHA; i++)
                        sums[i] += weight * pixel[i];
                    weights += weight;
                    sums[ALPHA] += pixel[ALPHA];
                    count++;
                }
            for (std::size_t i = 0; i < ALPHA; i++)
                small.push_back(static_cast<std::uint8_t>(sums[i] / weights));
            small.push_back(static_cast<std::uint8_t>(sums[ALPHA] / count));
        }
    return small;
}

int Reduced(int size, int reduction) {
    return std::max(size >> reduction, 1);
}

bool IsOpaquePicture(const std::vector<std::uint8_t>& pixels) {
    for (std::size_t alpha = BYTES_A_PIXEL - 1; alpha < pixels.size(); alpha += BYTES_A_PIXEL)
        if (pixels[alpha] != 255)
            return false;
    return true;
}

}

Texture::Texture(int width, int height, std::vector<std::uint8_t> pixels, bool hasAlpha)
    : waiting(std::move(pixels)), width(width), height(height), hasAlpha(hasAlpha),
      isOpaque(!hasAlpha || (!waiting.empty() && IsOpaquePicture(waiting))) {}

Texture::~Texture() {
    if (id != 0)
        Discarded::Get().Add(id);
}

unsigned Texture::Id() const {
    if (again)
        Reduce();
    if (id == 0 || !waiting.empty())
        Upload();
    return id;
}

/// Whoever wants more or less than was drawn last gets it from the file.
void Texture::Reduce() const {
    const int wanted = Application::Current().GetRenderer().textureReduction;
    if (wanted == reduction)
        return;
    reduction = wanted;
    if (id != 0)
        waiting = again();
    if (wanted > 0 && !waiting.empty())
        waiting = Shrink(waiting, width, height, Reduced(width, wanted), Reduced(height, wanted));
}

void Texture::Upload() const {
    GraphicsDevice::Get();
    Discarded::Get().Delete();
    if (id == 0)
        glGenTextures(1, &id);
    glBindTexture(GL_TEXTURE_2D, id);
    if (hasAlpha)
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, Reduced(width, reduction), Reduced(height, reduction), 0, GL_RGBA,
                     GL_UNSIGNED_BYTE, waiting.empty() ? nullptr : waiting.data());
    else
        glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGB8, width, height);
    waiting = Pixels(); // "= {}" would keep the memory
    if (again) {
        // Pictures from files stay smooth where they are drawn small. More levels would mix neighbours on a shared one.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, 2);
        glGenerateMipmap(GL_TEXTURE_2D);
    }
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, again ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

std::shared_ptr<const Texture> Texture::FromFile(const std::string& bytes) {
    return Unpack(bytes);
}

std::shared_ptr<const Texture> Texture::Read(const std::string& name, const std::string& bytes) {
    const std::shared_ptr<Texture> texture = Unpack(bytes);
    texture->again = [name, source = AssetSource::Current().weak_from_this()] {
        const std::shared_ptr<AssetSource> open = source.lock();
        return open ? Unpack(open->Files().Read(FileOf(name)))->waiting : Pixels();
    };
    return texture;
}

std::shared_ptr<Texture> Texture::Unpack(const std::string& bytes) {
    const std::uint64_t pixelCount = PixelsIn(bytes);
    if (pixelCount == 0 || pixelCount > MOST_PIXELS)
        throw std::runtime_error(pixelCount == 0 ? "neither a PNG nor a JPEG picture" : "the picture is too large");
    const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> stream(
        SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), &SDL_RWclose);
    const auto load = bytes.starts_with(PNG) ? &IMG_LoadPNG_RW : &IMG_LoadJPG_RW; // others state their size elsewhere
    const Surface loaded(load(stream.get()), &SDL_FreeSurface);
    const Surface picture(loaded ? SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr,
                          &SDL_FreeSurface);
    if (!picture)
        throw std::runtime_error(std::string("not a picture: ") + IMG_GetError());
    const auto rowSize = static_cast<std::size_t>(picture->w) * BYTES_A_PIXEL;
    auto pixels = TurnOver(static_cast<const std::uint8_t*>(picture->pixels), static_cast<std::size_t>(picture->pitch),
                           rowSize, picture->h);
    SpreadColours(pixels, static_cast<std::size_t>(picture->w));
    return std::make_shared<Texture>(picture->w, picture->h, std::move(pixels));
}

Asset<Texture> Texture::Named(const std::string& name) {
    return NamedAsset<Texture>(name);
}

void Texture::Change(int x, int y, int changedWidth, int changedHeight, const std::uint8_t* pixels) {
    glBindTexture(GL_TEXTURE_2D, Id());
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, changedWidth, changedHeight, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
}

RenderTarget::RenderTarget(int width, int height, bool hasAlpha)
    : picture(std::make_shared<const Texture>(width, height, std::vector<std::uint8_t>(), hasAlpha)) {
    GraphicsDevice::Get();
    glGenFramebuffers(1, &frameBuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, picture->Id(), 0);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
}

RenderTarget::~RenderTarget() {
    glDeleteFramebuffers(1, &frameBuffer);
    if (depth != 0)
        glDeleteRenderbuffers(1, &depth);
}

void RenderTarget::Bind() const {
    glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer);
    glViewport(0, 0, Width(), Height());
}

void RenderTarget::BindWithDepth() const {
    Bind();
    if (depth != 0)
        return;
    glGenRenderbuffers(1, &depth);
    glBindRenderbuffer(GL_RENDERBUFFER, depth);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, Width(), Height());
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depth);
}

Rect RenderTarget::PlaceInWindow(Vector2 pictureSize, Vector2 windowSize) {
    const Vector2 size = pictureSize * std::min(windowSize.x / pictureSize.x, windowSize.y / pictureSize.y);
    return {(windowSize - size) * 0.5f, size};
}

void RenderTarget::ShowInWindow(Vector2 windowSize) const {
    const Vector2 size{static_cast<float>(Width()), static_cast<float>(Height())};
    Rect place = PlaceInWindow(size, windowSize);
    if (place.min.x < place.size.x / size.x) // it is short of a part of a pixel
        place = {{0, place.min.y}, {windowSize.x, place.size.y}};
    const Vector2 low = place.min, high = place.Max();
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, frameBuffer);
    glBlitFramebuffer(0, 0, Width(), Height(), static_cast<int>(low.x), static_cast<int>(low.y),
                      static_cast<int>(high.x), static_cast<int>(high.y), GL_COLOR_BUFFER_BIT, GL_LINEAR);
}

std::vector<std::uint8_t> RenderTarget::ReadPixels() const {
    std::vector<std::uint8_t> pixels(static_cast<std::size_t>(Width()) * static_cast<std::size_t>(Height()) *
                                     BYTES_A_PIXEL);
    glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer);
    glReadPixels(0, 0, Width(), Height(), GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    return pixels;
}

void RenderTarget::WritePng(const std::string& path) const {
    const std::vector<std::uint8_t> pixels = ReadPixels();
    const auto rowSize = static_cast<std::size_t>(Width()) * BYTES_A_PIXEL;
    std::vector<std::uint8_t> turned = TurnOver(pixels.data(), rowSize, rowSize, Height());
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(turned.data(), Width(), Height(), 32,
                                                             Width() * BYTES_A_PIXEL, SDL_PIXELFORMAT_RGBA32),
                          &SDL_FreeSurface);
    if (!surface || IMG_SavePNG(surface.get(), path.c_str()) != 0)
        throw std::runtime_error("can't write " + path + ": " + SDL_GetError());
}
