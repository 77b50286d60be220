#include "app/messages/MessageDispatcher.h"
#include "app/messages/TelegramCenter.h"
#include "core/ids/scenes.h"
#include "engine/scene/SceneObject.h"

#include <gtest/gtest.h>

namespace {
constexpr auto Refresh = TelegramMessage::UI::UIRefresh;

struct Observer : IHandleMessage {
    explicit Observer(std::function<void()> hear) : hear(std::move(hear))
    {
        TelegramCenter::Instance()->AddObserver(this, Refresh);
    }

    void HandleMessage(const Telegram&) override { hear(); }

    std::function<void()> hear;
};
} // namespace

TEST(MessageBus, BroadcastReachesThoseWhoObservedWhenItBeganAndStillExist)
{
    std::string heard;
    std::unique_ptr<Observer> removed;
    std::unique_ptr<Observer> destroyed;
    std::unique_ptr<Observer> late;
    Observer first([&] {
        heard += "first ";
        TelegramCenter::Instance()->RemoveObserver(removed.get());
        destroyed.reset();
        if (!late)
            late = std::make_unique<Observer>([&] { heard += "late "; });
    });
    TelegramCenter::Instance()->AddObserver(&first, Refresh);
    removed = std::make_unique<Observer>([&] { heard += "removed "; });
    destroyed = std::make_unique<Observer>([&] { heard += "destroyed "; });

    MessageDispatcher::DispatchMessageToCenter(0, Refresh);
    EXPECT_EQ(std::exchange(heard, ""), "first removed ");
    MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage::UI::InitUI);
    MessageDispatcher::DispatchMessageToCenter(0, Refresh);
    EXPECT_EQ(heard, "first late ");
}

TEST(MessageBus, PayloadLandsInTheFieldOfItsType)
{
    const Telegram text(1, 2, Refresh, "literal");
    EXPECT_EQ(text.dataString, "literal");
    EXPECT_FALSE(text.dataBool);
    EXPECT_EQ(Telegram(1, 2, Refresh, UINT64_MAX).dataLong, -1);

    SceneObject* object = SceneObject::Create("carried");
    EXPECT_EQ(Telegram(1, 2, Refresh, Ref<Transform>(object->transform)).data, object->transform);

    const TelegramArgs arguments = Telegram(1, 2, Refresh, TelegramArgs(SceneType::Lobby, 0.5f, object, "a")).dataArgs;
    EXPECT_EQ(arguments.Get<SceneType>(0), SceneType::Lobby);
    EXPECT_EQ(arguments.Get<int32_t>(1), std::nullopt);
    EXPECT_EQ(arguments.GetObject<SceneObject>(2), object);
    EXPECT_EQ(arguments.Get<std::string>(3), "a");
    EXPECT_EQ(arguments.Get<float>(4), std::nullopt);
    DestroyNow(object);
    EXPECT_EQ(arguments.GetObject<SceneObject>(2), nullptr);
}
