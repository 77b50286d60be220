// Makes templates from classes alone. See Template::Plain.
#include "engine/scene/SceneInternal.h"
#include "engine/templates/Template.h"
#include "engine/templates/TemplateParts.h"
#include "engine/ui/Button.h"
#include "engine/ui/GridCell.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiInternal.h"

namespace engine {
namespace {
using internal::Part;
using internal::Ui;

// Adds a button for each OnClick… method that belongs to no part, and turns the parts that have a method into buttons.
void AddButtons(Component& component)
{
    for (const Method* click : internal::UnboundClicks(component))
        internal::CreateTemplate(internal::ButtonOf(*click), component.transform)->Add<Button>();
    const std::vector<Method>& methods = ClassInfo::Of(component).methods;
    for (const Part& part : internal::PartsOf(component)) {
        const bool hasMethod = std::ranges::find(methods, part.field, &Method::part) != methods.end();
        if (hasMethod && !internal::WidgetOn(*part.object))
            part.object->Add<Button>();
    }
}

// Puts the parts side by side, each in a box that bears its name.
void LayOut(SceneObject& object)
{
    // Sizes are in canvas units.
    constexpr Vec2 PartSize{240, 48};
    constexpr Vec2 ListSize{540, 300};
    object.GetOrAdd<RectTransform>()->size = object.Get<ScrollArea>() ? ListSize : PartSize;
    if (object.transform->Children().empty()) {
        if (const Ref<Text> text = object.Get<Text>())
            text->text = object.name;
        else
            Ui::StandInOf(*object.GetOrAdd<Image>().Get()) = object.name;
        return;
    }
    const Ref<Layout> layout = object.GetOrAdd<Layout>();
    layout->kind = Layout::Kind::Grid;
    layout->cellSize = PartSize;
    layout->spacing = {12, 12};
    layout->fit = true;
    for (const Transform* child : object.transform->Children())
        LayOut(*child->object);
}
} // namespace

SceneObject* Template::Plain(const ClassInfo& type, std::string_view name)
{
    SceneObject* root = internal::CreateTemplate(std::string(name));
    const bool isScreen = !dynamic_cast<GridCell*>(root->Add(type)) && !root->Get<RectTransform>();
    internal::BindParts(*root);
    internal::EachComponentBelow(*root, AddButtons);
    LayOut(*root);
    if (isScreen) {
        root->Add<Canvas>();
        const Ref<RectTransform> rect = root->Get<RectTransform>();
        rect->anchorMin = {0, 0};
        rect->anchorMax = {1, 1};
        rect->size = {0, 0};
    }
    internal::BindCalls(*root);
    return root;
}
} // namespace engine
