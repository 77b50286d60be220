#include "lobby/events/EventWidgets.h"

#include "app/widgets/CountdownText.h"
#include "app/widgets/UITextureLoader.h"
#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

void EventWidgets::CountDown(Text* label, DateTime closeTime)
{
    const auto remaining = [closeTime] { return DateTimeExts::GetRemainTime(closeTime).TotalSeconds(); };
    const auto words = [](int64_t seconds) {
        constexpr int64_t Year = 365 * 86'400;
        if (seconds > Year)
            return FormatTag("Game.Event.Ongoing");
        return CountdownText::CommonWords(seconds);
    };
    CountdownText::Start(label, remaining, words, {label, [label, words] { label->text = words(0); }});
}

void EventWidgets::LoadBackground(RawImage* image, std::string_view picture)
{
    image->object->SetActive(false);
    UITextureLoader::StartLoad(image, picture, [](RawImage* loaded, bool succeeded) {
        if (loaded)
            loaded->object->SetActive(succeeded);
    });
}
