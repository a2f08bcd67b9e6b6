#include "engine/drawing/Shader.hpp"

#include "engine/core/Log.hpp"
#include "engine/drawing/GraphicsDevice.hpp"

#include <GLES3/gl3.h>

#include <algorithm>
#include <array>
#include <regex>
#include <sstream>
#include <stdexcept>

namespace {

unsigned Compile(GLenum kind, const std::string& source) {
    const unsigned shader = glCreateShader(kind);
    const char* const text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint isOk = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isOk);
    if (isOk)
        return shader;
    std::array<char, 1024> words{};
    glGetShaderInfoLog(shader, words.size(), nullptr, words.data());
    glDeleteShader(shader);
    throw std::runtime_error(words.data());
}

unsigned Link(const std::string& head, const std::string& body) {
    const unsigned program = glCreateProgram();
    try {
        for (const auto& [kind, define] : {std::pair(GL_VERTEX_SHADER, "#define VERTEX\n"), {GL_FRAGMENT_SHADER, ""}}) {
            const unsigned shader = Compile(kind, head + define + body);
            glAttachShader(program, shader);
            glDeleteShader(shader);
        }
        glLinkProgram(program);
        GLint isOk = 0;
        glGetProgramiv(program, GL_LINK_STATUS, &isOk);
        if (!isOk)
            throw std::runtime_error("the two halves don't fit");
    } catch (...) {
        glDeleteProgram(program);
        throw;
    }
    return program;
}

std::vector<Shader::Property> ReadProperties(unsigned program) {
    GLint count = 0;
    glGetProgramiv(program, GL_ACTIVE_UNIFORMS, &count);
    std::vector<Shader::Property> properties;
    for (unsigned i = 0; i < static_cast<unsigned>(count); i++) {
        std::array<char, 256> name{};
        GLint size = 0;
        GLenum type = 0;
        glGetActiveUniform(program, i, name.size(), nullptr, &size, &type, name.data());
        const std::string found(name.data());
        properties.push_back(
            {found.substr(0, found.find('[')), glGetUniformLocation(program, name.data()), type, size});
    }
    return properties;
}

}

Shader::Shader(const std::string& source, std::string name) : name(std::move(name)) {
    constexpr std::string_view BLEND = "#blend ", CULL = "#cull ";
    std::istringstream lines(source);
    for (std::string line; std::getline(lines, line);) {
        if (line.starts_with("#pass"))
            passes.emplace_back();
        else if (line.starts_with(BLEND) && !passes.empty())
            passes.back().blending = Blending(line.substr(BLEND.size()));
        else if (line.starts_with(CULL) && !passes.empty())
            passes.back().culling = line.ends_with("front") ? Culling::Front : Culling::Back;
        else
            (passes.empty() ? common : passes.back().text) += line + "\n";
    }
    if (passes.empty())
        throw std::runtime_error("a shader without a pass");
}

Shader::~Shader() {
    for (const auto& [key, pass] : compiled)
        glDeleteProgram(pass.program);
}

bool Shader::HasProperty(const std::string& property) const {
    const std::regex declared("uniform[^;]*\\b" + property + "\\b");
    return std::regex_search(common, declared) ||
           std::ranges::any_of(passes, [&](const Source& pass) { return std::regex_search(pass.text, declared); });
}

const Shader::Pass& Shader::GetPass(std::size_t index, const std::set<std::string>& keywords) const {
    const auto known = compiled.find({index, keywords});
    if (known != compiled.end())
        return known->second;
    const Source& source = passes.at(index);
    Pass& pass = compiled[{index, keywords}];
    pass.blending = source.blending;
    pass.culling = source.culling;
    GraphicsDevice::Get();
    std::string head = "#version 300 es\nprecision highp float;\n";
    for (const std::string& keyword : keywords)
        head += "#define " + keyword + "\n";
    Guard("shader " + name, [&] {
        pass.program = Link(head, common + source.text);
        pass.properties = ReadProperties(pass.program);
    });
    return pass;
}
