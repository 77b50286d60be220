#pragma once
#include "data/model/controls/ControlSettingData.h"
#include "engine/base/Fwd.h"

#include <span>

class ControlSettingStorage;

// An on-screen control that the player can move and resize.
struct IControlSettingable {
    virtual ~IControlSettingable() = default;

    // The control's own rectangle, which moves between the left and the right holder.
    virtual RectTransform* ThisRectTransform() const = 0;

    // The rectangle whose position and scale the layout sets. It may be the control's own.
    virtual RectTransform* TargetRectTransform() const = 0;

    virtual ControlSettingType ControlType() const = 0;
};

// Carries layouts from controls to records and back. The two parents are the holders that are anchored in the bottom
// corners of the screen.
struct ControlSettingableExtension {
    static ControlSettingData ToData(const IControlSettingable& control);

    // Returns the half of the screen in which the control is now. The very middle counts as right.
    static AnchorType GetAnchorType(const IControlSettingable& control);

    static void SetPosition(const IControlSettingable& control, const ControlSettingData& record, Transform* leftParent,
                            Transform* rightParent);

    // A control that the layout has no record of keeps its place and size.
    static void SetPosition(std::span<IControlSettingable* const> controls, const ControlSettingStorage& storage,
                            Transform* leftParent, Transform* rightParent);
};
