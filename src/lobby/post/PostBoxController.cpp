#include "lobby/post/PostBoxController.h"

#include "app/scenes/SceneManager.h"
#include "core/ids/scenes.h"
#include "data/model/account/MyInfo.h"
#include "economy/purchase/VyrIAPManager.h"
#include "lobby/post/Controller_PostBox.h"
#include "net/NetworkManager.h"
#include "net/web/calls/PostCalls.h"

// A match may be found, or a fight begin, at any step of the way to the mailbox.
void PostBoxController::OpenPostBox()
{
    const Then<const PostReadResponse&> enter =
        ThenIfHere{SceneManager::Instance(), [](const PostReadResponse& reply) {
                       SceneManager::ChangeCurrentScene(SceneType::PostBox, false, LoadingTipType::None,
                                                        std::make_shared<Scene_PostBox::PostBoxParam>(reply));
                   }};
    const Then<> read = ThenIfHere{SceneManager::Instance(), [enter] { SendPostRead(enter, STARTPAGE_NO); }};
    const Then<> verify = ThenIfHere{SceneManager::Instance(),
                                     [read] { MyInfo::IAPManager()->RequestVerifyRM([read](bool) { read(); }); }};
    MyInfo::IAPManager()->RequestRemainTransactions(verify);
}

WebCall PostBoxController::SendPostRead(Then<const PostReadResponse&> then, int32_t pageNo)
{
    return NetworkManager::WEB<PostCalls>()->SendPostRead(pageNo, std::move(then)).OnErrorOk(SceneManager::GotoLobby);
}
