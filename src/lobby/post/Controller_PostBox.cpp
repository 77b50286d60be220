#include "lobby/post/Controller_PostBox.h"

#include "app/popups/Notice.h"
#include "app/popups/RewardPopupController.h"
#include "app/scenes/SceneManager.h"
#include "app/ui/PopupBase.h"
#include "core/ids/lobby.h"
#include "core/ids/scenes.h"
#include "data/model/goods/Goods.h"
#include "data/tables/system/ConfigTable.h"
#include "lobby/frame/NewMarkManager.h"
#include "lobby/post/PostBoxController.h"
#include "lobby/post/UIView_PostBox.h"
#include "net/NetworkManager.h"
#include "net/web/calls/PostCalls.h"

#include <fmt/format.h>

static bool IsPostAmong(const PostData& post, const std::vector<int64_t>& numbers)
{
    return std::ranges::find(numbers, post.Index) != numbers.end();
}

static void MergePostReward(std::vector<GameData::Goods>& rewards, const GameData::Goods& added)
{
    const auto same = std::ranges::find_if(rewards, [&](const GameData::Goods& each) {
        return each.GoodsType() == added.GoodsType() && each.Index == added.Index && each.No == added.No;
    });
    if (same == rewards.end())
        rewards.push_back(added);
    else
        same->Count += added.Count;
}

bool Controller_PostBox::Enter(const SceneParam* argument)
{
    if (const auto* first = dynamic_cast<const Scene_PostBox::PostBoxParam*>(argument))
        AddPost(PostBoxController::STARTPAGE_NO, first->Posts);
    return true;
}

void Controller_PostBox::OpenUI()
{
    // The argument goes stale with the first post that is received: a player who comes back gets a fresh page.
    SceneManager::ChangeParam(SceneType::PostBox, nullptr);

    m_view = OpenView<UIView_PostBox>();
    if (!m_view)
        return;
    m_view->m_onClickPrevPage.Add(this, [this] { TurnTo(m_currentPage - 1); });
    m_view->m_onClickNextPage.Add(this, [this] { TurnTo(m_currentPage + 1); });
    m_view->m_onClickRecvAll.Add(this, [this] { OnClickRecvAll(); });
    m_view->m_onClickDeleteAll.Add(this, [this] { OnClickDeleteAll(); });
    if (m_cachedPage.empty()) {
        m_view->Clear();
        ReadPage(m_currentPage);
    } else {
        ShowPage(m_currentPage);
    }
    m_view->ResetScroll();
}

// --- Pages ---

void Controller_PostBox::SetTotal(int32_t totalCount)
{
    constexpr int32_t DefaultPageSize = 10;
    const int32_t configured = TableData::ConfigTable::MaxPostOnPage();
    const int32_t pageSize = configured < 1 ? DefaultPageSize : configured;
    m_totalPostCount = std::max(totalCount, 0);
    m_maxPage = m_totalPostCount / pageSize + (m_totalPostCount % pageSize != 0);
}

void Controller_PostBox::AddPost(int32_t page, const PostReadResponse& reply)
{
    // A server may leave the count out.
    SetTotal(std::max(reply.postCount.totalCount, static_cast<int32_t>(reply.postList.size())));
    PostList& posts = m_cachedPage[page];
    posts.clear();
    for (const PostRead& read : reply.postList) {
        if (std::ranges::find(posts, read.postNo, &PostData::Index) != posts.end())
            continue;
        posts.push_back(std::make_shared<PostData>(read));
        posts.back()->SetClickPostCallback({this, [this](const PostData& post) { OnClickRecvPost(post); }},
                                           {this, [this](const PostData& post) { Delete({post.Index}); }});
    }
}

void Controller_PostBox::TurnTo(int32_t page)
{
    if (page < 1 || page > m_maxPage || m_call.IsPending())
        return;
    if (m_cachedPage.contains(page))
        ShowPage(page);
    else
        ReadPage(page);
}

void Controller_PostBox::ReadPage(int32_t page)
{
    const auto show = [this, page](const PostReadResponse& reply) {
        AddPost(page, reply);

        // Posts may have expired since the pages were counted.
        if (page > m_maxPage && m_maxPage > 0)
            return RefreshPostPage({}, m_totalPostCount);
        ShowPage(page);
    };
    m_call = PostBoxController::SendPostRead({this, show}, page);
}

void Controller_PostBox::ShowPage(int32_t page)
{
    const bool hasTurned = std::exchange(m_currentPage, page) != page;
    m_shownPosts = m_cachedPage[page];
    RefreshScrollView();
    if (hasTurned && m_view)
        m_view->ResetScroll();
}

void Controller_PostBox::RefreshScrollView()
{
    if (!m_view)
        return;
    m_view->EnableEmpty(m_shownPosts.empty() && m_totalPostCount == 0);
    m_view->SetPage(fmt::format("{}/{}", m_currentPage, m_maxPage));
    m_view->UpdateContents(m_shownPosts);
}

// --- Receiving ---

void Controller_PostBox::OnClickRecvPost(const PostData& post)
{
    if (m_call.IsPending())
        return;
    if (!post.IsValidate())
        return Notice("System.Corvane.Post.TimeNotice.CanNotGetPost.02.Name");
    if (post.IsExpirePost()) {
        Notice("System.Corvane.Post.TimeNotice.CanNotGetPost.01.Name");
        return RefreshPostPage({post.Index}, m_totalPostCount - 1);
    }
    Receive({post.Index});
}

void Controller_PostBox::OnClickRecvAll()
{
    PostNumbers numbers;
    for (const auto& post : m_shownPosts)
        if (post->m_status == PostData::PostStatus::NONE && post->IsValidate() && !post->IsExpirePost())
            numbers.push_back(post->Index);
    if (numbers.empty())
        return Notice("System.Corvane.Post.TimeNotice.CanNotGetAll.01.Name");
    Receive(numbers);
}

void Controller_PostBox::Receive(const PostNumbers& numbers)
{
    if (m_call.IsPending())
        return;

    // After a refusal the list is out of date: the posts have expired, or an earlier reply was lost.
    const auto received = [this, numbers](const PostReceiveResponse& reply) { OnReceived(numbers, reply); };
    m_call = NetworkManager::WEB<PostCalls>()
                 ->SendPostReceive(numbers, {this, received})
                 .OnRefused({this, [this](int32_t) { RefreshPostPage({}, m_totalPostCount); }});
}

void Controller_PostBox::OnReceived(const PostNumbers& numbers, const PostReceiveResponse& reply)
{
    std::vector<GameData::Goods> rewards;
    for (const auto& post : m_shownPosts) {
        if (!IsPostAmong(*post, numbers))
            continue;
        post->SetStatus(PostData::PostStatus::READ);
        MergePostReward(rewards, *post->Reward);
    }
    if (reply.postCount)
        NewMarkManager::Instance()->Register(NewMarkUIType::Post, reply.postCount->existsNew);
    RefreshScrollView();
    RewardPopupController::Instance()->OpenRewardPopup(rewards);
}

// --- Deleting ---

void Controller_PostBox::OnClickDeleteAll()
{
    PostNumbers numbers;
    for (const auto& post : m_shownPosts)
        if (post->m_status == PostData::PostStatus::READ)
            numbers.push_back(post->Index);
    if (numbers.empty())
        return Notice("System.Corvane.Post.TimeNotice.CanNotDeleteAll.01.Name");
    Delete(numbers);
}

void Controller_PostBox::Delete(const PostNumbers& numbers)
{
    if (m_call.IsPending())
        return;
    const auto deleted = [this, numbers](const PostReceiveResponse& reply) {
        const int32_t expected = m_totalPostCount - static_cast<int32_t>(numbers.size());
        RefreshPostPage(numbers, reply.postCount ? reply.postCount->totalCount : expected);
    };
    m_call = NetworkManager::WEB<PostCalls>()->SendPostDelete(numbers, {this, deleted});
}

void Controller_PostBox::RefreshPostPage(const PostNumbers& removed, int32_t totalCount)
{
    m_cachedPage.clear();
    SetTotal(totalCount);
    std::erase_if(m_shownPosts, [&](const auto& post) { return m_maxPage == 0 || IsPostAmong(*post, removed); });
    m_currentPage = std::max(std::min(m_currentPage, m_maxPage), 1);
    RefreshScrollView();
    if (m_maxPage > 0)
        ReadPage(m_currentPage);
}
