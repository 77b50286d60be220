#include "data/model/controls/IControlSettingable.h"

#include "app/ui/UIManager.h"
#include "core/ids/controls.h"
#include "core/math/FloatCompare.h"
#include "data/model/controls/ControlSettingStorage.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/Transform.h"
#include "engine/system/Application.h"
#include "engine/ui/RectTransform.h"

#include <cmath>

ControlSettingData ControlSettingableExtension::ToData(const IControlSettingable& control)
{
    const RectTransform& target = *control.TargetRectTransform();
    const float scalePercent = (target.transform->LocalScale().x - 1) * 100;
    return {control.ControlType(), GetAnchorType(control), target.position, ToInt32(std::nearbyint(scalePercent))};
}

AnchorType ControlSettingableExtension::GetAnchorType(const IControlSettingable& control)
{
    if (!UIManager::Instance)
        return AnchorType::BottomRight;

    // The interface's world positions are pixels of the screen.
    const Vec3 place = control.TargetRectTransform()->transform->Position();
    const bool isLeft = place.x < Application::Machine().width / 2.0f;
    return isLeft ? AnchorType::BottomLeft : AnchorType::BottomRight;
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
