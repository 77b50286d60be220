#pragma once
#include "engine/math/Math.h"

#include <initializer_list>
#include <span>
#include <string>

#include <GLES3/gl3.h>

// Owners of OpenGL objects. The context that made one must be current for as long as it lives.
// All colours in textures and targets are premultiplied by their alpha, and the first row is the bottom one.
namespace engine::gl {
// A pair of shaders, which are compiled when they are first used. All their numbers come from one array of vec4,
// the uniform `u`, so that a draw needs a single call to set them.
//
// Only vertex shaders read `u`. They hand on what the fragment shader needs, as flat outputs: without a graphics card,
// a fragment shader spends more time on reading a few uniforms than on all the rest.
class Program {
public:
    // The two shaders must outlive the program. `prelude` is put before both shaders.
    Program(const char* vertex, const char* fragment, std::string prelude = {})
        : m_vertex(vertex), m_fragment(fragment), m_prelude(std::move(prelude))
    {}

    ~Program();
    Program(const Program&) = delete;

    void Use(std::span<const Vec4> numbers);

private:
    void Link();

    const char* m_vertex;
    const char* m_fragment;
    std::string m_prelude;
    GLuint m_program = 0;
    GLint m_numbers = -1;
};

// Vertices that consist of floats, with optional indices.
class Geometry {
public:
    // `attributes` lists how many floats each attribute has, in the order of their locations.
    explicit Geometry(std::initializer_list<int32_t> attributes);
    ~Geometry();
    Geometry(const Geometry&) = delete;

    void SetVertices(std::span<const std::byte> vertices, GLenum usage);
    void SetIndices(std::span<const uint32_t> indices);
    void Draw(GLenum mode = GL_TRIANGLES) const;

private:
    GLuint m_array = 0;
    GLuint m_vertices = 0;
    GLuint m_indices = 0;
    GLsizei m_stride = 0;
    GLsizei m_vertexCount = 0;
    GLsizei m_indexCount = 0;
};

// A texture with linear filtering.
class Image {
public:
    Image();
    ~Image();
    Image(const Image&) = delete;

    // Takes RGBA bytes and makes their mipmaps. Null leaves the content undefined.
    void SetPixels(int32_t width, int32_t height, const void* pixels);

    void Bind() const { glBindTexture(GL_TEXTURE_2D, m_name); }

    // Makes this the target of the next draws, without a depth buffer.
    void DrawInto();

    // Makes this the colour of the framebuffer that is bound.
    void Attach() const;

    // Changes with SetPixels and DrawInto, and is never the same for two images.
    uint64_t Version() const { return m_version; }

private:
    static inline uint64_t s_lastVersion = 0;

    uint64_t m_version = ++s_lastVersion;
    GLuint m_name = 0;
    GLuint m_framebuffer = 0;
    int32_t m_width = 0;
    int32_t m_height = 0;
};

// A framebuffer with colour, depth and stencil.
class Target {
public:
    // With 0 samples, there is no multisampling.
    explicit Target(int32_t samples) : m_samples(samples) {}

    ~Target();
    Target(const Target&) = delete;

    // Makes this the target of the next draws. Returns false when the driver can't make one of that size.
    bool DrawInto(int32_t width, int32_t height);

    // Copies the whole colour into the target that is being drawn into, which must have the same size and no samples.
    void CopyOut() const;

    // The colour. Only a target without samples has it as an image.
    const Image& AsImage() const { return m_image; }

private:
    const int32_t m_samples;
    GLuint m_framebuffer = 0;

    // The colour lies in the image, or in the buffer where there are samples.
    Image m_image;
    GLuint m_color = 0;

    GLuint m_depth = 0;
    int32_t m_width = 0;
    int32_t m_height = 0;
    bool m_isComplete = false;
};

inline void Switch(GLenum capability, bool isOn)
{
    isOn ? glEnable(capability) : glDisable(capability);
}

inline Vec4 Premultiplied(Color color)
{
    return {color.r * color.a, color.g * color.a, color.b * color.a, color.a};
}

// A vertex shader for a draw of three vertices without attributes, which covers the viewport at the far plane.
// It hands on `place`, from -1 to 1, and the first five vectors of `u` as `numbers`.
extern const char* const CoveringVertexShader;

// Whether the current context draws on the processor.
bool IsSoftware();
} // namespace engine::gl
