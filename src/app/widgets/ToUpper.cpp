#include "app/widgets/ToUpper.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Text.h"

#include <unicode/locid.h>
#include <unicode/unistr.h>

REGISTER(ToUpper);

std::string ToUpper::Convert(const std::string& text)
{
    std::string upper;
    return icu::UnicodeString::fromUTF8(text).toUpper(icu::Locale::getRoot()).toUTF8String(upper);
}

void ToUpper::OnCreated()
{
    const Ref<Text> label = object->Get<Text>();
    if (!label)
        return;
    const auto convert = [label] { label->text = Convert(label->text); };
    label->rebuilt.Add(this, convert);
    convert();
}
