#include "core/scene/CanvasExts.h"

#include "engine/base/Reset.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"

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

void CanvasExts::SafeSetFillAmount(Image* image, float amount)
{
    if (image)
        image->fillAmount = amount;
}

void CanvasExts::SafeSetTextureColor(RawImage* image, Color color)
{
    if (image)
        image->color = color;
}

void CanvasExts::SafeSetSliderValue(Slider* slider, float value)
{
    if (slider)
        slider->Set(value);
}

// The number of each image's last request, by the image's instance id, until that request is answered.
static std::map<int32_t, int32_t> s_lastSpriteRequests;
static int32_t s_spriteRequestCount = 0;
static const bool s_resetsSpriteRequests = OnReset([] { s_lastSpriteRequests.clear(); });

// Whether this is the image's last request, which then counts as answered.
static bool TakeLastSpriteRequest(int32_t imageId, int32_t request)
{
    const auto last = s_lastSpriteRequests.find(imageId);
    if (last == s_lastSpriteRequests.end() || last->second != request)
        return false;
    s_lastSpriteRequests.erase(last);
    return true;
}

void CanvasExts::SafeSetSprite(Image* image, std::string_view atlas, std::string sprite, bool nativeSize,
                               std::function<void()> done)
{
    if (!image)
        return;
    const int32_t imageId = image->InstanceId();
    const int32_t request = ++s_spriteRequestCount;
    s_lastSpriteRequests[imageId] = request;
    SpriteAtlas::requested.Raise(std::string(atlas), [=, target = Ref<Image>(image)](SpriteAtlas* found) {
        const bool isLast = TakeLastSpriteRequest(imageId, request);
        if (!target || !found)
            return;
        if (isLast) {
            target->sprite = found->Find(sprite);
            target->object->SetActive(target->sprite);
            if (nativeSize)
                target->SetNativeSize();
        }
        if (done)
            done();
    });
}

// --- Nothing calls these yet ---

void CanvasExts::SafeSetScale(Image* image, Vec3 scale)
{
    if (image)
        image->transform->SetLocalScale(scale);
}

void CanvasExts::SafeSetGradient(Graphic* graphic, const Gradient& gradient)
{
    if (graphic)
        graphic->gradient = gradient;
}

void CanvasExts::SafeSetTexturePosition(RawImage* image, bool upper)
{
    if (image)
        image->uv = {0, upper ? 0.5f : 0, 1, 0.5f};
}
