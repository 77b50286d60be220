#include "engine/ui/Graphic.h"

#include "engine/assets/AssetReaders.h"
#include "engine/base/FieldsJson.h"
#include "engine/base/Strings.h"
#include "engine/system/Clock.h"
#include "engine/ui/SkeletonGraphic.h"
#include "engine/ui/UiInternal.h"

namespace engine {
using internal::Ui;
REGISTER(Graphic);
REGISTER(Image);
REGISTER(RawImage);
REGISTER(SkeletonGraphic);

void Graphic::OnAttached()
{
    std::vector<Ref<Graphic>>& graphics = Ui::PartsBeside(*this).graphics;
    std::erase_if(graphics, [](const Ref<Graphic>& graphic) { return !graphic; });
    graphics.push_back(this);
}

void Image::SetNativeSize()
{
    if (!sprite)
        return;
    RectTransform& rect = Ui::NeedRect(*transform);
    rect.SetWidth(sprite->area.width);
    rect.SetHeight(sprite->area.height);
}

// Its atlas is known by name, without the folder. It may come much later, or never.
void Image::OnEnabled()
{
    const size_t slash = missing.rfind('/');
    if (sprite || slash == missing.npos)
        return;
    const std::string path = missing.substr(0, slash);
    const auto show = [image = Ref<Image>(this), name = missing.substr(slash + 1)](SpriteAtlas* atlas) {
        if (image && !image->sprite && atlas)
            image->sprite = atlas->Find(name);
    };
    SpriteAtlas::requested.Raise(std::string(internal::LastPart(path)), show);
}

void internal::AwaitSprite(Image& image, std::string sprite)
{
    Ui::AwaitSprite(image, std::move(sprite));
}

void SkeletonGraphic::Play(int32_t track, std::string_view animation, bool loop, float delay)
{
    double start = Clock::Time();
    if (delay <= 0)
        std::erase_if(m_entries, [&](const Entry& entry) { return entry.track == track; });
    for (const Entry& entry : m_entries)
        if (entry.track == track)
            start = entry.start;
    m_entries.push_back({track, std::string(animation), loop, start + std::max(0.0f, delay)});
}

struct SkeletonFile {
    std::vector<internal::Named<float>> animations;
    Ref<Texture> picture;
    FIELDS(SkeletonFile, animations, picture)
};

static Asset* ReadSkeleton(internal::JsonReader& reader, const Json& json)
{
    SkeletonFile file;
    reader.Read(file, json);
    auto* skeleton = new SkeletonData;
    skeleton->picture = file.picture;
    for (const auto& [name, seconds] : file.animations)
        skeleton->animations[name] = seconds;
    return skeleton;
}

static const bool s_readsGraphic = internal::ReadsJson("animations", ReadSkeleton);

// --- Nothing calls these yet ---

std::string SkeletonGraphic::Playing(int32_t track) const
{
    std::string playing;
    for (const Entry& entry : m_entries)
        if (entry.track == track && entry.start <= Clock::Time())
            playing = entry.animation;
    return playing;
}
} // namespace engine
