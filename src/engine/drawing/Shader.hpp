#pragma once

#include "engine/drawing/Texture.hpp"
#include "engine/math/Vector.hpp"

#include <array>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

using ShaderValue = std::array<float, 4>;

/// A GLSL file with one or more passes. It begins with what all share; each pass follows a line "#pass", can name its
/// blending ("#blend one oneMinusSrcAlpha"), and has its vertex and its fragment shader between "#ifdef VERTEX",
/// "#else" and "#endif". Keywords become defines.
class Shader {
public:
    explicit Shader(std::string source);

    struct Pass {
        unsigned program = 0;
        unsigned blendSource = 0, blendTarget = 0;
        bool isBlended = false;
    };

    std::size_t PassCount() const { return passes.size(); }

    /// Compiled when it is first asked for. Throws with the compiler's words when it can't be.
    const Pass& GetPass(std::size_t index, const std::set<std::string>& keywords) const;

private:
    struct Source {
        std::string text;
        std::string blend;
    };

    std::string common;
    std::vector<Source> passes;
    mutable std::map<std::pair<std::size_t, std::set<std::string>>, Pass> compiled;
};

/// A shader with values for its properties. Renderers share materials until one asks for a copy of its own.
struct Material {
    struct TextureSlot {
        std::shared_ptr<const Texture> texture;
        Vector2 scale{1, 1}, offset;
    };

    std::shared_ptr<const Shader> shader;
    std::set<std::string> keywords;
    std::map<std::string, ShaderValue> values;
    std::map<std::string, TextureSlot> textures;

    /// Ready to draw: the first texture unit is left to the caller.
    void Use(std::size_t pass, const std::map<std::string, ShaderValue>& globalValues) const;
};
