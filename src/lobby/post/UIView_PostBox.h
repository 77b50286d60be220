#pragma once
#include "app/ui/UIBase.h"
#include "engine/base/Event.h"
#include "engine/scene/Child.h"
#include "engine/ui/GridCell.h"
#include "lobby/post/PostData.h"

class CanvasUnit_CommonReward;

// One post in the mailbox's list.
class UIUnit_Post : public GridCell {
public:
    void UpdateContent(const std::shared_ptr<PostData>& post);

    // Says how long a post that expires at these server milliseconds is still kept.
    static std::string RemainTimeText(int64_t expireTime);

private:
    void SetReward(const GameData::Goods* reward);
    void SetStatus(PostData::PostStatus status);
    void OnClickRecv();
    void OnClickDelete();

    std::shared_ptr<PostData> m_data;

    Child<Text> m_txtName;
    Child<Text> m_txtBody;
    Child<Text> m_txtRemainTime;
    Child<Button> m_objReceive;
    Child<Button> m_objDelete;
    Child<CanvasUnit_CommonReward> m_unitReward;
    FIELDS_OF(UIUnit_Post, GridCell, m_txtName, m_txtBody, m_txtRemainTime, m_objReceive, m_objDelete, m_unitReward)
    METHODS(UIUnit_Post, (OnClickRecv, m_objReceive), (OnClickDelete, m_objDelete))
};

// One page of the mailbox, with the buttons that turn the pages and act on all its posts.
class UIView_PostBox : public UIBase {
public:
    void EnableEmpty(bool isEmpty);

    // Until the server answers, nobody knows whether there are any posts.
    void Clear();

    void SetPage(std::string text);

    // Keeps the scroll position.
    void UpdateContents(PostList posts);

    void ResetScroll();
    bool EscapeEvent() override;

    Event<> m_onClickPrevPage;
    Event<> m_onClickNextPage;
    Event<> m_onClickDeleteAll;
    Event<> m_onClickRecvAll;

private:
    void OnClickPrevPage() { m_onClickPrevPage.Raise(); }

    void OnClickNextPage() { m_onClickNextPage.Raise(); }

    void OnClickDeleteAll() { m_onClickDeleteAll.Raise(); }

    void OnClickRecvAll() { m_onClickRecvAll.Raise(); }

    Child<ScrollGrid> m_postScrollView;
    Child<Text> m_txtPage;
    Child<SceneObject> m_objEmpty;
    Child<SceneObject> m_objBottmInfo;

    // Grey the buttons that have nothing to do on this page.
    Child<SceneObject> m_objRecvAllCover;
    Child<SceneObject> m_objDeleteAllCover;
    FIELDS_OF(UIView_PostBox, UIBase, m_postScrollView, m_txtPage, m_objEmpty, m_objBottmInfo, m_objRecvAllCover,
              m_objDeleteAllCover)
    METHODS(UIView_PostBox, OnClickPrevPage, OnClickNextPage, OnClickDeleteAll, OnClickRecvAll)
};
