// The rules of the mailbox. Other rules send gifts, rewards and purchases through it.
#include "servers/web/rules/PostRules.h"

#include "core/ids/goods.h"
#include "core/ids/lobby.h"
#include "data/tables/account/LobbyFighterBGProto.h"
#include "data/tables/account/LobbyFighterProto.h"
#include "data/tables/shop/ShopGoodsProto.h"
#include "servers/web/Calendar.h"
#include "servers/web/Pages.h"
#include "servers/web/Settings.h"
#include "servers/web/Trade.h"

#include <sstream>

namespace servers {
namespace mailbox {
using namespace TAV::Table::Protocol;

constexpr const char* Feature = "mailbox";
constexpr int32_t PostHasExpired = 20079;
constexpr int32_t Received = static_cast<int32_t>(PostData_PostStatus::READ);

// The latest post comes first.
struct Mailbox {
    bool isOpened = false;
    std::vector<PostRead> posts;

    // What nobody has collected in time, and gifts that the tables have lost. It comes back if the clock was ahead when
    // it expired, or with its row.
    std::vector<PostRead> expired;
    FIELDS(Mailbox, isOpened, posts, expired)
};

// Money and items come again, so they wait for a month. A title or a lobby fighter may be had only once.
int64_t UsualExpiry(const Call& call, const PostRead& post)
{
    const auto type = static_cast<GoodsType>(post.contentsType);
    return type == GoodsType::Currency || type == GoodsType::Item ? call.now + 30 * Day : NeverExpires;
}

void Add(Call& call, Mailbox& box, PostRead post)
{
    post.postNo = call.account.NewSerial();
    post.createTime = call.now;
    if (post.expireTime == 0)
        post.expireTime = UsualExpiry(call, post);
    box.posts.insert(box.posts.begin(), std::move(post));
}

// Gives the goods of a post that the player couldn't collect.
void GiveAtOnce(Call& call, const PostRead& post)
{
    // A goal may have no reward, and everybody has all fighters.
    const auto type = static_cast<GoodsType>(post.contentsType);
    if (type != GoodsType::None && type != GoodsType::Character)
        Give(call, type, post.contentsIndex, post.contentsCount);
}

// The gift is stored with the tag of its text, and so follows the player when he changes the language.
PostRead Gift(GoodsType type, int32_t index, int32_t count, std::string tag, int64_t expireTime = 0)
{
    return {.postType = static_cast<int32_t>(PostData_PostType::CustomMsg),
            .contentsType = static_cast<int32_t>(type),
            .contentsIndex = index,
            .contentsCount = count,
            .expireTime = expireTime,
            .adminMsg = std::move(tag)};
}

// Sends the first row of the table that not everybody has.
template <class Row>
void AddGift(Call& call, Mailbox& box, GoodsType type, const std::string& table, std::string tag)
{
    if (const Row* row = call.tables.Find<Row>(table, [](const Row& each) { return each.isDefault != 1; }))
        Add(call, box, Gift(type, row->index(), 1, std::move(tag)));
}

// Goods that have left the game since they were bought turn into what they were worth, because nobody can collect them.
// Call it for what is shown or given: the mailbox keeps the goods, since the tables may get them back.
void RefundLostGoods(const Call& call, PostRead& post)
{
    const bool isRefundable = post.postStatusType != Received && post.postStringIndex4 > 0;
    if (!isRefundable || HasGoods(call, static_cast<GoodsType>(post.contentsType), post.contentsIndex))
        return;
    post.contentsType = static_cast<int32_t>(GoodsType::Currency);
    post.contentsIndex = post.postStringIndex3;
    post.contentsCount = post.postStringIndex4;
}

// Whether the post holds a gift that has left the game. The player could neither collect nor delete it.
bool IsLostGift(const Call& call, const PostRead& post)
{
    return post.postStatusType != Received && post.postStringIndex4 == 0 &&
           !HasGoods(call, static_cast<GoodsType>(post.contentsType), post.contentsIndex);
}

// Returns the posts that the player can still collect or delete. A new mailbox holds the welcome gifts.
Mailbox Open(Call& call)
{
    Mailbox box = call.account.Load<Mailbox>(Feature);
    if (!std::exchange(box.isOpened, true)) {
        const auto fm = static_cast<int32_t>(CurrencyType::FM);
        const auto dia = static_cast<int32_t>(CurrencyType::DIA);
        AddGift<LobbyFighterBGProto>(call, box, GoodsType::LobbyFighterBG, "LobbyFighterBGTable",
                                     "Server.Gift.Background");
        AddGift<LobbyFighterProto>(call, box, GoodsType::LobbyFighter, "LobbyFighterTable", "Server.Gift.Companion");
        Add(call, box, Gift(GoodsType::Currency, fm, 5000, "Server.Gift.Money"));
        Add(call, box, Gift(GoodsType::Currency, dia, 50, "Server.Gift.Diamonds", NeverExpires));
    }
    std::vector<PostRead> all = std::exchange(box.posts, {});
    std::ranges::move(std::exchange(box.expired, {}), std::back_inserter(all));
    std::ranges::sort(all, std::ranges::greater(), &PostRead::postNo);
    for (PostRead& post : all) {
        // Old mailboxes may hold goods that the player can't collect.
        if (post.postStatusType != Received && !CanBeMailed(static_cast<GoodsType>(post.contentsType)))
            GiveAtOnce(call, post);
        else if (post.expireTime > call.now && !IsLostGift(call, post))
            box.posts.push_back(std::move(post));
        else if (post.postStatusType != Received)
            box.expired.push_back(std::move(post));
    }
    return box;
}

PostCount CountOf(const Mailbox& box)
{
    const auto total = static_cast<int32_t>(box.posts.size());
    const auto unread =
        total - static_cast<int32_t>(std::ranges::count(box.posts, Received, &PostRead::postStatusType));
    return {.unreadCount = unread, .totalCount = total, .existsNew = unread > 0};
}

// Calls `change` with each post that the request names, and keeps the result.
template <class Change>
PostReceiveResponse ChangePosts(Call& call, const PostReceiveRequest& request, Change change)
{
    Mailbox box = Open(call);
    std::istringstream numbers(request.postNoInfo);
    for (std::string number; std::getline(numbers, number, ',');) {
        const auto post =
            std::ranges::find(box.posts, number, [](const PostRead& each) { return std::to_string(each.postNo); });
        if (post == box.posts.end())
            throw Refusal{PostHasExpired};
        change(box, post);
    }
    call.account.Store(Feature, box);
    return {.accountMoney = call.account.money, .postCount = CountOf(box)};
}

PostReadResponse Read(Call& call, const PostReadRequest& request)
{
    const Mailbox box = Open(call);
    call.account.Store(Feature, box);
    std::vector<PostRead> page =
        PageOf(box.posts, request.pageNo, PositiveSetting(call.tables, ConfigType::MaxPostOnPage, 10));
    for (PostRead& post : page) {
        RefundLostGoods(call, post);
        if (post.adminMsg.starts_with("Server."))
            post.adminMsg = ServerText(call, post.adminMsg);
    }
    return {.serverTime = call.now, .postList = std::move(page), .postCount = CountOf(box)};
}

// Diamonds that were bought for real money count as paid ones. Their mail names them like any others, because the
// client shows no other kind.
int32_t IndexToGive(Call& call, const PostRead& post)
{
    const bool isDia = post.contentsType == static_cast<int32_t>(GoodsType::Currency) &&
                       post.contentsIndex == static_cast<int32_t>(CurrencyType::DIA);
    if (!isDia || post.postType != static_cast<int32_t>(PostData_PostType::ShopPurchase))
        return post.contentsIndex;
    const ShopGoodsProto* goods = call.tables.Find<ShopGoodsProto>(
        "ShopGoodsTable", [&](const ShopGoodsProto& row) { return row.index() == post.postStringIndex2; });

    // Of goods that have left the store nobody knows the price, so the player gets the better kind.
    const bool isPaid = !goods || goods->IsInAppGoods();
    return isPaid ? static_cast<int32_t>(CurrencyType::DIA_notFree) : post.contentsIndex;
}

PostReceiveResponse Receive(Call& call, const PostReceiveRequest& request)
{
    const auto boxesBefore = std::ssize(call.account.controllerBoxes);
    PostReceiveResponse reply = ChangePosts(call, request, [&](Mailbox&, auto post) {
        RefundLostGoods(call, *post);
        if (std::exchange(post->postStatusType, Received) == Received)
            throw Refusal{Refusal::BadRequest, "This mail has been collected already."};
        post->getPostTime = call.now;
        Give(call, static_cast<GoodsType>(post->contentsType), IndexToGive(call, *post), post->contentsCount);
    });
    ReportGoods(call, reply);

    // The client adds these to what it has.
    reply.controllerBoxList = {call.account.controllerBoxes.begin() + boxesBefore, call.account.controllerBoxes.end()};
    return reply;
}

PostReceiveResponse Delete(Call& call, const PostReceiveRequest& request)
{
    return ChangePosts(call, request, [](Mailbox& box, auto post) { box.posts.erase(post); });
}

const bool s_registered = AddWebRules({
    {"post/postRead", Read},
    {"post/postReceive", Receive},
    {"post/postDelete", Delete},
});
} // namespace mailbox

bool HasNewPost(Call& call)
{
    const mailbox::Mailbox box = mailbox::Open(call);
    call.account.Store(mailbox::Feature, box);
    return mailbox::CountOf(box).existsNew;
}

bool CanBeMailed(GoodsType type)
{
    return type != GoodsType::None && type != GoodsType::ControllerItem && type != GoodsType::Character &&
           type != GoodsType::MysteryBox;
}

void SendPost(Call& call, PostRead post)
{
    if (!CanBeMailed(static_cast<GoodsType>(post.contentsType)))
        return mailbox::GiveAtOnce(call, post);
    mailbox::Mailbox box = mailbox::Open(call);
    mailbox::Add(call, box, std::move(post));
    call.account.Store(mailbox::Feature, box);
}

std::vector<api::RewardContents> SendRewards(Call& call, int32_t rewardGroup, PostRead post)
{
    const std::vector<api::RewardContents> rewards = DrawGroup(call, rewardGroup);
    for (const api::RewardContents& reward : rewards) {
        post.contentsType = reward.GoodsType;
        post.contentsIndex = reward.ContentsIndex;
        post.contentsCount = reward.ContentsCount;
        SendPost(call, post);
    }
    return rewards;
}
} // namespace servers
