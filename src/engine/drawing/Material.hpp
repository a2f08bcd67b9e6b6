#pragma once

#include "engine/drawing/Shader.hpp"
#include "engine/drawing/Texture.hpp"
#include "engine/math/Vector.hpp"

#include <array>
#include <map>
#include <memory>
#include <set>
#include <span>
#include <string>
#include <string_view>

/// A property takes as many of the numbers as its shader declares.
using ShaderValue = std::array<float, 4>;
using ShaderValues = std::map<std::string, ShaderValue>;
/// Four numbers for each element.
struct ShaderArray {
    std::string_view name;
    std::span<const float> numbers;
};

/// A shader with values for its properties. Graphics share materials until one asks for a copy of its own.
struct Material {
    struct TextureSlot {
        std::shared_ptr<const Texture> texture;
        Vector2 scale{1, 1}, offset; // the shader reads them as "<name>_ST"
    };

    std::string name;
    std::shared_ptr<const Shader> shader;
    std::set<std::string> keywords;
    ShaderValues values;
    std::map<std::string, TextureSlot> textures;

    /// For all that is drawn from now on; "_MainTex" is the texture that is drawn. What the material doesn't set is
    /// taken from the values for all shaders, or is 0. False when the pass can't be drawn.
    [[nodiscard]] bool Use(std::size_t pass, const Texture& mainTexture, const ShaderValues& globalValues,
                           std::span<const ShaderArray> arrays = {}) const;

private:
    ShaderValue ValueOf(const std::string& property, const ShaderValues& globalValues) const;
};
