#include "app/widgets/UIUnit_TypingLabel.h"

#include "app/sound/SoundManager.h"
#include "engine/system/Clock.h"
#include "engine/ui/Text.h"

#include <ranges>

REGISTER(UIUnit_TypingLabel);

// The number of bytes of the text's first character in UTF-8.
static size_t FirstCharacterSize(std::string_view text)
{
    size_t size = 1;
    while (size < text.size() && (text[size] & 0xC0) == 0x80)
        ++size;
    return size;
}

// Takes its place without being seen.
static std::string Unseen(std::string text)
{
    for (const std::string_view tag : {"<color=", "</color"})
        for (size_t at; (at = text.find(tag)) != text.npos;)
            text.erase(at, text.find('>', at) - at + 1);
    return "<color=ink/0>" + text + "</color>";
}

std::string UIUnit_TypingLabel::TypedText(std::string_view text, int32_t count)
{
    std::vector<std::string_view> openTags;
    std::string_view rest = text;
    while (!rest.empty()) {
        const size_t tagEnd = rest[0] == COMMANDSTART ? rest.find(COMMANDEND) : rest.npos;
        const bool isTag = tagEnd != rest.npos;
        const bool isClosingTag = isTag && rest[1] == SLASH;
        if (count <= 0 && !isClosingTag)
            break;
        if (!isTag)
            --count;
        else if (!isClosingTag)
            openTags.push_back(rest.substr(1, std::min(rest.find('='), tagEnd) - 1));
        else if (!openTags.empty())
            openTags.pop_back();
        rest.remove_prefix(isTag ? tagEnd + 1 : FirstCharacterSize(rest));
    }

    std::string typed(text.substr(0, text.size() - rest.size()));
    if (rest.empty())
        return typed;
    for (const std::string_view name : openTags | std::views::reverse)
        typed.append("</").append(name).append(">");
    return typed + Unseen(std::string(rest));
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
    SoundManager::Instance()->PlaySound("Prefabs/SND/UI/UI_Fx_Tutorial_Guide_Text_01");
}
