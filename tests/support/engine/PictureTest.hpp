#pragma once

#include "engine/drawing/Renderer.hpp"
#include "engine/ui/Toolkit.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

inline constexpr Color RED{1, 0, 0, 1}, GREEN{0, 1, 0, 1}, BLUE{0, 0, 1, 1}, BLACK{0, 0, 0, 1};

/// A screen of 100 by 100 units, drawn with 200 by 200 pixels.
class PictureTest : public testing::Test {
protected:
    explicit PictureTest(Content content = Content(CONTENT_FOLDER)) : engine({}, std::move(content)) {
        engine.GetApplication().GetDevice().screen.size = {100, 100};
        renderer.resolution = {200, 200};
        canvas = &AddCanvas("canvas");
    }

    Canvas& AddCanvas(const std::string& name) {
        Canvas& added = engine.AddObject(name).Add<Canvas>();
        added.referenceResolution = {100, 100};
        return added;
    }

    static Image& AddImage(GameObject& parent, const Rect& place, Color color) {
        GameObject& object = parent.AddChild("image");
        Transform& transform = object.GetTransform();
        transform.anchorMin = transform.anchorMax = transform.pivot = {0, 0};
        transform.anchoredPosition = place.min;
        transform.sizeDelta = place.size;
        Image& image = object.Add<Image>();
        image.color = color;
        return image;
    }

    void Draw() {
        engine.Run(1);
        renderer.Draw();
        pixels = renderer.Picture().ReadPixels();
    }

    /// In units of the screen.
    Color At(float x, float y) const { return Pixel(pixels, 200, x * 2, y * 2); }

    static Color Pixel(const std::vector<std::uint8_t>& pixels, int width, float x, float y) {
        const std::size_t place =
            (static_cast<std::size_t>(y) * static_cast<std::size_t>(width) + static_cast<std::size_t>(x)) * 4;
        const auto channel = [&](std::size_t i) { return static_cast<float>(pixels[place + i]) / 255; };
        return {channel(0), channel(1), channel(2), channel(3)};
    }

    static void ExpectColor(Color shown, Color expected) {
        EXPECT_NEAR(shown.r, expected.r, 0.01);
        EXPECT_NEAR(shown.g, expected.g, 0.01);
        EXPECT_NEAR(shown.b, expected.b, 0.01);
    }

    TestEngine engine;
    Renderer& renderer = engine.GetApplication().GetRenderer();
    Canvas* canvas = nullptr;
    std::vector<std::uint8_t> pixels;
};
