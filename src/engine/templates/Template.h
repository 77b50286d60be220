#pragma once
#include "engine/scene/Child.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

namespace engine {
// Reads, makes and writes templates. A template is a tree of objects that stands in no scene.
// Instantiate makes live copies of it, which never change the template, and says in which order their objects come to
// life.
//
// A template's file is JSON. What it leaves out keeps its default, and a scene is a list of such objects:
//
//     { "name": "P_Guests_canvas", "layer": "UI", "tag": "Untagged", "active": true,
//       "position": [0, 0, 0], "rotation": [0, 0, 0], "scale": [1, 1, 1],
//       "components": [{ "type": "UIPopup_Guests", "m_close": "#Head/Close",
//                        "calls": [{ "of": "#Shade", "call": "OnClickClose" }] }],
//       "children": [{ "name": "Shade", "components": [{ "type": "Image" }, { "type": "Button" }] },
//                    { "name": "Head", "children": [{ "name": "Close", "like": "@Prefabs/CloseButton" }] }] }
//
// - A component's members are those that its FIELDS list. `"disabled": true` switches the component off.
// - A record is an object, or an array in the order of its FIELDS. A colour may be "#rrggbbaa" or a name of the
//   palette, an enumerator its name, and a layer mask a list of layer names.
// - An object also takes the short members "at", "text", "localized", "icon" and "color". See ShortMembers.
// - "#path" refers to an object of this tree or to its component of the field's type; "#" is the root.
// - "@path" refers to an asset, without the file's ending. A sprite is "@atlas/name".
// - A Child field needs no entry when an object below bears the field's name. The parts of a list are called
//   m_stars0, m_stars1 and so on. A part that the file lacks is created without any look, and switched off.
// - A toggle joins the ToggleGroup on its parent, unless it names another.
// - "calls" binds a widget's event to a method that METHODS lists, with an optional "argument".
// - "like" starts from a copy of another template. The rest of the entry replaces or adds to that: components are
//   matched by type and order, and children by name.
struct Template {
    // Never returns null. Whatever is unknown or doesn't fit is left out and reported in `problems`, or in the log
    // when that is null. A file without "components", "children" and "like" gives the plain template of the class that
    // REGISTER ties to `name`, if any.
    static SceneObject* Read(const Json& json, std::string_view name, std::vector<std::string>* problems = nullptr);

    // Makes the template of a screen that has no file yet, so that it opens and can be clicked.
    //
    // Every Child becomes an object in a grid, which bears the name of its field. A list of parts gets as many as the
    // member was made with, or else one. Each OnClick… that is bound to no part gets a button.
    static SceneObject* Plain(const ClassInfo& type, std::string_view name);

    // Writes a tree as Read takes it, without default values. Unregistered components and references to objects outside
    // the tree are logged and left out. Only tests call this yet.
    static Json Write(const SceneObject& object);
};
} // namespace engine
