#include "battle/netcode/loop/NetCodeCondition.h"

#include "battle/entities/fighter/Character.h"
#include "core/text/StringExts.h"
#include "data/model/fighters/CharacterCard.h"
#include "modes/duel/Controller_Multi_Duel.h"
#include "modes/duel/Scene_Multi_Duel.h"
#include "net/realtime/records.pb.h"

static std::string OwnerOfFighter(const Character* fighter)
{
    return fighter && fighter->CharacterData() ? fighter->CharacterData()->OwnerAccountID : "";
}

static Fixed64 HpShareOf(const Character* fighter)
{
    return fighter ? fighter->normalizedHp() : Fixed64();
}

bool NetCodeCondition::IsDoubleKO() const
{
    const Character* mine = netCode->m_myActiveCharacter;
    const Character* other = netCode->m_otherActiveCharacter;
    return mine && other && mine->currentHp() <= 0 && other->currentHp() <= 0;
}

bool NetCodeCondition::IsDraw() const
{
    // The share of a single hit point equals that of none.
    if (IsExistDeadCharacter())
        return IsDoubleKO();
    return HpShareOf(netCode->m_myActiveCharacter) == HpShareOf(netCode->m_otherActiveCharacter);
}

std::string NetCodeCondition::GetLoseAccountID() const
{
    if (IsDraw())
        return {};
    const Character* mine = netCode->m_myActiveCharacter;
    const Character* other = netCode->m_otherActiveCharacter;
    return OwnerOfFighter(HpShareOf(mine).CompareTo(HpShareOf(other)) < 0 ? mine : other);
}

int32_t NetCodeCondition::GetLoseTeamSide() const
{
    constexpr int32_t left = 0;
    constexpr int32_t right = 1;
    constexpr int32_t nobody = 2;
    const std::string loser = GetLoseAccountID();
    if (loser.empty())
        return nobody;
    const bool hasMineLost = StringExts::CompareToIgnoreCase(OwnerOfFighter(netCode->m_myActiveCharacter), loser) == 0;
    return hasMineLost == netCode->IsMyPosLeft ? left : right;
}

NetCodeBase::RoundEndReason NetCodeCondition::GetRoundEndReason() const
{
    return IsLastFrame() && !IsExistDeadCharacter() ? TAV::C2S::Protocol::TIME_OUT : TAV::C2S::Protocol::HP_ZERO;
}

void NetCodeCondition::MarkRoundEnd()
{
    netCode->RoundEnd = true;
    netCode->m_roundEndClock = netCode->m_realtimeSinceStartup;
    if (netCode->SceneMultiDuel)
        netCode->SceneMultiDuel->Controller()->KeepEndFrame();
}

void NetCodeCondition::SendOutcome()
{
    netCode->socket->SendRoundEnd(GetLoseAccountID(), GetLoseTeamSide(), IsDraw(), GetRoundEndReason(),
                                  netCode->m_currentFrame);
}
