#include "engine/drawing/SpaceMesh.hpp"

#include "engine/drawing/GraphicsDevice.hpp"

#include <GLES3/gl3.h>

#include <cstddef>

namespace {

const void* At(std::size_t offset) {
    return reinterpret_cast<const void*>(offset);
}

template <class T>
void Fill(GLenum kind, unsigned buffer, const std::vector<T>& values) {
    glBindBuffer(kind, buffer);
    glBufferData(kind, static_cast<GLsizeiptr>(values.size() * sizeof(T)), values.data(), GL_STATIC_DRAW);
}

}

SpaceMesh::SpaceMesh(Parts given) : parts(std::move(given)), vertexCount(parts.vertices.size()) {
    if (parts.sectionEnds.empty())
        parts.sectionEnds.push_back(parts.indices.size());
}

SpaceMesh::~SpaceMesh() {
    if (layout == 0)
        return;
    glDeleteBuffers(1, &vertexBuffer);
    glDeleteBuffers(1, &indexBuffer);
    glDeleteVertexArrays(1, &layout);
}

void SpaceMesh::Upload() const {
    GraphicsDevice::Get();
    glGenVertexArrays(1, &layout);
    glGenBuffers(1, &vertexBuffer);
    glGenBuffers(1, &indexBuffer);
    glBindVertexArray(layout);
    Fill(GL_ARRAY_BUFFER, vertexBuffer, parts.vertices);
    Fill(GL_ELEMENT_ARRAY_BUFFER, indexBuffer, parts.indices);
    constexpr GLsizei SIZE = sizeof(SpaceVertex);
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, SIZE, At(offsetof(SpaceVertex, position)));
    glVertexAttribPointer(1, 3, GL_FLOAT, GL_FALSE, SIZE, At(offsetof(SpaceVertex, normal)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, SIZE, At(offsetof(SpaceVertex, color)));
    glVertexAttribIPointer(3, 4, GL_UNSIGNED_BYTE, SIZE, At(offsetof(SpaceVertex, skin)));
    glVertexAttribPointer(4, 2, GL_UNSIGNED_SHORT, GL_TRUE, SIZE, At(offsetof(SpaceVertex, uv)));
    glVertexAttribPointer(5, 1, GL_FLOAT, GL_FALSE, SIZE, At(offsetof(SpaceVertex, sway)));
    for (unsigned i = 0; i < 6; i++)
        glEnableVertexAttribArray(i);
    parts.vertices = std::vector<SpaceVertex>(); // "= {}" would keep the memory
    parts.indices = std::vector<std::uint16_t>();
}

void SpaceMesh::Draw(std::size_t section) const {
    if (layout == 0)
        Upload();
    const std::size_t first = section == 0 ? 0 : parts.sectionEnds[section - 1];
    glBindVertexArray(layout);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(parts.sectionEnds[section] - first), GL_UNSIGNED_SHORT,
                   At(first * sizeof(std::uint16_t)));
}
