// What a fighter reads from its card. A fighter without a card gives neutral values.
#include "battle/entities/fighter/Character.h"
#include "core/ids/fighters.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/fighters/TeamDeck.h"
#include "data/model/mastery/FighterMasteryIngameData.h"
#include "data/tables/fighters/CharacterProto.h"

const CharacterProto& Character::TableRow() const
{
    static const CharacterProto none;
    return m_characterData && m_characterData->CharacterTableData ? *m_characterData->CharacterTableData : none;
}

GameData::BattleData* Character::BattleData() const
{
    return m_characterData.get();
}

BattleStats* Character::Stats() const
{
    return m_characterData ? &m_characterData->Stats : nullptr;
}

Fixed64 Character::MaxHp() const
{
    return m_characterData ? m_characterData->Stats[BattleStat::MaxHP] : Actor::MaxHp();
}

float Character::RunSpeed() const
{
    return m_characterData ? float(m_characterData->Stats[BattleStat::Move]) : 6;
}

float Character::WalkSpeed() const
{
    return m_characterData ? m_characterData->WalkSpeed() : 2;
}

std::string Character::ActorName() const
{
    return m_characterData ? m_characterData->Name() : Actor::ActorName();
}

std::string Character::IndexString() const
{
    return m_characterData ? m_characterData->CharacterCardIndexString() : "";
}

std::string Character::BGM() const
{
    return TableRow().BGM();
}

std::string Character::TeamBGM() const
{
    return TableRow().characterTeamBgm;
}

std::string Character::ThumbnailMiddle() const
{
    return m_characterData ? m_characterData->ThumbnailMiddle() : "";
}

std::string Character::ThumbnailBig() const
{
    return m_characterData ? m_characterData->ThumbnailBig() : "";
}

std::string_view Character::GetHitSoundGroupType() const
{
    return m_characterData ? std::string_view(TableRow().SoundGroupType()) : Actor::GetHitSoundGroupType();
}

int32_t Character::Index() const
{
    return m_characterData ? m_characterData->CharacterCardIndex() : -1;
}

int32_t Character::CharacterCardIndex() const
{
    return m_characterData ? m_characterData->CharacterCardIndex() : 0;
}

int32_t Character::Level() const
{
    return m_characterData ? m_characterData->Level() : 1;
}

int32_t Character::Grade() const
{
    return m_characterData ? m_characterData->Grade() : 1;
}

ids::CharacterType Character::CharacterType() const
{
    return m_characterData ? m_characterData->CharacterType : Actor::CharacterType();
}

ids::CharacterSize Character::CharacterSize() const
{
    return m_characterData ? m_characterData->CharacterSizeType() : ids::CharacterSize{};
}

bool Character::EnableReaction() const
{
    return m_characterData && m_characterData->EnableReaction();
}

bool Character::EnablePush() const
{
    return m_characterData && m_characterData->EnablePush();
}

bool Character::EnableKnockBackDead() const
{
    return m_characterData && m_characterData->EnableKnockBackDead();
}

float Character::DownKeepTime() const
{
    return TableRow().CharacterDownKeepTime();
}

float Character::GuardTime() const
{
    return static_cast<float>(TableRow().guardTime);
}

int32_t Character::GuardProbability() const
{
    return TableRow().guardProbability;
}

int32_t Character::RollProbability() const
{
    return TableRow().rollProbability;
}

int32_t Character::RollPG() const
{
    return TableRow().dodgeUsePG;
}

AccountTierGrade Character::MasteryApplyGrade() const
{
    return m_masteryIngameData ? m_masteryIngameData->ApplyTierGrade() : AccountTierGrade{};
}

bool Character::CheckAttribute(std::string_view attribute) const
{
    return m_characterData && m_characterData->CheckAttribute(attribute);
}

// --- Nothing calls these yet ---

std::string Character::Speach() const
{
    return m_characterData ? TableRow().speech() : "";
}

std::string Character::ThumbnailSmall() const
{
    return m_characterData ? TableRow().ThumbnailSmall() : "";
}

std::shared_ptr<::CharacterData::TeamDeck> Character::TeamDeck() const
{
    return m_characterData ? m_characterData->TeamDeck.lock() : nullptr;
}

bool Character::IsLeader() const
{
    const auto deck = TeamDeck();
    const auto first = deck ? deck->GetCard(0) : nullptr;
    return first && first->CharacterCardIndex() == CharacterCardIndex();
}
