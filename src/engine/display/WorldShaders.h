#pragma once

// The shaders of the world.
namespace engine::shaders {
// Stands before the shaders of meshes and effects. It names the members of WorldPainter::Numbers, in their order.
constexpr const char* WorldPrelude = R"(
uniform vec4 u[20];
#define TO_WORLD mat3x4(u[0], u[1], u[2])
#define TO_SCREEN mat4(u[3], u[4], u[5], u[6])
#define COLOR u[7]
#define TINT u[8]
#define RIM u[9].rgb
#define UV u[10]
#define EYE u[11].xyz
#define TO_SUN u[12].xyz
#define SUN u[13].rgb
#define AMBIENT u[14].rgb
#define FOG_COLOR u[15].rgb
#define FOG u[16]
#define TO_NORMAL mat3(u[17].xyz, u[18].xyz, u[19].xyz)

// Light from the ground is darker and warmer than light from the sky.
vec3 ambientOn(vec3 normal, vec3 ambient) {
    return ambient * mix(vec3(0.8, 0.68, 0.62), vec3(1.0), normal.y * 0.5 + 0.5);
}
)";

constexpr const char* MeshVertex = R"(
layout(location = 0) in vec3 inPosition;
layout(location = 1) in vec3 inNormal;
layout(location = 2) in vec2 inUv;
out vec3 light;
out vec3 normal;
out vec3 toEye;
out vec2 uv;
out float depth;
flat out vec4 color;
flat out vec4 tint;
flat out vec3 rim;
flat out vec3 toSun;
flat out vec3 sun;
flat out vec3 ambient;
flat out vec3 fogColor;
flat out vec4 fog;
invariant gl_Position;
void main() {
    vec3 position = vec4(inPosition, 1.0) * TO_WORLD;
    gl_Position = vec4(position, 1.0) * TO_SCREEN;
    depth = gl_Position.w;
    uv = UV.xy + inUv * UV.zw;
    normal = normalize(TO_NORMAL * inNormal);
    toEye = normalize(EYE - position);
    light = ambientOn(normal, AMBIENT) + SUN * max(dot(normal, TO_SUN), 0.0);
    color = COLOR;
    tint = TINT;
    rim = RIM;
    toSun = TO_SUN;
    sun = SUN;
    ambient = AMBIENT;
    fogColor = FOG_COLOR;
    fog = FOG;
})";

constexpr const char* MeshFragment = R"(
uniform sampler2D image;
in vec3 light;
in vec3 normal;
in vec3 toEye;
in vec2 uv;
in float depth;
flat in vec4 color;
flat in vec4 tint;
flat in vec3 rim;
flat in vec3 toSun;
flat in vec3 sun;
flat in vec3 ambient;
flat in vec3 fogColor;
flat in vec4 fog;
out vec4 result;
void main() {
    result = color;
#ifdef TEXTURED
    result *= textureGrad(image, fract(uv), dFdx(uv), dFdy(uv));
#endif
    result.rgb = mix(result.rgb, tint.rgb * result.a, tint.a);
#ifdef SMOOTH
    result.rgb *= light;
#endif
#ifdef CEL
    vec3 facing = normalize(normal);
    float edge = 1.0 - abs(dot(facing, toEye));
    result.rgb *= ambientOn(facing, ambient) + sun * smoothstep(0.0, 0.2, dot(facing, toSun));
    result.rgb += rim * (edge * edge * result.a);
#endif
#if defined(SMOOTH) || defined(CEL)
    // The fog holds a line over the depth, and the factors of an exponent. What a mode doesn't use has no effect.
    float clearness = clamp(fog.x + fog.y * depth, 0.0, 1.0) * exp2(-depth * (fog.z + fog.w * depth));
    result.rgb = mix(fogColor * result.a, result.rgb, clearness);
#endif
})";

constexpr const char* EffectVertex = R"(
layout(location = 0) in vec3 inPosition;
layout(location = 1) in vec4 inColor;
flat out vec4 color;
void main() {
    gl_Position = vec4(inPosition, 1.0) * TO_SCREEN;
    color = inColor;
})";

constexpr const char* EffectFragment = R"(
flat in vec4 color;
out vec4 result;
void main() {
    result = color;
})";

// The numbers are the camera's right, up and forward as far as the screen reaches, then the colours of the horizon
// and of the sky, which is reached 7 degrees above it.
constexpr const char* SkyFragment = R"(
in vec2 place;
flat in vec4 numbers[5];
out vec4 result;
void main() {
    vec3 sight = normalize(numbers[0].xyz * place.x + numbers[1].xyz * place.y + numbers[2].xyz);
    result = mix(numbers[3], numbers[4], smoothstep(-0.01, 0.122, sight.y));
})";
} // namespace engine::shaders
