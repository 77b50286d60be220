#pragma once
#include "engine/Event.h"

#include <array>
#include <bit>

// Tells screens of a changed value. They listen with a member function: RegistListener({this,
// &UIView_Shop::OnChangedDia}). Each is called once however often it registers, and no more when its object is gone.
template <class... Values>
class CallbackListener {
public:
    class Callback {
    public:
        template <class T, class Base>
        Callback(T* listener, void (Base::*method)(Values...))
            : m_listener(listener), m_method(std::bit_cast<Method>(method)), m_call(Call<T, Base>)
        {
            if constexpr (std::is_base_of_v<Object, T>)
                m_owner = listener;
        }

        void operator()(Values... values) const { m_call(*this, values...); }

        bool IsGone() const { return m_owner.WasSet() && !m_owner; }

        bool operator==(const Callback& other) const
        {
            return m_listener == other.m_listener && m_method == other.m_method && m_call == other.m_call && !IsGone();
        }

    private:
        using Method = std::array<uintptr_t, 2>; // as large as a pointer to a member function

        template <class T, class Base>
        static void Call(const Callback& self, Values... values)
        {
            (static_cast<T*>(self.m_listener)->*std::bit_cast<void (Base::*)(Values...)>(self.m_method))(values...);
        }

        void* m_listener;
        Method m_method;
        void (*m_call)(const Callback& self, Values... values);
        Ref<Object> m_owner; // the listener, where it is an object of the engine
    };

    void RegistListener(const Callback& callback)
    {
        for (Entry& each : m_listener)
            if (each.callback == callback)
                return void(each.isRemoved = false);
        m_listener.push_back({callback});
    }

    void RemoveListener(const Callback& callback)
    {
        for (Entry& each : m_listener)
            if (each.callback == callback)
                each.isRemoved = true;
        Tidy();
    }

    void Release()
    {
        for (Entry& each : m_listener)
            each.isRemoved = true;
        Tidy();
    }

    // In the order of registration, those included that a callback adds.
    void Invoke(Values... values)
    {
        ++m_invoking;
        for (size_t i = 0; i < m_listener.size(); ++i) {
            const Entry each = m_listener[i]; // the list may move while it is called
            if (each.isRemoved || each.callback.IsGone())
                continue;
            try {
                each.callback(values...);
            } catch (...) {
                LogException("a listener");
            }
        }
        --m_invoking;
        Tidy();
    }

private:
    struct Entry {
        Callback callback;
        bool isRemoved = false;
    };

    void Tidy() // not under the feet of Invoke, which goes by position
    {
        const auto isOver = [](const Entry& each) { return each.isRemoved || each.callback.IsGone(); };
        if (m_invoking == 0)
            std::erase_if(m_listener, isOver);
    }

    std::vector<Entry> m_listener;
    int32_t m_invoking = 0;
};
