#pragma once
#include "engine/math/Math.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

#include <algorithm>
#include <map>
#include <memory>
#include <ranges>
#include <stdexcept>

// Conveniences over the engine's objects. Every operation passes over an object that is null or destroyed.
struct EngineExts {
    static void SafeSetActive(SceneObject* object, bool active)
    {
        if (object)
            object->SetActive(active);
    }

    // Switches the object that carries the component, not the component.
    static void SafeSetActive(Component* component, bool active)
    {
        if (component)
            component->object->SetActive(active);
    }

    template <std::ranges::range List>
    static void SafeSetActive(const List& list, bool active)
    {
        for (const auto& each : list)
            SafeSetActive(each, active);
    }

    // Switches `length` elements from `start` on, as far as the list has them.
    template <std::ranges::random_access_range List>
    static void SafeSetActive(const List& list, int32_t start, int32_t length, bool active)
    {
        const int64_t end = std::min<int64_t>(int64_t{start} + length, std::ranges::ssize(list));
        for (int64_t i = std::max(start, 0); i < end; ++i)
            SafeSetActive(list[i], active);
    }

    static void SafeSetEnable(Component* component, bool enabled)
    {
        if (component)
            component->SetEnabled(enabled);
    }

    // The direct children in order. Unlike Transform::Children, the list may be walked while they move or go.
    static std::vector<Ref<Transform>> GetChildList(const Transform* transform);

    // Appends the direct children to `result`.
    static void GetChildList(const Transform* transform, std::vector<Ref<Transform>>& result);

    // The first T on the transform or below it whose object has this name. An empty name finds nothing.
    template <class T>
    static Ref<T> FindByName(const Transform* transform, std::string_view name, Which which = Which::Active)
    {
        return FindNamed<T>(transform, which, [name](std::string_view own) { return !name.empty() && own == name; });
    }

    // These answer a changed copy of the vector.
    static constexpr Vec3 SetX(Vec3 vector, float x) { return {x, vector.y, vector.z}; }

    static constexpr Vec3 SetY(Vec3 vector, float y) { return {vector.x, y, vector.z}; }

    static constexpr Vec3 ChangeDirectionX(Vec3 vector) { return SetX(vector, -vector.x); }

    static constexpr Vec3 ChangeDirectionY(Vec3 vector) { return SetY(vector, -vector.y); }

    // Sets how materials compare with the depth that is drawn already, where they have such a property. With mode 8
    // they are drawn over everything; the display takes all other modes for the usual comparison.
    //
    // This changes the first material of every renderer on the object and below it, also of those that are switched
    // off. Each renderer gets a copy of its own, so shared materials stay as they are.
    static void SetZTest(SceneObject* object, int32_t mode);

    // Nothing calls these yet.

    // Aborts the call if it is still under way, and lets go of it.
    static void SafeDispose(std::shared_ptr<HttpCall>& call);

    // The direct children whose own flag is on, even if a parent is switched off.
    static std::vector<Ref<Transform>> GetActiveChildList(const Transform* transform);

    // The point of a quadratic Bezier curve, which is at `start` for t = 0 and at `end` for t = 1.
    static Vec3 LerpBezier(Vec3 start, Vec3 end, Vec3 control, float t);

    // Reads "1,2.5,3". Anything but three numbers gives the zero vector.
    static Vec3 Parse(std::string_view text);

    // The setters of render states change the materials in the same way as SetZTest.
    static void SetRenderQueue(SceneObject* object, int32_t queue);

    // Draws the renderers after everything else, and enables them.
    static void SetOverlay(SceneObject* object);

    // Only sets the materials' tag, on which the display doesn't act.
    static void SetZWrite(SceneObject* object, bool writesDepth);

    // The name of the mask's one layer, "Nothing" for no layer and "Mixed..." for several.
    static std::string ToLayerString(int32_t layerMask);

    // The names of all layers of the mask, the lowest first, or "Nothing".
    static std::string ToMultipleLayerString(int32_t layerMask, std::string_view separator);

    // Red, green and blue as six upper-case hexadecimal digits, such as "FF8000".
    static std::string ToHex(uint8_t red, uint8_t green, uint8_t blue);
    static std::string ToHex(Color color);

    // Puts the transform at its parent's origin, without rotation and with scale 1.
    static void SafeSetIdentify(Transform* transform)
    {
        if (transform)
            transform->ResetLocal();
    }

    // The transform keeps its place in the world.
    static void SafeSetParent(Transform* transform, Transform* parent)
    {
        if (transform)
            transform->SetParent(parent, Keep::World);
    }

    // Whether the handle was given an object that has been destroyed since.
    template <class T>
    static bool IsMissingReference(const Ref<T>& reference)
    {
        return reference.WasSet() && !reference;
    }

    // Like FindByName, but the object's name need only contain `name`.
    template <class T>
    static Ref<T> ContainByName(const Transform* transform, std::string_view name, Which which = Which::Active)
    {
        return FindNamed<T>(transform, which,
                            [name](std::string_view own) { return !name.empty() && own.find(name) != own.npos; });
    }

    static constexpr Vec3 ChangeDirectionXY(Vec3 vector) { return ChangeDirectionY(ChangeDirectionX(vector)); }

    // A map that stands in files as two lists. Its owner calls OnBeforeSerialize before it is written and
    // OnAfterDeserialize after it was read.
    template <class K, class V, class Compare = std::less<K>>
    struct SerializableDictionary : std::map<K, V, Compare> {
        using std::map<K, V, Compare>::map;

        void OnBeforeSerialize()
        {
            keys.clear();
            values.clear();
            for (const auto& [key, value] : *this) {
                keys.push_back(key);
                values.push_back(value);
            }
        }

        // Throws std::invalid_argument for a key that is repeated or has no value; the map then stays as it was.
        void OnAfterDeserialize()
        {
            std::map<K, V, Compare> read(this->key_comp());
            for (size_t i = 0; i < keys.size(); ++i)
                if (i >= values.size() || !read.emplace(keys[i], values[i]).second)
                    throw std::invalid_argument("a key of a stored dictionary is repeated or has no value");
            this->swap(read);
        }

        std::vector<K> keys;
        std::vector<V> values;
        FIELDS(SerializableDictionary, keys, values)
    };

private:
    template <class T, class Matches>
    static Ref<T> FindNamed(const Transform* transform, Which which, Matches matches)
    {
        if (!transform)
            return nullptr;
        for (const Ref<T>& component : transform->object->FindAllBelow<T>(which))
            if (matches(component->object->name))
                return component;
        return nullptr;
    }
};
