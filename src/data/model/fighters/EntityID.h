#pragma once
#include "core/ids.h"
#include "core/ids/battle.h"
#include "engine/base/Fields.h"

// Identifies an entity or a side: the type in the low 32 bits, an index in the high 32 bits.
class EntityID {
public:
    constexpr EntityID() = default;

    constexpr EntityID(int32_t type, int32_t index) { Set(type, index); }

    constexpr EntityID(EntityType type, int32_t index) { Set(static_cast<int32_t>(type), index); }

    // The id of the fighter that plays this card. It is the same on every client.
    static constexpr EntityID OfFighter(std::string_view ownerAccountID, int32_t cardIndex)
    {
        const uint32_t type =
            static_cast<uint32_t>(EntityType::Character) + static_cast<uint32_t>(Hash(ownerAccountID));
        return {static_cast<int32_t>(type), cardIndex};
    }

    constexpr void Set(int32_t type, int32_t index) { m_value = int64_t{index} << 32 | static_cast<uint32_t>(type); }

    constexpr void Set(int64_t value) { m_value = value; }

    constexpr int64_t value() const { return m_value; }

    constexpr int32_t type() const { return static_cast<int32_t>(m_value); }

    constexpr int32_t index() const { return GetIndex(m_value); }

    static constexpr int32_t GetIndex(int64_t value) { return static_cast<int32_t>(value >> 32); }

    // Nothing calls this yet.
    static constexpr bool IsTypeof(int64_t value, int32_t type) { return static_cast<int32_t>(value) == type; }

private:
    int64_t m_value = 0;
    FIELDS(EntityID, m_value)
};
