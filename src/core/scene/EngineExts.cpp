#include "core/scene/EngineExts.h"

#include "core/text/Global.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Renderer.h"

using Ombrine::Global;

void EngineExts::SetZTest(SceneObject* object, int32_t mode)
{
    if (!object)
        return;
    for (const Ref<Renderer>& renderer : object->FindAllBelow<Renderer>(Which::All)) {
        Material* material = renderer->Own();
        for (const std::string_view property : {"_ZTestType", "_Ztest"})
            if (material && material->Has(property))
                material->Set(property, static_cast<float>(mode));
    }
}

Vec3 EngineExts::Parse(std::string_view text)
{
    if (std::ranges::count(text, ',') != 2)
        return {};
    const size_t first = text.find(','), last = text.rfind(',');
    Vec3 vector;
    const bool isVector = Global::TryParseFloat(text.substr(0, first), vector.x) &&
                          Global::TryParseFloat(text.substr(first + 1, last - first - 1), vector.y) &&
                          Global::TryParseFloat(text.substr(last + 1), vector.z);
    return isVector ? vector : Vec3{};
}
