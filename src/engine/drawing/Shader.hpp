#pragma once

#include "engine/drawing/Blending.hpp"

#include <cstddef>
#include <map>
#include <set>
#include <string>
#include <utility>
#include <vector>

/// A GLSL file with one or more passes. It begins with what all share; each pass follows a line "#pass", can say how it
/// blends ("#blend srcAlpha oneMinusSrcAlpha"), and has its vertex and its fragment shader between "#ifdef VERTEX",
/// "#else" and "#endif". Keywords become defines.
class Shader {
public:
    /// Throws when the text has no pass.
    explicit Shader(const std::string& source);
    Shader(const Shader&) = delete;
    Shader& operator=(const Shader&) = delete;
    ~Shader();

    struct Property {
        std::string name;
        int place = 0;
        unsigned type = 0;
    };
    struct Pass {
        Blending blending;
        unsigned program = 0; // none when it can't be compiled
        std::vector<Property> properties;
    };

    std::size_t PassCount() const { return passes.size(); }

    /// Compiled when it is first asked for. Its mistakes are logged then.
    const Pass& GetPass(std::size_t index, const std::set<std::string>& keywords) const;

private:
    struct Source {
        std::string text;
        Blending blending;
    };

    std::string common;
    std::vector<Source> passes;
    mutable std::map<std::pair<std::size_t, std::set<std::string>>, Pass> compiled;
};
