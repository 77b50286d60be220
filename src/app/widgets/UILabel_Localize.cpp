#include "app/widgets/UILabel_Localize.h"

#include "app/widgets/ToUpper.h"
#include "data/tables/texts/StringTable.h"
#include "engine/scene/SceneObject.h"
#include "engine/templates/ShortMembers.h"
#include "engine/ui/Text.h"

REGISTER(UILabel_Localize);

static void LocalizeLabel(Text& label, const std::string& tag)
{
    const Ref<UILabel_Localize> localize = label.object->GetOrAdd<UILabel_Localize>();
    localize->m_nameTag = tag;
    localize->m_toUpper = false;
}

static const bool s_localizesLabels = (ShortMembers::localize = LocalizeLabel) != nullptr;

void UILabel_Localize::OnEnabled()
{
    if (!m_txtObject)
        m_txtObject = object->Get<Text>();
    if (m_txtObject)
        m_txtObject->text = LocalizedText();
}

std::string UILabel_Localize::LocalizedText() const
{
    const size_t first = m_nameTag.find_first_not_of(WhitespaceChars);
    if (first == std::string::npos)
        return {};
    const size_t last = m_nameTag.find_last_not_of(WhitespaceChars);
    std::string text = TableData::StringTable::ByTag(std::string_view(m_nameTag).substr(first, last - first + 1));
    if (m_useOneLine)
        std::ranges::replace(text, '\n', ' ');
    return m_toUpper ? ToUpper::Convert(text) : text;
}
