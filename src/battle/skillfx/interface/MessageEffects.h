#pragma once
#include "battle/skillfx/SkillEffectBase.h"
#include "core/ids/messages.h"

// Chooses one of its texts at random. Nothing displays it.
class SkillEffectMessage : public SkillEffectBase, public IMementoExeclude {
public:
    bool IsOneShot() const override { return true; }

    void StartEffect() override;

    // Is empty before the first start. Nothing calls this yet.
    std::string_view ChosenMessage() const;

    std::vector<std::string> m_messageList; // texts, not tags

    FIELDS_OF(SkillEffectMessage, SkillEffectBase, m_messageList)

private:
    int32_t m_chosen = -1;
};

// Sends a message of the Graph family, also in frames that are simulated again.
class SkillEffectSendTelegramMessage : public SkillEffectBase, public IMementoExeclude {
public:
    bool IsOneShot() const override { return true; }

    void OnTemplateRead() override;
    void StartEffect() override;

    // Sends to the current scene instead of to the observers.
    bool m_toScene = false;

    TelegramMessage_Graph m_message = TelegramMessage_Graph::SpawnMonster;

    // The name of a message, which wins over `m_message`.
    std::string m_messageString;

    FIELDS_OF(SkillEffectSendTelegramMessage, SkillEffectBase, m_toScene, m_message, m_messageString)
};
