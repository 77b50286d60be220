#include "app/ui/UIBase.h"

#include "app/widgets/LocalizeFontEvent.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

REGISTER(UIBase);

RectTransform* UIBase::thisTransform_canvas() const
{
    return object->Get<RectTransform>();
}

Canvas* UIBase::thisCanvas() const
{
    return object->Get<Canvas>();
}

int32_t UIBase::SortingOrder() const
{
    const Canvas* canvas = thisCanvas();
    return canvas && canvas->overrideSorting ? canvas->sortingOrder : -1;
}

void UIBase::SetSortingOrder(int32_t order)
{
    Canvas* canvas = thisCanvas();
    if (canvas && canvas->overrideSorting)
        canvas->sortingOrder = order;
}

bool UIBase::isActive() const
{
    return object && object->IsActive();
}

void UIBase::SetActive(bool active)
{
    if (object)
        object->SetActive(active);
}

// Every text follows the chosen language's font.
void UIBase::OnCreated()
{
    for (const Ref<Text>& text : object->FindAllBelow<Text>(Which::All))
        text->object->GetOrAdd<LocalizeFontEvent>();
}

// Others may still hold the element's lists for a while: they find them empty.
void UIBase::ReleaseReferences()
{
    auto* self = static_cast<char*>(dynamic_cast<void*>(this));
    for (const Field& field : ClassInfo::Of(*this).fields) {
        if (field.type->kind == TypeInfo::Kind::List)
            field.type->resize(self + field.offset, 0);
        else if (field.type->assign)
            field.type->assign(self + field.offset, nullptr);
    }
}
