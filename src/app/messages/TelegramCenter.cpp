#include "app/messages/TelegramCenter.h"

#include "engine/base/Reset.h"

#include <algorithm>
#include <memory_resource>

static std::unique_ptr<TelegramCenter> s_telegramCenter;
static const bool s_resetsTelegramCenter = OnReset([] { s_telegramCenter.reset(); }, /*forTestsOnly=*/true);

static auto RefersTo(const IHandleMessage* observer)
{
    return [observer](const std::weak_ptr<IHandleMessage>& each) { return each.lock().get() == observer; };
}

TelegramCenter* TelegramCenter::Instance()
{
    if (!s_telegramCenter)
        s_telegramCenter = std::make_unique<TelegramCenter>();
    return s_telegramCenter.get();
}

bool TelegramCenter::IsInstantiated()
{
    return s_telegramCenter != nullptr;
}

void TelegramCenter::AddObserver(IHandleMessage* observer, MessageId message)
{
    if (!observer)
        return;
    if (!observer->m_self)
        observer->m_self.reset(observer, [](IHandleMessage*) {});
    Observers& observers = m_observers[message.value];
    if (std::ranges::none_of(observers, RefersTo(observer)))
        observers.push_back(observer->m_self);
}

void TelegramCenter::RemoveObserver(const IHandleMessage* observer, MessageId message)
{
    if (const auto found = m_observers.find(message.value); found != m_observers.end())
        std::erase_if(found->second, RefersTo(observer));
}

void TelegramCenter::RemoveObserver(const IHandleMessage* observer)
{
    for (auto& [message, observers] : m_observers)
        std::erase_if(observers, RefersTo(observer));
}

void TelegramCenter::HandleMessage(const Telegram& telegram)
{
    const auto found = m_observers.find(telegram.message.value);
    if (found == m_observers.end())
        return;
    std::erase_if(found->second, [](const std::weak_ptr<IHandleMessage>& each) { return each.expired(); });

    // Observers may register and unregister meanwhile, so a copy is walked. The usual few fit on the stack.
    std::array<std::byte, 16 * sizeof(Observers::value_type)> stack;
    std::pmr::monotonic_buffer_resource memory(stack.data(), stack.size());
    const std::pmr::vector<Observers::value_type> observers(found->second.begin(), found->second.end(), &memory);
    for (const std::weak_ptr<IHandleMessage>& each : observers)
        if (IHandleMessage* observer = each.lock().get())
            observer->HandleMessage(telegram);
}
