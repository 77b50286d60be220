#include "qa/agent/OruUIObject.h"

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/Text.h"
#include "qa/agent/CanvasPositionHelper.h"
#include "qa/agent/OruUIHelper.h"

#include <nlohmann/json.hpp>

REGISTER(OruMarker);

using Oru::Helpers::CanvasPositionHelper;

static std::string MarkerOf(const SceneObject& object)
{
    const OruMarker* marker = object.Get<OruMarker>();
    return marker ? marker->Marker : "";
}

void OruUIObject::SetObject(const SceneObject& object)
{
    name = object.name;
    instanceId = object.InstanceId();
    marker = MarkerOf(object);
    if (Oru::Helpers::OruUIHelper::IsCanvas(object))
        SetCanvasObject(object);
}

void OruUIObject::SetCanvasObject(const SceneObject& object)
{
    rect = CanvasPositionHelper::GetCanvasScreenRect(object);
    position = CanvasPositionHelper::GetCanvasScreenPosition(rect);
    const auto add = [this](const ClassInfo& uiClass, const char* kind) {
        clazz.emplace_back(uiClass.name);
        type.emplace_back(kind);
    };

    if (object.Get<Button>())
        add(ClassOf<Button>(), "button");
    if (const Text* label = object.Get<Text>()) {
        add(ClassOf<Text>(), "text");
        text = label->text;
    } else if (const Image* image = object.Get<Image>()) {
        add(ClassOf<Image>(), "image");
        sprite = image->sprite ? image->sprite->name : "";
    } else if (const RawImage* picture = object.Get<RawImage>()) {
        add(ClassOf<RawImage>(), "texture");
        texture = picture->texture ? picture->texture->name : "";
    }
}

void OruUIObject::SetObjectAllComponents(const SceneObject& object)
{
    for (const Component* component : object.Components())
        clazz.emplace_back(ClassInfo::Of(*component).name);
    SetObject(object);
}

static bool IsToolkitComponent(const Component* component)
{
    return dynamic_cast<const Graphic*>(component) || dynamic_cast<const Widget*>(component) ||
           dynamic_cast<const ScrollArea*>(component) || dynamic_cast<const Layout*>(component);
}

void OruCustomUIObject::SetObject(const SceneObject& object, const std::vector<const Component*>& matched)
{
    name = object.name;
    instanceId = object.InstanceId();
    marker = MarkerOf(object);
    for (const Component* component : matched)
        clazz.emplace_back(ClassInfo::Of(*component).name);
    if (std::ranges::any_of(matched, IsToolkitComponent)) {
        position = CanvasPositionHelper::GetCanvasScreenPosition(object);
        rect = CanvasPositionHelper::GetCanvasScreenRect(object);
    }
}

Json OruCustomUIObject::ToJson() const
{
    Json values = Json::object();
    for (const Property& property : properties)
        values[property.className][property.member] = property.value;
    return {
        {"clazz", clazz},   {"name", name},         {"position", position},     {"rect", rect},
        {"marker", marker}, {"properties", values}, {"instanceId", instanceId},
    };
}
