#include "app/ui/PictureHold.h"

#include "app/scenes/SceneManager.h"
#include "app/scenes/TimedScreens.h"
#include "app/ui/UIManager.h"
#include "app/widgets/UITextureLoader.h"
#include "assets/SpriteAtlasController.h"
#include "engine/base/Reset.h"
#include "engine/display/Display.h"
#include "engine/system/Clock.h"
#include "net/NetworkManager.h"
#include "net/web/WebPipeline.h"

// Until when the picture may be kept, in unscaled time.
static double s_end = 0;
static const bool s_resetsPictureHold = OnReset([] { s_end = 0; });

bool PictureHold::IsScreenFilling()
{
    const UITextureLoader* pictures = UIManager::TextureLoader();
    return (pictures && pictures->IsActive()) || SpriteAtlasController::IsLoading() ||
           (NetworkManager::HasWEB() && NetworkManager::WEB<WebPipeline>()->CoversScreen());
}

void PictureHold::Begin(double longest)
{
    s_end = std::max(s_end, Clock::UnscaledTime() + longest);
}

void PictureHold::Update(bool isLoading)
{
    const bool isAwaited = isLoading || IsScreenFilling() || SceneManager::IsEnteringScene();
    const bool isWatched = SceneManager::IsInGameSceneCurrent() || IsTimeRunning();
    if (Clock::UnscaledTime() >= s_end || !isAwaited)
        s_end = 0;
    else if (!isWatched && !UIManager::Instance->bShowLoadingScreen())
        Display::KeepPicture();
}
