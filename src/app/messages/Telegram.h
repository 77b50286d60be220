#pragma once
#include "core/ids.h"
#include "core/ids/messages.h"
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

#include <any>
#include <array>
#include <optional>
#include <string>
#include <variant>

// The families of message ids. They share one range of numbers, except SimpleCutscene and Cheat, whose common range
// starts again at 0. So a receiver looks at its own family only.
namespace TelegramMessage {
using System = ids::TelegramMessage_System;
using Actor = ids::TelegramMessage_Actor;
using Animation = ids::TelegramMessage_Animation;
using Scene = ids::TelegramMessage_Scene;
using UI = ids::TelegramMessage_UI;
using Tutorial = ids::TelegramMessage_Tutorial;
using Graph = ids::TelegramMessage_Graph;
using Buff = ids::TelegramMessage_Buff;
using SimpleCutscene = ids::TelegramMessage_SimpleCutscene;
using Cheat = ids::TelegramMessage_Cheat;
} // namespace TelegramMessage

// The id of a message of any family. It compares with enumerators and with plain numbers.
struct MessageId {
    constexpr MessageId(int32_t number = 0) : value(number) {}

    template <class Family>
        requires std::is_enum_v<Family>
    constexpr MessageId(Family member) : value(static_cast<int32_t>(member))
    {}

    // Reads the id as a member of one family: `switch (telegram.message.As<TelegramMessage::UI>())`.
    template <class Family>
    constexpr Family As() const
    {
        return static_cast<Family>(value);
    }

    friend constexpr bool operator==(MessageId, MessageId) = default;

    int32_t value;
};

// The free-form arguments of a telegram: `TelegramArgs(slot, seconds, skill)`. Numbers, enumerators, vectors, pointers
// and engine objects are held without allocating, so a step of the fight may send them.
class TelegramArgs {
public:
    static constexpr size_t Capacity = 8;

    TelegramArgs() = default;

    template <class First, class... Others>
        requires(!std::is_same_v<First, TelegramArgs> && sizeof...(Others) < Capacity)
    explicit TelegramArgs(const First& first, const Others&... others)
        : m_slots{ToSlot(first), ToSlot(others)...}, m_size(1 + sizeof...(Others))
    {}

    size_t size() const { return m_size; }

    // Returns nothing when there is no such argument, or when it is not exactly a T.
    template <class T>
    std::optional<T> Get(size_t index) const
    {
        if (index >= m_size)
            return std::nullopt;
        const T* held;
        if constexpr (std::is_same_v<T, Vec3>)
            held = std::get_if<Vec3>(&m_slots[index]);
        else
            held = std::any_cast<T>(std::get_if<std::any>(&m_slots[index]));
        return held ? std::optional<T>(*held) : std::nullopt;
    }

    // Returns null when the argument is no engine object of class T, or when it has been destroyed.
    template <class T>
    T* GetObject(size_t index) const
    {
        const auto* held = index < m_size ? std::get_if<Ref<Object>>(&m_slots[index]) : nullptr;
        return held ? dynamic_cast<T*>(held->Get()) : nullptr;
    }

private:
    using Slot = std::variant<std::monostate, Vec3, Ref<Object>, std::any>;

    template <class T>
    static Slot ToSlot(const T& value)
    {
        if constexpr (std::is_same_v<T, Vec3>)
            return Slot(std::in_place_type<Vec3>, value);
        else if constexpr (std::is_convertible_v<const T&, Object*>)
            return Slot(std::in_place_type<Ref<Object>>, static_cast<Object*>(value));
        else if constexpr (std::is_convertible_v<const T&, std::string_view>)
            return Slot(std::in_place_type<std::any>, std::string(value));
        else
            return Slot(std::in_place_type<std::any>, value);
    }

    std::array<Slot, Capacity> m_slots;
    size_t m_size = 0;
};

// A message between objects that don't know each other. What the payload fields mean depends on the message.
struct Telegram {
    Telegram() = default;

    Telegram(int64_t sender, int64_t receiver, MessageId message) : sender(sender), reciever(receiver), message(message)
    {}

    // Fills the one field that has the payload's type.
    template <class Payload>
    Telegram(int64_t sender, int64_t receiver, MessageId message, Payload&& payload)
        : Telegram(sender, receiver, message)
    {
        Carry(std::forward<Payload>(payload));
    }

    // Entity ids. They are 0 for a sender or receiver that is no battle entity.
    int64_t sender = 0;
    int64_t reciever = 0;

    MessageId message;

    Ref<Component> data;
    int32_t dataInt = 0;
    int32_t dataInt2 = 0;
    TelegramArgs dataArgs;
    float dataFloat = 0;
    float dataFloat2 = 0;
    std::string dataString;
    std::string dataString2;
    Vec3 dataVector;
    int64_t dataLong = 0;
    int64_t dataLong2 = 0;
    bool dataBool = false;
    bool dataBool2 = false;

private:
    void Carry(TelegramArgs arguments) { dataArgs = std::move(arguments); }

    void Carry(Component* component) { data = component; }

    void Carry(std::nullptr_t) {}

    void Carry(int32_t number) { dataInt = number; }

    void Carry(float number) { dataFloat = number; }

    void Carry(Vec3 vector) { dataVector = vector; }

    void Carry(std::string_view text) { dataString = text; }

    void Carry(int64_t number) { dataLong = number; }

    void Carry(uint64_t number) { dataLong = static_cast<int64_t>(number); }

    // A template, so that no pointer or string literal is taken for a flag.
    void Carry(std::same_as<bool> auto flag) { dataBool = flag; }
};
