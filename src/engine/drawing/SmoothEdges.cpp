#include "engine/drawing/SmoothEdges.hpp"

#include "engine/drawing/GraphicsDevice.hpp"
#include "engine/drawing/Texture.hpp"

#include <GLES3/gl3.h>

struct SmoothEdges::Buffers {
    int width, height;
    bool areComplete;
    unsigned frame = 0;
    std::array<unsigned, 2> parts{}; // colours and depth

    Buffers(int width, int height) : width(width), height(height) {
        constexpr int SAMPLES = 4; // which every device has
        glGenFramebuffers(1, &frame);
        glBindFramebuffer(GL_FRAMEBUFFER, frame);
        glGenRenderbuffers(GLsizei(parts.size()), parts.data());
        const auto add = [&](unsigned part, GLenum format, GLenum use) {
            glBindRenderbuffer(GL_RENDERBUFFER, part);
            glRenderbufferStorageMultisample(GL_RENDERBUFFER, SAMPLES, format, width, height);
            glFramebufferRenderbuffer(GL_FRAMEBUFFER, use, GL_RENDERBUFFER, part);
        };
        add(parts[0], GL_RGBA8, GL_COLOR_ATTACHMENT0);
        add(parts[1], GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT);
        areComplete = glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
    }
    Buffers(const Buffers&) = delete;
    Buffers& operator=(const Buffers&) = delete;
    ~Buffers() {
        glDeleteFramebuffers(1, &frame);
        glDeleteRenderbuffers(GLsizei(parts.size()), parts.data());
    }
};

bool SmoothEdges::Bind(const RenderTarget& target) {
    if (needsChip && !GraphicsDevice::Get().HasChip())
        return false;
    if (!buffers || buffers->width != target.Width() || buffers->height != target.Height())
        buffers = std::make_shared<Buffers>(target.Width(), target.Height());
    if (buffers->areComplete)
        glBindFramebuffer(GL_FRAMEBUFFER, buffers->frame);
    return buffers->areComplete;
}

void SmoothEdges::CopyTo(const RenderTarget& target, const std::array<int, 4>& part) const {
    const auto [x, y, width, height] = part;
    target.Bind();
    glBindFramebuffer(GL_READ_FRAMEBUFFER, buffers->frame);
    glBlitFramebuffer(x, y, x + width, y + height, x, y, x + width, y + height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    constexpr std::array<GLenum, 2> DRAWN{GL_COLOR_ATTACHMENT0, GL_DEPTH_ATTACHMENT}; // no need to keep it
    glInvalidateFramebuffer(GL_READ_FRAMEBUFFER, GLsizei(DRAWN.size()), DRAWN.data());
}
