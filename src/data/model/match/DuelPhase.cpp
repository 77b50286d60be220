#include "data/model/match/DuelPhase.h"

#include "core/patterns/Phases.h"
#include "data/model/match/Multi_DuelModeModel.h"

namespace duel_phases {
using Phase = DuelPhase;
using Event = DuelEvent;
using Phases = PhaseSet<Phase>;

static constexpr Phases Undecided = {
    Phase::Loading,   Phase::Loaded,   Phase::Waiting,  Phase::Intro,
    Phase::LastIntro, Phase::Fighting, Phase::RoundEnd, Phase::GivingUp,
};

static constexpr PhaseStep<Phase, Event> Steps[] = {
    {Event::LoadingDone, {Phase::Loading}, Phase::Loaded},
    {Event::BattleStart, {Phase::Loaded}, Phase::Waiting},

    // A duel without a presentation begins with its first round.
    {Event::RoundStart, {Phase::Loaded, Phase::Waiting}, Phase::Intro},
    {Event::IntroEnd, {Phase::Intro}, Phase::Fighting},
    {Event::IntroEnd, {Phase::LastIntro}, Phase::GivingUp},
    {Event::RoundOver, {Phase::Fighting}, Phase::RoundEnd},
    {Event::FightersReady, {Phase::RoundEnd}, Phase::Waiting},

    // The opponent may also leave between two rounds.
    {Event::BattleDecided,
     {Phase::Loaded, Phase::Waiting, Phase::Intro, Phase::Fighting, Phase::RoundEnd},
     Phase::Decided},

    // A decided battle can't be lost any more.
    {Event::GiveUp, {Phase::Intro}, Phase::LastIntro},
    {Event::GiveUp, {Phase::Waiting, Phase::Fighting, Phase::RoundEnd}, Phase::GivingUp},
    {Event::LossConfirmed, {Phase::GivingUp}, Phase::Forfeited},

    {Event::Dismissal, Undecided, Phase::Dismissed},
    {Event::Dismissal, {Phase::Decided}, Phase::Dismissed},

    {Event::ResultShown, {Phase::Decided}, Phase::Result},
    {Event::ResultShown, {Phase::Forfeited}, Phase::ForfeitResult},
};
} // namespace duel_phases

bool Multi_DuelModeModel::Advance(DuelEvent event)
{
    const std::optional<DuelPhase> next =
        event == DuelEvent::SceneLeft ? DuelPhase::Left : NextPhase(duel_phases::Steps, m_phase, event);
    m_phase = next.value_or(m_phase);
    return next.has_value();
}

bool Multi_DuelModeModel::m_gameEnd() const
{
    using Phase = DuelPhase;
    return PhaseSet{Phase::LastIntro, Phase::GivingUp, Phase::Result, Phase::Forfeited, Phase::ForfeitResult}.Contains(
        m_phase);
}

bool Multi_DuelModeModel::IsGameEnd() const
{
    using Phase = DuelPhase;
    return PhaseSet{Phase::Decided, Phase::Result, Phase::Forfeited, Phase::ForfeitResult}.Contains(m_phase);
}

bool Multi_DuelModeModel::m_gameEndByDisconnected() const
{
    return m_phase == DuelPhase::Forfeited || m_phase == DuelPhase::ForfeitResult;
}

bool Multi_DuelModeModel::RoundEnd() const
{
    return PhaseSet{DuelPhase::RoundEnd, DuelPhase::Decided, DuelPhase::Forfeited}.Contains(m_phase);
}

bool Multi_DuelModeModel::NeedsGameServer() const
{
    return duel_phases::Undecided.Contains(m_phase);
}
