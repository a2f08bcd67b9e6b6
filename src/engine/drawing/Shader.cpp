#include "engine/drawing/Shader.hpp"

#include "engine/drawing/GraphicsDevice.hpp"

#include <GLES3/gl3.h>

#include <sstream>
#include <stdexcept>

namespace {

GLenum BlendFactor(const std::string& name) {
    static const std::map<std::string, GLenum> factors{
        {"zero", GL_ZERO},
        {"one", GL_ONE},
        {"srcAlpha", GL_SRC_ALPHA},
        {"oneMinusSrcAlpha", GL_ONE_MINUS_SRC_ALPHA},
        {"dstColor", GL_DST_COLOR},
        {"srcColor", GL_SRC_COLOR},
        {"oneMinusSrcColor", GL_ONE_MINUS_SRC_COLOR},
    };
    const auto found = factors.find(name);
    if (found == factors.end())
        throw std::runtime_error("unknown blend factor " + name);
    return found->second;
}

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
    throw std::runtime_error(std::string("shader: ") + words.data());
}

unsigned Link(const std::string& head, const std::string& body) {
    const unsigned vertex = Compile(GL_VERTEX_SHADER, head + "#define VERTEX\n" + body);
    const unsigned fragment = Compile(GL_FRAGMENT_SHADER, head + body);
    const unsigned program = glCreateProgram();
    for (const unsigned shader : {vertex, fragment}) {
        glAttachShader(program, shader);
        glDeleteShader(shader);
    }
    glLinkProgram(program);
    GLint isOk = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &isOk);
    if (!isOk)
        throw std::runtime_error("the shader's two halves don't fit");
    return program;
}

}

Shader::Shader(std::string source) {
    std::istringstream lines(source);
    for (std::string line; std::getline(lines, line);) {
        if (line.starts_with("#pass"))
            passes.emplace_back();
        else if (line.starts_with("#blend ") && !passes.empty())
            passes.back().blend = line.substr(std::string("#blend ").size());
        else
            (passes.empty() ? common : passes.back().text) += line + "\n";
    }
    if (passes.empty())
        throw std::runtime_error("a shader without a pass");
}

const Shader::Pass& Shader::GetPass(std::size_t index, const std::set<std::string>& keywords) const {
    const auto known = compiled.find({index, keywords});
    if (known != compiled.end())
        return known->second;
    GraphicsDevice::Get();
    std::string head = "#version 300 es\nprecision highp float;\n";
    for (const std::string& keyword : keywords)
        head += "#define " + keyword + "\n";
    const Source& source = passes.at(index);
    Pass pass;
    pass.program = Link(head, common + source.text);
    if (!source.blend.empty()) {
        std::istringstream words(source.blend);
        std::string from, to;
        words >> from >> to;
        pass = {pass.program, BlendFactor(from), BlendFactor(to), true};
    }
    return compiled[{index, keywords}] = pass;
}

void Material::Use(std::size_t passIndex, const std::map<std::string, ShaderValue>& globalValues) const {
    const Shader::Pass& pass = shader->GetPass(passIndex, keywords);
    glUseProgram(pass.program);
    if (pass.isBlended) {
        glEnable(GL_BLEND);
        glBlendFuncSeparate(pass.blendSource, pass.blendTarget, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    } else {
        glDisable(GL_BLEND);
    }
    const auto set = [&pass](const std::string& name, const ShaderValue& value) {
        glUniform4fv(glGetUniformLocation(pass.program, name.c_str()), 1, value.data());
    };
    for (const auto& [name, value] : globalValues)
        set(name, value);
    for (const auto& [name, value] : values)
        set(name, value);
    int unit = 1;
    for (const auto& [name, slot] : textures) {
        glActiveTexture(GL_TEXTURE0 + static_cast<unsigned>(unit));
        glBindTexture(GL_TEXTURE_2D, slot.texture ? slot.texture->Id() : 0);
        glUniform1i(glGetUniformLocation(pass.program, name.c_str()), unit++);
        set(name + "_ST", {slot.scale.x, slot.scale.y, slot.offset.x, slot.offset.y});
    }
    glActiveTexture(GL_TEXTURE0);
}
