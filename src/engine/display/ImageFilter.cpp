#include "engine/display/ImageFilter.h"

#include "engine/graphics/Material.h"

namespace engine {
static constexpr const char* FilterShader = R"(
uniform sampler2D image;
in vec2 place;
flat in vec4 numbers[5];
out vec4 result;
void main() {
    vec2 uv = place * 0.5 + 0.5;
    result = texture(image, uv);
#if defined(LEVELS)
    vec3 level = clamp((result.rgb - numbers[0].x) / max(numbers[0].y - numbers[0].x, 1e-4), 1e-6, 1.0);
    result.rgb = mix(vec3(numbers[0].z), vec3(numbers[0].w), pow(level, vec3(1.0 / max(numbers[1].x, 1e-2))));
#elif defined(BLUR)
    result *= 0.4;
    result += (texture(image, uv + numbers[0].xy) + texture(image, uv - numbers[0].xy)) * 0.15;
    result += (texture(image, uv + numbers[0].zw) + texture(image, uv - numbers[0].zw)) * 0.15;
#elif defined(VEIL)
    result = vec4(0.0, 0.0, 0.0, numbers[0].w * smoothstep(0.5, 2.0, dot(place, place)));
    for (int i = 0; i < 25; ++i) {
        vec2 tap = vec2(i % 5 - 2, i / 5 - 2);
        vec3 light = texture(image, uv + tap * numbers[0].xy).rgb;
        float glow = max(dot(light, vec3(0.3, 0.6, 0.1)) - 0.85, 0.0);
        result.rgb += light * glow * exp(-0.3 * dot(tap, tap)) * numbers[0].z;
    }
#else
    result *= numbers[0].x;
#endif
})";

ImageFilter::ImageFilter()
    : m_copy(gl::CoveringVertexShader, FilterShader),
      m_levels(gl::CoveringVertexShader, FilterShader, "#define LEVELS\n"),
      m_blur(gl::CoveringVertexShader, FilterShader, "#define BLUR\n"),
      m_veil(gl::CoveringVertexShader, FilterShader, "#define VEIL\n")
{}

void ImageFilter::Draw(const gl::Image& source, Vec2 size, const Material* material, int32_t pass)
{
    const auto number = [&](std::string_view property) { return material->Get(property).x; };
    const bool isTrail = material && material->shader.find("Ghost") != std::string::npos;
    const bool isVeil = material && material->Has("_Bloom");
    if (material && material->Has("_Gamma")) {
        m_levels.Use(std::array{Vec4{number("_InBlack"), number("_InWhite"), number("_OutBlack"), number("_OutWhite")},
                                Vec4{number("_Gamma")}});
    } else if (material && material->Has("_Parameter")) {
        const float reach = 1 + std::abs(number("_Parameter"));
        const Vec2 step{reach / size.x, reach / size.y};
        const Vec4 taps = pass == 0   ? Vec4{step.x, step.y, step.x, -step.y} * 2
                          : pass == 1 ? Vec4{0, step.y / 2, 0, step.y}
                                      : Vec4{step.x / 2, 0, step.x, 0};
        m_blur.Use(std::array{taps});
    } else if (isVeil && pass == 0) {
        const float reach = 1.0f / 144; // of the picture's height, between two taps
        m_veil.Use(std::array{Vec4{reach * size.y / size.x, reach, number("_Bloom"), number("_Vignette")}});
    } else {
        const float kept = !isTrail || pass == 0 ? 1 : pass == 1 ? 0 : std::clamp(1 - number("_alpha"), 0.0f, 1.0f);
        m_copy.Use(std::array{Vec4{kept}});
    }
    gl::Switch(GL_BLEND, (isTrail && pass == 0) || (isVeil && pass == 1));
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    source.Bind();
    glBindVertexArray(0);
    glDrawArrays(GL_TRIANGLES, 0, 3);
}
} // namespace engine
