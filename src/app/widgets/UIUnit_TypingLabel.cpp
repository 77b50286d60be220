#include "app/widgets/UIUnit_TypingLabel.h"

#include "app/sound/SoundManager.h"
#include "core/text/StringDefine.h"
#include "engine/system/Clock.h"
#include "engine/ui/Text.h"

#include <utility>

REGISTER(UIUnit_TypingLabel);

// The number of bytes of the text's first character in UTF-8.
static size_t FirstCharacterSize(std::string_view text)
{
    size_t size = 1;
    while (size < text.size() && (text[size] & 0xC0) == 0x80)
        ++size;
    return size;
}

std::string UIUnit_TypingLabel::TypedText(std::string_view text, int32_t count)
{
    constexpr std::string_view hide = "<color=ink/0>";
    constexpr std::string_view endHiding = "</color>";
    std::string typed;
    bool isHidden = false;
    while (!text.empty()) {
        const size_t tagEnd = text[0] == COMMANDSTART ? text.find(COMMANDEND) : text.npos;
        const bool isTag = tagEnd != text.npos;
        const bool comesLater = !isTag && count-- <= 0;
        if (std::exchange(isHidden, comesLater) != comesLater)
            typed += comesLater ? hide : endHiding;
        const size_t size = isTag ? tagEnd + 1 : FirstCharacterSize(text);
        typed += text.substr(0, size);
        text.remove_prefix(size);
    }
    if (isHidden)
        typed += endHiding;
    return typed;
}

void UIUnit_TypingLabel::Show(std::string text)
{
    if (Text* label = object->Get<Text>())
        label->text = std::move(text);
}

void UIUnit_TypingLabel::OnCreated()
{
    UIBase::OnCreated();
    Show("");
}

void UIUnit_TypingLabel::StartTyping(float tick)
{
    IsEnd = false;
    m_tick = tick;
    m_deltaTime = 0;
    m_tickCount = 0;
    Show("");
}

void UIUnit_TypingLabel::Skip()
{
    IsEnd = true;
    Show(m_msg);
}

void UIUnit_TypingLabel::OnFrame()
{
    if (IsEnd || m_msg.empty())
        return;
    m_deltaTime += Clock::UnscaledDelta();
    if (m_deltaTime < m_tick)
        return;
    m_deltaTime = 0;
    std::string typed = TypedText(m_msg, ++m_tickCount);
    IsEnd = typed == m_msg;
    Show(std::move(typed));
    SoundManager::Instance()->PlaySound(StringDefine::TypingTextSoundPath);
}
