#include "data/model/controls/IControlSettingable.h"

#include "app/widgets/Canvas_Tools.h"
#include "core/ids/controls.h"
#include "core/math/FloatCompare.h"
#include "data/model/controls/ControlSettingStorage.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/Transform.h"
#include "engine/system/Application.h"
#include "engine/ui/RectTransform.h"

#include <cmath>

static AnchorType SideOf(const Transform& place, const IControlSettingable& control)
{
    const float x = Canvas_Tools::ToScreen(*control.TargetRectTransform(), place.Position()).x;
    return x < Application::Machine().width / 2.0f ? AnchorType::BottomLeft : AnchorType::BottomRight;
}

ControlSettingData ControlSettingableExtension::ToData(const IControlSettingable& control)
{
    const RectTransform& target = *control.TargetRectTransform();
    const float scalePercent = (target.transform->LocalScale().x - 1) * 100;

    // The position counts from the holder's corner. In a window that has become narrower, the control may lie beyond
    // the middle.
    const AnchorType corner = SideOf(*control.ThisRectTransform()->transform->Parent(), control);
    return {control.ControlType(), corner, target.position, ToInt32(std::nearbyint(scalePercent))};
}

AnchorType ControlSettingableExtension::GetAnchorType(const IControlSettingable& control)
{
    return SideOf(*control.TargetRectTransform()->transform, control);
}

void ControlSettingableExtension::SetPosition(const IControlSettingable& control, const ControlSettingData& record,
                                              Transform* leftParent, Transform* rightParent)
{
    Transform* parent = record.anchorType == AnchorType::BottomLeft ? leftParent : rightParent;
    control.ThisRectTransform()->transform->SetParent(parent, Keep::Local);

    RectTransform& target = *control.TargetRectTransform();
    const float scale = record.scalePercent / 100.0f + 1;
    target.position = record.anchorPosition;
    target.transform->SetLocalScale({scale, scale, 1});
}

void ControlSettingableExtension::SetPosition(std::span<IControlSettingable* const> controls,
                                              const ControlSettingStorage& storage, Transform* leftParent,
                                              Transform* rightParent)
{
    for (const IControlSettingable* control : controls)
        if (const ControlSettingData record = storage.Find(control->ControlType()); !record.IsNone())
            SetPosition(*control, record, leftParent, rightParent);
}
