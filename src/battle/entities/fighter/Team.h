#pragma once
#include "battle/entities/base/BaseEntity.h"
#include "core/math/Fixed64.h"

// One side of a battle: its fighters in deck order, which of them is on the stage, and the side's combo count.
class Team : public BaseEntity {
public:
    Team();
    ~Team() override;

    void Initialize(int32_t uid) override;

    void SetUserInfo(std::shared_ptr<DBData::User> info) { userInfo = std::move(info); }

    void SetTeamDeckData(std::shared_ptr<CharacterData::TeamDeck> deck) { TeamDeckData = std::move(deck); }

    // The members and their pets take the new group too.
    void SetGroup(int64_t groupID);

    void AddTeamCharacter(Character* cTargetChar, bool bIsActive);

    // Leaves the active index as it is.
    void RemoveCharacterList() { m_characterList.clear(); }

    std::vector<Part<Character>>& characterList() { return m_characterList; }

    const std::vector<Part<Character>>& characterList() const { return m_characterList; }

    // Is null when the active index lies outside the list.
    Character* activeCharacter() { return WithoutConst(std::as_const(*this).activeCharacter()); }

    const Character* activeCharacter() const;

    void SetNextCharacter(int32_t num) { m_nActiveCharIndex = num; }

    // These find the first matching member, or give false or null. `characterIndex` and `index` are card indexes.
    bool HasCharacter(const Character* actor) const;
    bool HasCharacter(std::string_view accountId, int32_t characterIndex) const;
    bool HasCharacter(int32_t characterIndex) const;

    Character* GetCharacterByID(int64_t nTargetID)
    {
        return WithoutConst(std::as_const(*this).GetCharacterByID(nTargetID));
    }

    const Character* GetCharacterByID(int64_t nTargetID) const;

    Character* GetCharacterByIndex(int32_t index)
    {
        return WithoutConst(std::as_const(*this).GetCharacterByIndex(index));
    }

    const Character* GetCharacterByIndex(int32_t index) const;

    Character* GetCharacter(int32_t index, std::string_view accountId)
    {
        return WithoutConst(std::as_const(*this).GetCharacter(index, accountId));
    }

    const Character* GetCharacter(int32_t index, std::string_view accountId) const;

    // Puts the active member on the stage for a round, and the others on the bench.
    void ResetActiveCharacter(BattlePosition dir, Vec3 startPosition);

    bool bIsMyTeam() const;

    // Is null before Initialize and after Release.
    ComboManager* ComboMgr() const { return m_comboManager.get(); }

    // Nothing calls these yet.

    // Makes the last remaining member active.
    void RemoveTeamCharacter(Character* find);

    // Returns the place of the first member with this entity id, or -1.
    int32_t GetCharIndexByID(int64_t nTargetID) const;

    void Release();

    // Is null when no member is a leader.
    Character* GetLeaderCharacter() { return WithoutConst(std::as_const(*this).GetLeaderCharacter()); }

    const Character* GetLeaderCharacter() const;

    // Returns all members but the active one.
    std::vector<Ref<Character>> GetTagCharacterByIndex();

    // `InCharacterIndex` is a position in the list.
    bool IsAvailableTag(int32_t InCharacterIndex, bool bForce) const;

    Fixed64 totalTeamHP() const;

    // Is true for an empty team.
    bool IsMemberAllDie() const;

    int32_t activeIndex() const { return m_nActiveCharIndex; }

    std::shared_ptr<DBData::User> userInfo;
    std::shared_ptr<CharacterData::TeamDeck> TeamDeckData;

    // The fighter that the HUD showed last. Nothing reads this yet.
    mutable Ref<const Character> prevCharacter;

private:
    std::vector<Part<Character>> m_characterList;
    int32_t m_nActiveCharIndex = 0;
    std::unique_ptr<ComboManager> m_comboManager;
};
