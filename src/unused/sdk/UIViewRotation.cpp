#include "unused/sdk/UIViewRotation.h"

#include "engine/base/Reset.h"
#include "sdk/bridge/Json.h"
#include "sdk/bridge/Log.h"

#include <fmt/format.h>

namespace VelquorS {
static std::optional<UIViewRotation> s_viewRotation;
static const bool s_resetsViewRotation = OnReset([] { s_viewRotation.reset(); }, true);

static void RotateFreely()
{
    ScreenRotation::Current() = {ScreenOrientation::AutoRotation, true, true, true, true};
}

// The screen turns to the saved orientation, and may then go on among the saved directions.
static void RestoreRotation(const ScreenRotation& saved)
{
    ScreenRotation::Current() = saved;
    ScreenRotation::Current().orientation = ScreenOrientation::AutoRotation;
}

UIViewRotation& UIViewRotation::Instance()
{
    return s_viewRotation ? *s_viewRotation : s_viewRotation.emplace();
}

UIViewRotation::UIViewRotation() : gameOrientation(ScreenRotation::Current())
{
    using Utils::BoolText;
    const OrientationData& game = gameOrientation;
    Log::Debug(fmt::format("defaultOrientation : {} autorotateToLandscapeLeft : {} autorotateToLandscapeRight : {} "
                           "autorotateToPortrait : {} autorotateToPortraitUpsideDown : {}",
                           game.OrientationName(), BoolText(game.autorotateToLandscapeLeft),
                           BoolText(game.autorotateToLandscapeRight), BoolText(game.autorotateToPortrait),
                           BoolText(game.autorotateToPortraitUpsideDown)));
}

bool UIViewRotation::GetRotaton(int32_t location) const
{
    const auto found = rotationDic.find(location);
    return found != rotationDic.end() && found->second;
}

void UIViewRotation::SetAutoRotation(int32_t location, int32_t handlerNum)
{
    if (!GetRotaton(location))
        return;
    Log::Debug(fmt::format("SetAutoRotation : {}, {}", location, handlerNum));
    rotationDataDic[handlerNum] = ScreenRotation::Current();
    RotateFreely();
}

void UIViewRotation::SetGameRotation(int32_t location, int32_t handlerNum)
{
    if (!GetRotaton(location))
        return;
    Log::Debug(fmt::format("SetGameRotation : {}, {}", location, handlerNum));
    const auto saved = rotationDataDic.extract(handlerNum);
    RestoreRotation(saved ? saved.mapped() : gameOrientation);
}

void UIViewRotation::SetAutoRotation(int32_t location)
{
    if (!GetRotaton(location))
        return;
    Log::Debug(fmt::format("SetAutoRotation : {}", location));
    RotateFreely();
}

void UIViewRotation::SetGameRotation(int32_t location)
{
    if (!GetRotaton(location))
        return;
    Log::Debug(fmt::format("SetGameRotation : {}", location));
    RestoreRotation(gameOrientation);
}
} // namespace VelquorS
