#include "lobby/post/PostBoxController.h"

#include "app/scenes/SceneManager.h"
#include "core/ids/scenes.h"
#include "core/ids/settings.h"
#include "data/model/account/MyInfo.h"
#include "economy/purchase/VyrIAPManager.h"
#include "lobby/post/Controller_PostBox.h"
#include "net/NetworkManager.h"
#include "net/web/calls/PostCalls.h"

static void ReadFirstPostPage()
{
    const auto enter = [from = SceneManager::currentSceneType()](const PostReadResponse& reply) {
        // A match may have been found meanwhile.
        if (!SceneManager::IsCurrentScene(from))
            return;
        SceneManager::ChangeCurrentScene(SceneType::PostBox, false, LoadingTipType::None,
                                         std::make_shared<Scene_PostBox::PostBoxParam>(reply));
    };
    PostBoxController::SendPostRead({SceneManager::Instance(), enter}, PostBoxController::STARTPAGE_NO);
}

void PostBoxController::OpenPostBox()
{
    MyInfo::IAPManager()->RequestRemainTransactions(
        [] { MyInfo::IAPManager()->RequestVerifyRM([](bool) { ReadFirstPostPage(); }); });
}

WebCall PostBoxController::SendPostRead(Then<const PostReadResponse&> then, int32_t pageNo)
{
    return NetworkManager::WEB<PostCalls>()->SendPostRead(pageNo, std::move(then)).OnErrorOk(SceneManager::GotoLobby);
}
