#pragma once
// What the engine's own sources share. Nothing outside of src/engine includes it.
#include "engine/AnimationClip.h"
#include "engine/Application.h"
#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/SceneObject.h"
#include "engine/Transform.h"

#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace engine::internal {
// --- Names (Fields.cpp) ---
std::string LowerCase(std::string_view text);     // of ASCII letters alone
std::string_view LastPart(std::string_view path); // behind the last "/"

// What Start was given (Application.cpp).
const Application::Options& StartOptions();
void SetStartOptions(Application::Options options);
// Start calls it unless it is headless; where no display can be opened it says so and the program goes on without one.
// A window closed by the player calls Application::Quit; its size and Machine() follow each other. (Window.cpp)
void OpenWindow();
void CloseWindow(); // at the end of Run
bool HasWindow();

// --- Components that run (Component.cpp) ---
// The running components of a class and of those derived from it, in order of creation. T derives from Component first,
// and says so once in its source: RUNNING_LIST(Collider). Walk by index where a callback may switch components.
struct RunningList {
    bool (*is)(const Component&) = nullptr;
    std::vector<Component*> components;
};

RunningList* AddRunningList(bool (*is)(const Component&));

template <class T>
RunningList*& RunningListOf()
{
    static RunningList* list =
        AddRunningList([](const Component& component) { return dynamic_cast<const T*>(&component) != nullptr; });
    return list;
}

template <class T>
struct Running {
    const std::vector<Component*>& all = RunningListOf<T>()->components;

    struct Iterator {
        Component* const* at;

        T* operator*() const { return static_cast<T*>(*at); }

        Iterator& operator++() { return ++at, *this; }

        bool operator!=(const Iterator& other) const { return at != other.at; }
    };

    size_t size() const { return all.size(); }

    T* operator[](size_t index) const { return static_cast<T*>(all[index]); }

    Iterator begin() const { return {all.data()}; }

    Iterator end() const { return {all.data() + all.size()}; }
};

// Lists are filled from the start of the program on, so each is made before any component.
#define RUNNING_LIST(T) static const bool runningList##T = ::engine::internal::RunningListOf<T>() != nullptr

// --- Templates and scenes ---
// An object outside of all scenes: no hooks run, no look-up in the world finds it. Instantiate makes live copies of it.
SceneObject* CreateTemplate(std::string name, Transform* parent = nullptr); // SceneObject.cpp
bool IsTemplate(const SceneObject& object);
// As Instantiate, but the copy is a template again, or part of the one that `parent` stands in.     (SceneObject.cpp)
SceneObject* CopyTemplate(const SceneObject& original, Transform* parent = nullptr);
// Hands every object reference that the component's list names to `visit`, also those inside records and lists, and
// stores what it answers. Copies and "#" paths work with it. (Fields.cpp)
void MapReferences(Component& component, const std::function<Object*(Object*)>& visit);
// The root objects of a scene, as templates, from the packaged files or an open bundle. (Template.cpp)
std::optional<std::vector<SceneObject*>> ReadScene(std::string_view scene);
std::vector<std::string> PackagedScenes();

// Ties every component below to its parts by their names and binds the calls that METHODS lists. A part that is missing
// is made, in the plainest form. (TemplateParts.cpp)
void BindParts(SceneObject& root, bool makeActive);

// A call that a template binds to a widget's event. It belongs to the widget's object and is copied with it.
struct BoundCall {
    Ref<Component> widget, target;
    const Method* method = nullptr;
    std::optional<Value> argument; // none: what the event tells
};

std::vector<BoundCall>& BoundCalls(SceneObject& object); // SceneObject.cpp
// Widgets raise their event with this first, then their own Event. (SceneObject.cpp)
void CallBound(Component& widget, const Value& value = {});

// Where a transform stood in its template, for bones that no clip moves. An object made by code: as it is now, when
// first asked. (Transform.cpp)
const Pose& TemplatePose(const Transform& transform);

// --- Files that become assets (Assets.cpp) ---
// Who reads a kind of .json file, known by a member of the object, or another file, known by its ending (".png").
// Null: it was not readable, and the log says why. What a JsonReader tells begins with its file.
class JsonReader; // FieldsJson.h
bool ReadsJson(std::string_view member, Asset* (*read)(JsonReader& file, const Json& json));
bool ReadsFile(std::string_view ending, Asset* (*read)(std::string_view bytes, const std::string& path));
// What "@path" names: in the packaged files, then in open bundles. Of the wanted type: a component class gives the
// component on a template's root. Null when there is none; the caller tells it.
Object* FindAsset(std::string_view path, const TypeInfo& reference);
// The template that is being read, as soon as its root exists: what it refers to may refer back to it.
void AnnounceAsset(SceneObject& root);
// A .json file as it stands, by its path without ending: in the packaged files, then in open bundles. For scenes.
std::optional<std::string> FindText(std::string_view path);
// The path under which an asset was loaded; empty for one made by the program.
std::string PathOf(const Object& asset);

// --- Pictures (Texture.cpp) ---
// 0xAABBGGRR, row by row from the top. Empty for a stand-in, which is drawn as a box of its colour with its name.
struct Pixels {
    std::vector<uint32_t> pixels;
    Color color{0x53 / 255.0f, 0x65 / 255.0f, 0x8a / 255.0f, 1}; // of a stand-in
    bool isStandIn = true;
    uint32_t version = 0; // counts up when code changes the pixels
};

Pixels& PixelsOf(const Texture& texture);

// --- What cameras see (Camera.cpp, Renderer.cpp) ---
// How a camera projects. x and y from -w to w are on the screen; z is the distance in front.
struct View {
    explicit View(const Camera& camera);
    Vec4 Project(Vec3 point) const;
    Vec3 position, right, up, forward;
    Vec2 scale;          // of what is 1 to the right and 1 up, at distance 1
    bool isFlat = false; // orthographic: sizes don't shrink with the distance
};

// "Box", "Ball", "Capsule" and "Plane": what "@Box" and so on name. They are always there; null for another name.
Mesh* BuiltInMesh(std::string_view name);

// --- Input beyond keys (Input.cpp) ---
struct Typed {
    std::string text; // UTF-8, typed in this frame; Backspace and Return are keys
    Vec2 wheel;       // notches in this frame
    Vec2 pointer;     // where the mouse is, pixels from the bottom left
};

Typed& TypedNow();

// --- Layers (Physics.cpp) ---
// The place of a layer among the `front` ones of DefineLayers, topmost highest; 0 for all others.
int32_t FrontPlace(int32_t layer);

// --- UI objects follow their rectangles (ui/RectTransform.cpp) ---
// While Transform::m_rect is set, Transform calls the first before it reads its own local placement and goes on with
// the answer, and the second when its local position is set. Both leave z, and all but a canvas's rotation and scale,
// as they are.
Pose PlaceByRect(const RectTransform& rect, const Pose& own);
void MoveRect(RectTransform& rect, Vec3 localPosition);

// --- What the display draws of the UI (ui/) ---
// One visible graphic on the screen, back to front.
struct DrawnGraphic {
    Graphic* graphic = nullptr;
    std::array<Vec2, 4> corners; // pixels from the bottom left; in the order of WorldCorners
    Rect clip;                   // of the scroll areas around it
    Color tint;                  // its colour × widget colours × alpha of the groups
    float scale = 1;             // pixels per unit
};

void CollectGraphics(std::vector<DrawnGraphic>& drawn); // ui/Canvas.cpp

// A label's text as it is shown in a width: runs of one look, line by line. A caption is the first line, in its own
// size; then the lines begin at the top of the rectangle, else they stand in the middle of its height. (ui/Text.cpp)
struct TextRun {
    std::string text;
    float x = 0, size = 0, width = 0; // x from the line's start; in units
    std::optional<Color> color;
    bool bold = false;
};

struct TextLine {
    std::vector<TextRun> runs;
    float width = 0, height = 0;
    bool isCaption = false; // small and grey
};

std::vector<TextLine> LayOutText(const Text& text, float width);

// The text field that is being edited: whether it takes an input method, and where it stands, in pixels.
// (ui/TextField.cpp)
struct Typing {
    bool composes = true;
    Rect area;
};

std::optional<Typing> TypingInto();
// For a template's image whose atlas is not loaded: "atlas/sprite". It asks for the atlas once it is shown.
// (ui/Graphic.cpp)
void AwaitSprite(Image& image, std::string sprite);
// The radius of an image's box, in units: 8, until a plain template makes a pill of it. (ui/Graphic.cpp)
float& CornerOf(Image& image);
// The label in which a slider, drop-down or text field shows its value. Without one the latter two take the first text
// below them. (ui/Widget.cpp)
void ShowValueIn(Widget& widget, Text* label);
} // namespace engine::internal
