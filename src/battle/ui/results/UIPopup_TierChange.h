#pragma once
#include "app/ui/PopupBase.h"
#include "app/widgets/TierIcons.h"
#include "engine/ui/Text.h"

class SpineManager;

// Celebrates a promotion: a new grade with an animation, a new division with the tier's picture.
class UIPopup_TierChange : public PopupBase {
public:
    // `tier` is a row of the tier table. An unknown tier shows an empty popup.
    static void Open(int32_t tier) { OpenPopup(&UIPopup_TierChange::Present, tier); }

    void SetData(int32_t tier);
    static void PlayTierUpSound(int32_t tier);

    Ref<Tween> m_twnPlayer;
    Ref<SpineManager> m_spineManager;
    Child<SceneObject> m_objSpineTier;
    Child<SceneObject> m_objImageTier;
    Child<UIUnit_BigTierIcon> m_unitTierIcon;
    Child<Image> m_imgDivisionBefore;
    Child<Text> m_txtDesc;
    FIELDS_OF(UIPopup_TierChange, PopupBase, m_twnPlayer, m_spineManager, m_objSpineTier, m_objImageTier,
              (1, m_unitTierIcon), (1, m_imgDivisionBefore), m_txtDesc)

private:
    void Present(int32_t tier);
};
