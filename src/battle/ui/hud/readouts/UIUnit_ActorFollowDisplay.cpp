#include "battle/ui/hud/readouts/UIUnit_ActorFollowDisplay.h"

#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/fighter/Character.h"
#include "battle/ui/hud/PlaceOverWorld.h"
#include "core/scene/EngineExts.h"
#include "core/text/Format.h"
#include "core/text/StringExts.h"
#include "engine/scene/World.h"
#include "engine/ui/RectTransform.h"

#include <cxxabi.h>

REGISTER(UIUnit_ActorFollowDisplay);

// --- Nothing calls these yet ---

void UIUnit_ActorFollowDisplay::ActiveByFindScene(bool active)
{
    EngineExts::SafeSetActive(World::Find<UIUnit_ActorFollowDisplay>(Which::All), active);
}

void UIUnit_ActorFollowDisplay::ApplyParameter(std::string_view param)
{
    if (const auto display = World::Find<UIUnit_ActorFollowDisplay>(Which::All))
        display->SetVisibleProperty(param);
}

void UIUnit_ActorFollowDisplay::SetVisibleProperty(std::string_view text)
{
    const std::pair<std::string_view, bool*> lines[] = {
        {"hp", &m_showHp},
        {"pg", &m_showPg},
        {"cooltime", &m_showCooltime},
        {"anim", &m_showAnimation},
        {"animation", &m_showAnimation},
        {"fsm", &m_showFsm},
    };
    for (const auto& [name, isShown] : lines)
        if (StringExts::EqualsIgnoreCase(name, text))
            *isShown = !*isShown;
}

void UIUnit_ActorFollowDisplay::UpdatePos(const Character* target, RectTransform* targetRect, Vec3 offSetPos) const
{
    if (m_followTarget && target && targetRect)
        PlaceOverWorld(*targetRect->transform, target->position() + offSetPos);
}

static std::string AnimationLines(const ActorAnimationDriver& driver)
{
    std::string lines;
    for (const EnumName& each : NamesOf(AnimationState())) {
        const auto state = AnimationState(each.value);
        if (state != AnimationState::None && driver.IsPlaying(state))
            lines += core::FormatInvariant("Anim: {0} (t: {1:F3}) (s:{2:F3})", each.name,
                                           driver.GetAnimationNormalizedTime(state), driver.GetAnimationSpeed()) +
                     "\n";
    }
    return lines;
}

static std::string ClassNameOfState(const auto& state)
{
    const std::unique_ptr<char, void (*)(void*)> name(
        abi::__cxa_demangle(typeid(state).name(), nullptr, nullptr, nullptr), std::free);
    return name ? name.get() : "";
}

static std::string ShortSkillName(AnimationState state)
{
    constexpr std::pair<std::string_view, std::string_view> shortenings[] = {
        {"Skill", ""}, {"MaxMode", "Max"}, {"Ultimate", "Ult"}};
    std::string name(NameOf(state));
    for (const auto& [word, shorter] : shortenings)
        if (const size_t at = name.find(word); at != std::string::npos)
            name.replace(at, word.size(), shorter);
    return name;
}

static std::string CooltimeLines(const Battle& battle)
{
    std::string lines;
    for (const Skill* skill : battle.skillList())
        if (skill && skill->IsInitialized() && skill->RootSkill() == skill && !skill->IsEndOfCoolTime())
            lines += core::FormatInvariant("Cooltime [{0}]: {1:F4}", ShortSkillName(skill->state()),
                                           float(skill->remainCoolTime())) +
                     "\n";
    return lines;
}

void UIUnit_ActorFollowDisplay::UpdateText(const Character* target, Text* targetText) const
{
    if (!target || !targetText)
        return;
    const CharacterBattleController* battle = target->BattleController();
    std::string text;
    if (m_showName)
        text += "Name: " + target->ActorName() + "\n";
    if (m_showHp)
        text += core::FormatInvariant("HP: {0:F3} / {1:F0} ({2:F2}%)", float(target->currentHp()),
                                      float(target->MaxHp()), float(target->normalizedHp()) * 100) +
                "\n";
    if (m_showPg && battle)
        text += core::FormatInvariant("PG: {0:F4}", float(battle->CurrentRagePoint())) + "\n";
    if (m_showAnimation && target->animationDriver)
        text += AnimationLines(*target->animationDriver);
    if (m_showFsm && target->FSM && target->FSM->CurrentState)
        text += fmt::format("FSM: {}", ClassNameOfState(*target->FSM->CurrentState)) + "\n";
    if (m_showCooltime && battle)
        text += CooltimeLines(*battle);
    targetText->text = std::move(text);
}
