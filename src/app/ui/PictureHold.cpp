#include "app/ui/PictureHold.h"

#include "app/scenes/SceneManager.h"
#include "app/scenes/TimedScreens.h"
#include "app/ui/UIManager.h"
#include "app/widgets/UITextureLoader.h"
#include "assets/SpriteAtlasController.h"
#include "engine/base/Reset.h"
#include "engine/display/Display.h"
#include "engine/system/Clock.h"
#include "engine/ui/Pointer.h"
#include "net/web/WebPipeline.h"

// These are in unscaled time: until when the picture may be kept, and when the screen last showed a new one.
static double s_end = 0;
static double s_lastShown = 0;

static bool s_awaitsAnswers = false;
static bool s_isKept = false;
static const bool s_resetsPictureHold = OnReset([] { s_end = s_lastShown = 0; });

static bool AreLoadingPictures()
{
    const UITextureLoader* pictures = UIManager::TextureLoader();
    return (pictures && pictures->IsActive()) || SpriteAtlasController::IsLoading();
}

void PictureHold::Begin(double longest)
{
    s_end = std::max(s_end, Clock::UnscaledTime() + longest);
    s_awaitsAnswers = true;
}

bool PictureHold::IsKept()
{
    return s_isKept;
}

double PictureHold::LatestEnd()
{
    return s_lastShown + ForChange;
}

void PictureHold::AwaitOnlyPictures()
{
    s_end = Clock::UnscaledTime() + ForPress;
    s_awaitsAnswers = false;
}

void PictureHold::Update(bool isLoading)
{
    if (HasClicked())
        Begin(ForPress);

    // An answer counts if the player can do nothing without it.
    const bool isAnswerMissing = s_awaitsAnswers && WebPipeline::IsScreenCovered();
    const bool isAwaited = isLoading || SceneManager::IsEnteringScene() || AreLoadingPictures() || isAnswerMissing;
    const bool isWatched = SceneManager::IsInGameSceneCurrent() || IsTimeRunning();
    const double now = Clock::UnscaledTime();

    // One popup may follow another while the picture is kept.
    const bool isLate = now >= s_end || now >= LatestEnd();
    if (isLate || !isAwaited)
        s_end = 0;
    s_isKept = s_end > 0 && !isWatched && !UIManager::Instance->bShowLoadingScreen();
    if (s_isKept)
        Display::KeepPicture();
    else
        s_lastShown = now;
}
