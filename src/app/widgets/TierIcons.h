#pragma once
#include "app/ui/UIBase.h"
#include "core/ids.h"
#include "engine/scene/Child.h"
#include "engine/ui/Image.h"

// The widgets that show a player's tier. A tier index names a row of the tier table, which gives a grade and a
// division.

// Gives the image a sprite of the tier atlas. An empty name hides the image.
void ShowTierSprite(Image* image, std::string sprite);

// The small badge of a grade. It is hidden for None and for an unknown tier.
class UIUnit_TierIcon : public UIBase {
public:
    void SetTierIcon(int32_t tierIndex);
    void SetTierIcon(AccountTierGrade grade);
    void SetHideIcon();

    Child<Image> m_imgIcon;
    FIELDS_OF(UIUnit_TierIcon, UIBase, m_imgIcon)
};

// A grade's badge with its division. A grade alone shows no division, and an unknown tier the badge of a novice.
class UIUnit_MiddleTierIcon : public Component {
public:
    void SetTierIcon(int32_t tierIndex);
    void SetTierIcon(AccountTierGrade grade);

    Child<Image> m_imgTierIcon;
    Child<Image> m_imgDivision;
    FIELDS_OF(UIUnit_MiddleTierIcon, Component, m_imgTierIcon, m_imgDivision)
};

// The large picture of a tier. An unknown tier shows that of a novice.
class UIUnit_BigTierIcon : public UIBase {
public:
    void SetTierIcon(int32_t tierIndex);

    Child<SceneObject> m_objEffect;
    Child<RawImage> m_rawTierIcon;
    Child<Image> m_imgDivision;
    FIELDS_OF(UIUnit_BigTierIcon, UIBase, m_objEffect, m_rawTierIcon, m_imgDivision)
};

// A frame in the look of a grade.
class UIUnit_TierFrame : public UIBase {
public:
    void SetTierFrame(AccountTierGrade grade);

    Child<SceneObject> m_objNoneFrame;
    Child<SceneObject> m_objFrameGroup;

    // One frame for each grade, from Bronze on.
    std::vector<Child<SceneObject>> m_objFrameList = Parts<SceneObject>(5);
    FIELDS_OF(UIUnit_TierFrame, UIBase, m_objNoneFrame, m_objFrameGroup, (1, m_objFrameList))
};
