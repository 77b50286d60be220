#pragma once
// The steps of the tutorial in which the coach speaks. The player's input is held until they are read.
#include "core/ids.h"
#include "core/ids/fighters.h"
#include "modes/tutorial/ITutorialStep.h"

#include <string>
#include <vector>

class UIBase;
class UIView_Controller;

// The side of the screen on which the coach's portrait stands.
enum class Speaker { Left, Right };

// Types its lines one after the other. A touch completes the line that is being typed, or else goes on to the next.
class DialogueStep : public ITutorialStep {
public:
    DialogueStep(Speaker speaker, std::vector<std::string> lines) : m_speaker(speaker), m_arg(std::move(lines)) {}

    void Do() override;
    void OnTouch() override;
    void Done() override;

protected:
    // The controls that stand out while the lines are shown. Entries may be null.
    virtual std::vector<UIBase*> Controls(const UIView_Controller&) const { return {}; }

private:
    Speaker m_speaker;
    std::vector<std::string> m_arg;
    size_t m_argIndex = 0;
};

// Says one line.
class TextStep : public DialogueStep {
public:
    TextStep(Speaker speaker, std::string line) : DialogueStep(speaker, {std::move(line)}) {}
};

// Says one line about the stick, which is opaque meanwhile and half transparent afterwards.
class JoystickHighlightStep : public TextStep {
public:
    using TextStep::TextStep;

    void Do() override;
    void Done() override;

private:
    std::vector<UIBase*> Controls(const UIView_Controller& pad) const override;
};

// Explains the buttons of one kind of attack, or the guard button.
class SkillHighlightStep : public DialogueStep {
public:
    // None stands for the combo button, and ActiveSkill_1 for all three active skills.
    SkillHighlightStep(SkillSlotType targetSkill, Speaker speaker, std::vector<std::string> lines)
        : DialogueStep(speaker, std::move(lines)), m_targetSkill(targetSkill)
    {}

    SkillHighlightStep(bool isGuard, Speaker speaker, std::vector<std::string> lines)
        : DialogueStep(speaker, std::move(lines)), m_targetIsGuard(isGuard)
    {}

private:
    std::vector<UIBase*> Controls(const UIView_Controller& pad) const override;

    SkillSlotType m_targetSkill = SkillSlotType::None;
    bool m_targetIsGuard = false;
};

// Explains the roll button.
class EmergencyRollStep : public DialogueStep {
public:
    using DialogueStep::DialogueStep;

private:
    std::vector<UIBase*> Controls(const UIView_Controller& pad) const override;
};

// Explains the escape button.
class EscapeStep : public DialogueStep {
public:
    using DialogueStep::DialogueStep;

private:
    std::vector<UIBase*> Controls(const UIView_Controller& pad) const override;
};

// Explains the max mode button.
class MaxModeStep : public DialogueStep {
public:
    using DialogueStep::DialogueStep;

private:
    std::vector<UIBase*> Controls(const UIView_Controller& pad) const override;
};

// Ends the tutorial with the choice between the lobby and a free practice.
class FreeBattleWaitStep : public ITutorialStep {
public:
    explicit FreeBattleWaitStep(std::string msg) : m_msg(std::move(msg)) {}

    void Do() override;
    void OnTouch() override;
    void Done() override;

    void OnClickGoToLobby();
    void OnClickFreeBattle();

private:
    std::string m_msg;
};

// Says that a lesson has failed, and sends the player back to an explanation, whose end releases the input. It stands
// outside of the list of steps.
class FailStep : public ITutorialStep {
public:
    explicit FailStep(std::string msg) : m_msg(std::move(msg)) {}

    void SetFailRetStep(int32_t index) { m_failRetStep = index; }

    void Do() override;
    void OnTouch() override;

    void Done() override {}

private:
    std::string m_msg;
    int32_t m_failRetStep = 0;
};
