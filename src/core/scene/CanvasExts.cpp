#include "core/scene/CanvasExts.h"

#include "engine/scene/SceneObject.h"
#include "engine/system/Application.h"
#include "engine/ui/Text.h"
#include "engine/ui/Widget.h"

#include <map>

void CanvasExts::SafeSetText(Text* label, const std::string& text)
{
    if (label)
        label->text = text;
}

void CanvasExts::SafeSetTextColor(Text* label, Color color)
{
    if (label)
        label->color = color;
}

void CanvasExts::SafeSetColor(Image* image, Color color)
{
    if (image)
        image->color = color;
}

void CanvasExts::SafeSetTexturePosition(RawImage* image, bool upper)
{
    if (image)
        image->uv = {0, upper ? 0.5f : 0, 1, 0.5f};
}

void CanvasExts::SafeSetSliderValue(Slider* slider, float value)
{
    if (slider)
        slider->Set(value);
}

static std::map<int32_t, int32_t> s_awaited; // by image: the last of its requests, until that is answered
static int32_t s_requests = 0;
static const bool s_resetsCanvasExts = OnReset([] { s_awaited.clear(); });

void CanvasExts::SafeSetSprite(Image* image, const std::string& atlas, std::string sprite, bool nativeSize,
                               std::function<void()> done)
{
    if (!image)
        return;
    const int32_t id = image->InstanceId(), request = ++s_requests;
    s_awaited[id] = request;
    SpriteAtlas::requested.Raise(atlas, [=, target = Ref<Image>(image)](SpriteAtlas* found) {
        if (!target || !found)
            return;
        if (const auto last = s_awaited.find(id); last != s_awaited.end() && last->second == request) {
            s_awaited.erase(last);
            target->sprite = found->Find(sprite);
            target->object->SetActive(true);
            if (nativeSize)
                target->SetNativeSize();
        }
        if (done)
            done();
    });
}
