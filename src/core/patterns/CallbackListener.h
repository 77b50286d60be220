#pragma once
#include "engine/base/Event.h"

#include <array>
#include <bit>

// A list of member functions to call when a value changes. A screen subscribes like this:
//
//     RegistListener({this, &UIView_Shop::OnChangedDia});
//
// A listener that is an engine object is dropped when it is destroyed. Any other listener must call RemoveListener
// before it is destroyed.
template <class... Values>
class CallbackListener {
public:
    // An object and one of its member functions. Unlike a std::function, a Callback can be compared.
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

        // Tells whether the listener was an engine object that has been destroyed.
        bool IsGone() const { return m_owner.WasSet() && !m_owner; }

        bool operator==(const Callback& other) const
        {
            return m_listener == other.m_listener && m_method == other.m_method && m_call == other.m_call && !IsGone();
        }

    private:
        // Holds the bytes of a pointer to a member function.
        using Method = std::array<uintptr_t, 2>;

        template <class T, class Base>
        static void Call(const Callback& self, Values... values)
        {
            (static_cast<T*>(self.m_listener)->*std::bit_cast<void (Base::*)(Values...)>(self.m_method))(values...);
        }

        void* m_listener;
        Method m_method;
        void (*m_call)(const Callback& self, Values... values);

        // Refers to the listener if that is an engine object, and is unset otherwise.
        Ref<Object> m_owner;
    };

    // Adds the callback. A callback that is added twice is still called only once.
    void RegistListener(const Callback& callback)
    {
        for (Entry& each : m_listener)
            if (each.callback == callback)
                return void(each.isRemoved = false);
        m_listener.push_back({callback});
    }

    // Removes the callback, if it is in the list. This is safe to call from inside a callback.
    void RemoveListener(const Callback& callback)
    {
        for (Entry& each : m_listener)
            if (each.callback == callback)
                each.isRemoved = true;
        Tidy();
    }

    // Removes all callbacks.
    void Release()
    {
        for (Entry& each : m_listener)
            each.isRemoved = true;
        Tidy();
    }

    // Calls the callbacks in the order of registration, including any that are added during the call. An exception from
    // a callback is logged, and the remaining callbacks still run.
    void Invoke(Values... values)
    {
        ++m_invoking;
        for (size_t i = 0; i < m_listener.size(); ++i) {
            // The entry is copied, because a callback may make the list reallocate.
            const Entry each = m_listener[i];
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

    // Erases removed and destroyed listeners. Does nothing during Invoke, which walks the list by index.
    void Tidy()
    {
        const auto isOver = [](const Entry& each) { return each.isRemoved || each.callback.IsGone(); };
        if (m_invoking == 0)
            std::erase_if(m_listener, isOver);
    }

    std::vector<Entry> m_listener;

    // The number of Invoke calls in progress. They can nest.
    int32_t m_invoking = 0;
};
