#include "engine/drawing/Material.hpp"

#include <GLES3/gl3.h>

#include <algorithm>
#include <string_view>

namespace {

void SetProperty(const Shader::Property& property, const ShaderValue& value) {
    switch (property.type) {
    case GL_FLOAT:
        return glUniform1fv(property.place, 1, value.data());
    case GL_FLOAT_VEC2:
        return glUniform2fv(property.place, 1, value.data());
    case GL_FLOAT_VEC3:
        return glUniform3fv(property.place, 1, value.data());
    default:
        return glUniform4fv(property.place, 1, value.data());
    }
}

}

bool Material::Use(std::size_t passIndex, const Texture& mainTexture, const ShaderValues& globalValues,
                   std::span<const ShaderArray> arrays) const {
    if (!shader)
        return false;
    const Shader::Pass& pass = shader->GetPass(passIndex, keywords);
    if (pass.program == 0)
        return false;
    glUseProgram(pass.program);
    pass.blending.Use([&](const std::string& property) { return ValueOf(property, globalValues)[0]; });

    // The program still has what the material that used it last has set, so each property is set anew.
    int unit = 0;
    for (const Shader::Property& property : pass.properties) {
        if (const auto array = std::ranges::find(arrays, property.name, &ShaderArray::name); array != arrays.end()) {
            const auto count = std::min(property.count, static_cast<int>(array->numbers.size() / 4));
            glUniform4fv(property.place, count, array->numbers.data());
            continue;
        }
        if (property.type != GL_SAMPLER_2D) {
            SetProperty(property, ValueOf(property.name, globalValues));
            continue;
        }
        const auto slot = textures.find(property.name);
        const Texture* const own = slot != textures.end() ? slot->second.texture.get() : nullptr;
        const Texture* const texture = property.name == "_MainTex" ? &mainTexture : own;
        glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
        glBindTexture(GL_TEXTURE_2D, texture ? texture->Id() : 0);
        glUniform1i(property.place, unit++);
    }
    return true;
}

ShaderValue Material::ValueOf(const std::string& property, const ShaderValues& globalValues) const {
    constexpr std::string_view SCALE_AND_OFFSET = "_ST";
    if (const auto own = values.find(property); own != values.end())
        return own->second;
    if (const auto global = globalValues.find(property); global != globalValues.end())
        return global->second;
    if (!property.ends_with(SCALE_AND_OFFSET))
        return {};
    const auto slot = textures.find(property.substr(0, property.size() - SCALE_AND_OFFSET.size()));
    const TextureSlot shown = slot != textures.end() ? slot->second : TextureSlot();
    return {shown.scale.x, shown.scale.y, shown.offset.x, shown.offset.y};
}
