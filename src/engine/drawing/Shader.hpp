#pragma once

#include "engine/drawing/Blending.hpp"

#include <cstddef>
#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <utility>
#include <vector>

/// Which side of a mesh a pass leaves out.
enum class Culling : std::uint8_t { Nothing, Back, Front };

/// A GLSL file with one or more passes. It begins with what all share; each pass follows a line "#pass", can say how it
/// blends ("#blend srcAlpha oneMinusSrcAlpha") and which side it leaves out ("#cull back"), and has its vertex and its
/// fragment shader between "#ifdef VERTEX", "#else" and "#endif". Keywords become defines.
class Shader {
public:
    /// Throws when the text has no pass.
    explicit Shader(const std::string& source, std::string name = "");
    Shader(const Shader&) = delete;
    Shader& operator=(const Shader&) = delete;
    ~Shader();

    struct Property {
        std::string name;
        int place = 0;
        unsigned type = 0;
        int count = 1; // of an array's elements
    };
    struct Pass {
        Blending blending;
        Culling culling = Culling::Nothing;
        unsigned program = 0; // none when it can't be compiled
        std::vector<Property> properties;
    };

    const std::string& Name() const { return name; }
    std::size_t PassCount() const { return passes.size(); }
    /// Whether its text declares it; the driver forgets what no pass uses.
    bool HasProperty(const std::string& property) const;

    /// Compiled when it is first asked for. Its mistakes are logged then.
    const Pass& GetPass(std::size_t index, const std::set<std::string>& keywords) const;

private:
    struct Source {
        std::string text;
        Blending blending;
        Culling culling = Culling::Nothing;
    };

    const std::string name;
    std::string common;
    std::vector<Source> passes;
    mutable std::map<std::pair<std::size_t, std::set<std::string>>, Pass> compiled;
};
