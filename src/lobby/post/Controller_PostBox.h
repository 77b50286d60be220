#pragma once
#include "app/scenes/ScreenController.h"
#include "data/messages/PostMessages.h"
#include "lobby/post/PostData.h"
#include "net/web/WebCall.h"

#include <map>

class UIView_PostBox;

namespace Scene_PostBox {
// The first page, which is read before the mailbox opens.
struct PostBoxParam : SceneParam {
    explicit PostBoxParam(PostReadResponse posts) : Posts(std::move(posts)) {}

    PostReadResponse Posts;
};
} // namespace Scene_PostBox

// The mailbox: the player pages through the posts, receives their rewards and deletes them.
class Controller_PostBox : public ScreenController {
public:
    static constexpr int32_t POSTBOX_HELPINDEX = 10009;

    // Without an argument the first page is read when the view has opened.
    bool Enter(const SceneParam* argument) override;

    void OpenUI() override;

private:
    using PostNumbers = std::vector<int64_t>;

    void SetTotal(int32_t totalCount);
    void AddPost(int32_t page, const PostReadResponse& reply);
    void TurnTo(int32_t page);
    void ReadPage(int32_t page);
    void ShowPage(int32_t page);
    void RefreshScrollView();

    void OnClickRecvPost(const PostData& post);
    void OnClickRecvAll();
    void Receive(const PostNumbers& numbers);
    void OnReceived(const PostNumbers& numbers, const PostReceiveResponse& reply);

    void OnClickDeleteAll();
    void Delete(const PostNumbers& numbers);
    void RefreshPostPage(const PostNumbers& removed, int32_t totalCount);

    // The pages that have been fetched since the last removal, which moves posts from page to page.
    std::map<int32_t, PostList> m_cachedPage;

    PostList m_shownPosts;
    int32_t m_currentPage = 1;
    int32_t m_maxPage = 0;
    int32_t m_totalPostCount = 0;

    // Taps are ignored while this call is under way, so that nothing is sent twice.
    WebCall m_call;

    Ref<UIView_PostBox> m_view;
};
