#include "engine/display/Gl.h"

#include "engine/base/Log.h"

#include <numeric>

namespace engine::gl {
const char* const CoveringVertexShader = R"(
uniform vec4 u[5];
out vec2 place;
flat out vec4 numbers[5];
void main() {
    place = vec2(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0);
    gl_Position = vec4(place, 1.0, 1.0);
    for (int i = 0; i < 5; ++i)
        numbers[i] = u[i];
})";

static void AttachShader(GLuint program, GLenum kind, const std::string& prelude, const char* source)
{
    const char* const texts[] = {"#version 300 es\nprecision highp float;\n", prelude.c_str(), source};
    const GLuint shader = glCreateShader(kind);
    glShaderSource(shader, std::size(texts), texts, nullptr);
    glCompileShader(shader);
    GLint isCompiled = GL_FALSE;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isCompiled);
    if (!isCompiled) {
        char reason[1024] = "";
        glGetShaderInfoLog(shader, sizeof(reason), nullptr, reason);
        Log::Error("A shader can't be compiled: {}", reason);
    }
    glAttachShader(program, shader);
    glDeleteShader(shader);
}

Program::~Program()
{
    glDeleteProgram(m_program);
}

void Program::Link()
{
    m_program = glCreateProgram();
    AttachShader(m_program, GL_VERTEX_SHADER, m_prelude, m_vertex);
    AttachShader(m_program, GL_FRAGMENT_SHADER, m_prelude, m_fragment);
    glLinkProgram(m_program);
    GLint isLinked = GL_FALSE;
    glGetProgramiv(m_program, GL_LINK_STATUS, &isLinked);
    if (!isLinked) {
        char reason[1024] = "";
        glGetProgramInfoLog(m_program, sizeof(reason), nullptr, reason);
        Log::Error("Two shaders can't be linked: {}", reason);
    }
    m_numbers = glGetUniformLocation(m_program, "u");
}

void Program::Use(std::span<const Vec4> numbers)
{
    if (!m_program)
        Link();
    glUseProgram(m_program);
    glUniform4fv(m_numbers, GLsizei(numbers.size()), &numbers.front().x);
}

Geometry::Geometry(std::initializer_list<int32_t> attributes)
    : m_stride(std::reduce(attributes.begin(), attributes.end()) * sizeof(float))
{
    glGenVertexArrays(1, &m_array);
    glGenBuffers(1, &m_vertices);
    glBindVertexArray(m_array);
    glBindBuffer(GL_ARRAY_BUFFER, m_vertices);
    GLuint location = 0;
    size_t offset = 0;
    for (const int32_t floats : attributes) {
        glEnableVertexAttribArray(location);
        glVertexAttribPointer(location++, floats, GL_FLOAT, GL_FALSE, m_stride, reinterpret_cast<void*>(offset));
        offset += floats * sizeof(float);
    }
}

Geometry::~Geometry()
{
    glDeleteVertexArrays(1, &m_array);
    glDeleteBuffers(1, &m_vertices);
    glDeleteBuffers(1, &m_indices);
}

void Geometry::SetVertices(std::span<const std::byte> vertices, GLenum usage)
{
    glBindBuffer(GL_ARRAY_BUFFER, m_vertices);
    glBufferData(GL_ARRAY_BUFFER, vertices.size(), vertices.data(), usage);
    m_vertexCount = GLsizei(vertices.size() / m_stride);
}

void Geometry::SetIndices(std::span<const uint32_t> indices)
{
    if (!m_indices)
        glGenBuffers(1, &m_indices);
    glBindVertexArray(m_array);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, indices.size_bytes(), indices.data(), GL_STATIC_DRAW);
    m_indexCount = GLsizei(indices.size());
}

void Geometry::Draw(GLenum mode) const
{
    glBindVertexArray(m_array);
    if (m_indices)
        glDrawElements(mode, m_indexCount, GL_UNSIGNED_INT, nullptr);
    else
        glDrawArrays(mode, 0, m_vertexCount);
}

Image::Image()
{
    glGenTextures(1, &m_name);
    Bind();
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

Image::~Image()
{
    glDeleteFramebuffers(1, &m_framebuffer);
    glDeleteTextures(1, &m_name);
}

void Image::SetPixels(int32_t width, int32_t height, const void* pixels)
{
    m_width = width;
    m_height = height;
    m_version = ++s_lastVersion;
    Bind();
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, pixels ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
    if (pixels)
        glGenerateMipmap(GL_TEXTURE_2D);
}

void Image::DrawInto()
{
    m_version = ++s_lastVersion;

    // What is drawn does not reach the mipmaps.
    Bind();
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    if (!m_framebuffer)
        glGenFramebuffers(1, &m_framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, m_framebuffer);
    Attach();
    glViewport(0, 0, m_width, m_height);
}

void Image::Attach() const
{
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, m_name, 0);
}

Target::~Target()
{
    glDeleteFramebuffers(1, &m_framebuffer);
    glDeleteRenderbuffers(1, &m_color);
    glDeleteRenderbuffers(1, &m_depth);
}

bool Target::DrawInto(int32_t width, int32_t height)
{
    if (!m_framebuffer) {
        glGenFramebuffers(1, &m_framebuffer);
        glGenRenderbuffers(1, &m_color);
        glGenRenderbuffers(1, &m_depth);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, m_framebuffer);
    glViewport(0, 0, width, height);
    if (width == m_width && height == m_height)
        return m_isComplete;

    m_width = width;
    m_height = height;
    GLint largestBuffer = 0;
    GLint largestImage = 0;
    glGetIntegerv(GL_MAX_RENDERBUFFER_SIZE, &largestBuffer);
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &largestImage);
    m_isComplete = false;
    if (std::min(width, height) < 1 || std::max(width, height) > std::min(largestBuffer, largestImage))
        return false;
    const auto attach = [&](GLuint buffer, GLenum format, GLenum attachment) {
        glBindRenderbuffer(GL_RENDERBUFFER, buffer);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, m_samples, format, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, attachment, GL_RENDERBUFFER, buffer);
    };
    if (m_samples > 0) {
        attach(m_color, GL_RGBA8, GL_COLOR_ATTACHMENT0);
    } else {
        m_image.SetPixels(width, height, nullptr);
        m_image.Attach();
    }
    attach(m_depth, GL_DEPTH24_STENCIL8, GL_DEPTH_STENCIL_ATTACHMENT);
    m_isComplete = glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
    return m_isComplete;
}

void Target::CopyOut() const
{
    glBindFramebuffer(GL_READ_FRAMEBUFFER, m_framebuffer);
    glBlitFramebuffer(0, 0, m_width, m_height, 0, 0, m_width, m_height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

bool IsSoftware()
{
    const auto* name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    const std::string_view renderer = name ? name : "";
    return renderer.starts_with("llvmpipe") || renderer.starts_with("softpipe");
}
} // namespace engine::gl
