#pragma once
// Forward declarations of the engine's types. A header that only holds a Ref to one of them needs just Object.h.
#include <cstdint>
#include <variant>

namespace engine {
struct Object;
struct Asset;
struct MissingObject;
template <class T>
class Ref;
template <class T>
struct Child;
template <class... Args>
struct Event;
struct Subscription;
struct TypeInfo;
struct ClassInfo;

struct Vec2;
struct Vec3;
struct Vec4;
struct Quat;
struct Color;
struct Rect;
struct Bounds;
struct AnimationCurve;
struct Gradient;
struct Random;
struct Clock;
struct Log;
enum class LogLevel;

struct Component;
struct SceneObject;
struct Transform;
struct Routine;
struct RoutineHandle;
struct Wait;
struct Operation;
struct World;
struct Template;
struct Pool;
enum class Which : int32_t;
enum class Keep : int32_t;

struct AnimationClip;
struct AnimatorController;
struct Animator;
struct Collider;
struct BoxCollider;
struct SphereCollider;
struct CapsuleCollider;
struct RayHit;
struct Physics;
struct Texture;
struct Sprite;
struct SpriteAtlas;
struct Material;
struct Mesh;
struct Renderer;
struct ParticleSystem;
struct Camera;
struct Light;
struct Lighting;
struct AudioClip;
struct AudioSource;
struct VideoPlayer;
struct TimelineItem;
struct TimelineEvent;
struct TimelineAction;
struct ActorEvent;
struct Track;
struct ActorTrack;
struct TrackGroup;
struct Cutscene;

struct RectTransform;
struct Layout;
struct Canvas;
struct CanvasGroup;
struct Graphic;
struct Image;
struct RawImage;
struct SkeletonData;
struct SkeletonGraphic;
struct Font;
struct Text;
struct PointerEvent;
struct TapHandler;
struct DragHandler;
struct Widget;
struct Button;
struct ToggleGroup;
struct Toggle;
struct Slider;
struct Dropdown;
struct TextField;
struct ScrollArea;
struct GridCell;
struct ScrollGrid;
struct Tween;

struct TextAsset;
struct Bundle;
struct BundleManifest;
struct Resources;
struct Settings;
enum class Key : int32_t;
struct Touch;
struct Input;
struct Device;
enum class Reachability;
struct Application;
struct Files;
enum class FileError;
struct HttpRequest;
struct HttpCall;
struct Http;
struct JavaHost;
struct Display;
} // namespace engine

// Game code writes the engine's names without a prefix. Where a member hides one of them, qualify the engine's name:
// `engine::Color Color;`, or `engine::Destroy(x)` in a class that has a Destroy of its own.
using namespace engine;
