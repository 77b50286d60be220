#include "core/scene/EngineExts.h"

#include "core/math/FloatCompare.h"
#include "core/text/Global.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Renderer.h"
#include "engine/physics/Physics.h"
#include "engine/services/Http.h"

#include <bit>

#include <fmt/ranges.h>

std::vector<Ref<Transform>> EngineExts::GetChildList(const Transform* transform)
{
    std::vector<Ref<Transform>> children;
    GetChildList(transform, children);
    return children;
}

void EngineExts::GetChildList(const Transform* transform, std::vector<Ref<Transform>>& result)
{
    if (transform)
        result.insert(result.end(), transform->Children().begin(), transform->Children().end());
}

static std::vector<Material*> OwnMaterialsBelow(SceneObject* object)
{
    std::vector<Material*> materials;
    if (!object)
        return materials;
    for (const Ref<Renderer>& renderer : object->FindAllBelow<Renderer>(Which::All))
        if (Material* material = renderer->Own())
            materials.push_back(material);
    return materials;
}

void EngineExts::SetZTest(SceneObject* object, int32_t mode)
{
    for (Material* material : OwnMaterialsBelow(object))
        for (const std::string_view property : {"_ZTestType", "_Ztest"})
            if (material->Has(property))
                material->Set(property, static_cast<float>(mode));
}

// --- Nothing calls these yet ---

void EngineExts::SafeDispose(std::shared_ptr<HttpCall>& call)
{
    if (call && !call->IsDone())
        call->Abort();
    call.reset();
}

std::vector<Ref<Transform>> EngineExts::GetActiveChildList(const Transform* transform)
{
    std::vector<Ref<Transform>> children = GetChildList(transform);
    std::erase_if(children, [](const Ref<Transform>& child) { return !child->object->IsActive(); });
    return children;
}

Vec3 EngineExts::LerpBezier(Vec3 start, Vec3 end, Vec3 control, float t)
{
    const float rest = 1 - t;
    return start * (rest * rest) + control * (2 * rest * t) + end * (t * t);
}

Vec3 EngineExts::Parse(std::string_view text)
{
    using Ombrine::Global;
    if (std::ranges::count(text, ',') != 2)
        return {};
    const size_t first = text.find(',');
    const size_t last = text.rfind(',');
    Vec3 vector;
    const bool isVector = Global::TryParseFloat(text.substr(0, first), vector.x) &&
                          Global::TryParseFloat(text.substr(first + 1, last - first - 1), vector.y) &&
                          Global::TryParseFloat(text.substr(last + 1), vector.z);
    return isVector ? vector : Vec3{};
}

void EngineExts::SetRenderQueue(SceneObject* object, int32_t queue)
{
    for (Material* material : OwnMaterialsBelow(object))
        material->renderQueue = queue;
}

void EngineExts::SetOverlay(SceneObject* object)
{
    constexpr int32_t OverlayQueue = 4000;
    if (!object)
        return;
    SetRenderQueue(object, OverlayQueue);
    for (const Ref<Renderer>& renderer : object->FindAllBelow<Renderer>(Which::All))
        renderer->SetEnabled(true);
}

void EngineExts::SetZWrite(SceneObject* object, bool writesDepth)
{
    for (Material* material : OwnMaterialsBelow(object))
        material->tags["ZWrite"] = writesDepth ? "On" : "Off";
}

std::string EngineExts::ToLayerString(int32_t layerMask)
{
    if (std::popcount(static_cast<uint32_t>(layerMask)) > 1)
        return "Mixed...";
    return ToMultipleLayerString(layerMask, "");
}

std::string EngineExts::ToMultipleLayerString(int32_t layerMask, std::string_view separator)
{
    if (layerMask == 0)
        return "Nothing";
    std::vector<std::string_view> names;
    for (int32_t layer = 0; layer < 32; ++layer)
        if (layerMask >> layer & 1)
            names.push_back(LayerName(layer));
    return fmt::format("{}", fmt::join(names, separator));
}

std::string EngineExts::ToHex(uint8_t red, uint8_t green, uint8_t blue)
{
    return fmt::format("{:02X}{:02X}{:02X}", red, green, blue);
}

std::string EngineExts::ToHex(Color color)
{
    const auto toByte = [](float channel) {
        return static_cast<uint8_t>(ToInt32(std::nearbyint(std::clamp(channel, 0.0f, 1.0f) * 255)));
    };
    return ToHex(toByte(color.r), toByte(color.g), toByte(color.b));
}
