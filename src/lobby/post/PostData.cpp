#include "lobby/post/PostData.h"

#include "core/ids/goods.h"
#include "core/ids/lobby.h"
#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"
#include "data/messages/PostMessages.h"
#include "data/model/goods/Goods.h"
#include "data/tables/battle/TierTable.h"
#include "data/tables/events/AchievementGroupTable.h"
#include "data/tables/events/AchievementTable.h"
#include "data/tables/events/EventFighterMasteryTable.h"
#include "data/tables/events/EventPageTable.h"
#include "data/tables/events/SystemPostTable.h"
#include "data/tables/shop/ShopGoodsTable.h"
#include "data/tables/shop/ShopTable.h"

namespace post_texts {
const std::string Unknown = "-";

std::string OfPurchase(const PostRead& post, const SystemPostProto* system)
{
    const auto* shop = TableData::ShopTable::Find(post.postStringIndex1);
    if (!shop)
        return {};
    const auto* goods = TableData::ShopGoodsTable::Find(post.postStringIndex2);
    return system && goods ? FormatTag(system->postDesc, shop->Name(), goods->Name()) : shop->Name();
}

std::string OfSeason(const PostRead& post, const SystemPostProto* system)
{
    const auto* tier = TableData::TierTable::Find(post.postStringIndex2);
    if (!system || !tier)
        return {};
    return FormatTag(system->postDesc, post.postStringIndex1, tier->TierName(), tier->DivisionName());
}

std::string OfAttendance(const PostRead& post, const SystemPostProto& system)
{
    const auto* page = TableData::EventPageTable::GetEventAttendance(EventPageType::Attendance, post.postStringIndex1);
    return FormatTag(system.postDesc, page ? page->TabName() : Unknown);
}

std::string OfAchievement(const PostRead& post, const SystemPostProto& system)
{
    const auto* achievement = TableData::AchievementTable::Find(post.postStringIndex1);
    if (!achievement)
        return FormatTag(system.postDesc, Unknown, Unknown);
    const auto* group = TableData::AchievementGroupTable::Find(achievement->achievementGroupIndex);
    return FormatTag(system.postDesc, group ? FormatTag(group->achievementGroupName) : Unknown,
                     FormatTag(achievement->achievementName));
}

std::string OfMasteryEvent(const PostRead& post, const SystemPostProto& system)
{
    const auto* event = TableData::EventFighterMasteryTable::Find(post.postStringIndex1);
    return FormatTag(system.postDesc, event ? event->Name() : Unknown);
}

std::string Describe(const PostRead& post)
{
    using enum PostData::PostType;
    const SystemPostProto* system = TableData::SystemPostTable::FindByPostType(post.postType);
    switch (static_cast<PostData::PostType>(post.postType)) {
    case ShopPurchase: return OfPurchase(post, system);
    case AttendanceReward: return system ? OfAttendance(post, *system) : "";
    case SeasonReward: return OfSeason(post, system);
    case CouponReward: return system ? system->DescFormat() : "";
    case AchievementReward: return system ? OfAchievement(post, *system) : "";
    case EventMasteryAchievementReward: return system ? OfMasteryEvent(post, *system) : "";
    case RemainExchange: return system ? FormatTag(system->postDesc, post.postStringIndex1, post.postStringIndex2) : "";
    case CustomMsg: return post.adminMsg;
    default: return system ? system->DescFormat() : "";
    }
}
} // namespace post_texts

PostData::PostData(const PostRead& post)
    : Index(post.postNo), ExpireTime(post.expireTime != 0 ? post.expireTime : Permanent), Reward(post.Reward()),
      m_status(static_cast<PostStatus>(post.postStatusType))
{
    SetNameDescription(post);
}

void PostData::SetNameDescription(const PostRead& post)
{
    Name = Reward ? Reward->Name : std::to_string(post.postStringIndex1);
    Description = post_texts::Describe(post);
}

void PostData::SetClickPostCallback(Clicked receive, Clicked remove)
{
    m_onClickRecv = std::move(receive);
    m_onClickDelete = std::move(remove);
}

bool PostData::IsValidate() const
{
    if (!Reward || !Reward->IsValid)
        return false;
    const GoodsType type = Reward->GoodsType();
    return type != GoodsType::ControllerItem && type != GoodsType::Character && type != GoodsType::MysteryBox;
}

bool PostData::IsExpirePost() const
{
    return DateTimeExts::IsTimePassed(DateTimeExts::ToDateTime(ExpireTime));
}
