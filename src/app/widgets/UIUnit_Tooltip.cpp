#include "app/widgets/UIUnit_Tooltip.h"

#include "assets/AssetBundleManager.h"
#include "core/text/TextTruncExt.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

REGISTER(UIUnit_Tooltip, "UIUnit_Tooltip");

static constexpr std::string_view TooltipPath = "Prefabs/UI_Data/Canvas_Unit/common/UIUnit_Tooltip";

static const bool s_installsTooltip = [] {
    TextTruncExt::ShowTooltip = UIUnit_Tooltip::Create;
    return true;
}();

void UIUnit_Tooltip::Create(Transform* parent, Vec2 anchor, const std::string& text)
{
    if (m_cachedTooltip)
        return m_cachedTooltip->Show(parent, anchor, text);
    const Ref<AssetBundleManager> assets = AssetBundleManager::Instance();
    if (!assets)
        return;
    assets->ResourceLoadWithCallback<SceneObject>(TooltipPath, [=, parent = Ref(parent)](SceneObject* original) {
        if (!original || !parent)
            return;

        // An earlier request for the same load may have made the tooltip by now.
        if (!m_cachedTooltip)
            m_cachedTooltip = Instantiate(original, parent)->Get<UIUnit_Tooltip>();
        m_cachedTooltip->Show(parent, anchor, text);
    });
}

void UIUnit_Tooltip::Show(Transform* parent, Vec2 anchor, const std::string& text)
{
    if (!parent)
        return;
    transform->SetParent(parent, Keep::Local);

    // On a lower layer it would be hidden by the popup that holds its label.
    object->SetLayerBelow(parent->object->layer);

    if (const Ref<RectTransform> rectangle = object->Get<RectTransform>())
        rectangle->position = {};
    SetAnchor(anchor);
    SetText(text);
    object->SetActive(true);

    const Ref<Canvas> own = object->Get<Canvas>();
    const Ref<Canvas> below = parent->object->FindAbove<Canvas>();
    if (own && below)
        own->sortingOrder = below->sortingOrder + 1;
}

void UIUnit_Tooltip::SetAnchor(Vec2 anchor)
{
    m_anchor->anchorMin = anchor;
    m_anchor->anchorMax = anchor;
    m_anchor->pivot = {1 - anchor.x, 1 - anchor.y};
}

void UIUnit_Tooltip::SetText(const std::string& text)
{
    m_text->text = text;
}

void UIUnit_Tooltip::OnClickClose()
{
    object->SetActive(false);
}
