#include "app/messages/MessageDispatcher.h"
#include "battle/entities/base/BaseEntity.h"
#include "core/ids/battle.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"

#include <gtest/gtest.h>

namespace {
struct ListeningEntity : BaseEntity {
    bool HandleMessage(const Telegram& telegram) override
    {
        heard.push_back(telegram.dataInt);
        return true;
    }

    std::vector<int32_t> heard;
};

ListeningEntity* MakeEntity(int32_t index, int32_t side = 0, float x = 0)
{
    ListeningEntity* entity = SceneObject::Create("Entity")->Add<ListeningEntity>();
    entity->m_guid = {EntityType::Camera, index};
    entity->m_group = {EntityType::Group, side};
    entity->transform->SetPosition({x, 0, 0});
    entity->object->Add<SphereCollider>();
    return entity;
}
} // namespace

TEST(Entities, MessagesReachTheEarliestLivingEntityWithTheId)
{
    ListeningEntity* first = MakeEntity(1);
    ListeningEntity* twin = MakeEntity(1);
    ListeningEntity* other = MakeEntity(2);
    const int64_t id = first->entityID();

    first->object->SetActive(false);
    MessageDispatcher::DispatchMessage(0, id, TelegramMessage::Actor::Damaged, 5);
    EXPECT_EQ(first->heard, std::vector{5});

    DestroyNow(first);
    MessageDispatcher::DispatchMessage(0, id, TelegramMessage::Actor::Damaged, 6);
    MessageDispatcher::DispatchMessage(0, 12345, TelegramMessage::Actor::Damaged, 7);
    EXPECT_EQ(twin->heard, std::vector{6});
    EXPECT_TRUE(other->heard.empty());
}

TEST(Entities, NeighboursAreNearAndOfTheSameSide)
{
    BaseEntity* self = MakeEntity(1, 1);
    BaseEntity* ally = MakeEntity(2, 1, 2);
    MakeEntity(3, 2, 1);
    MakeEntity(4, 1, 9);
    const auto& neighbours = self->GetNeighborEntitiesInGroup(3);
    ASSERT_EQ(neighbours.size(), 1u);
    EXPECT_EQ(neighbours[0].Get(), ally);
}

TEST(Entities, MissingOnesDontMoveTheCentre)
{
    const Ref<BaseEntity> entities[] = {nullptr, MakeEntity(1, 0, 2), MakeEntity(2, 0, 6)};
    EXPECT_EQ(BaseEntity::GetCenterPosition(entities).x, 4);
    EXPECT_EQ(BaseEntity::GetCenterPosition(std::span(entities, 1)).x, 0);
}
