#include "app/widgets/TweenReset.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Tween.h"

REGISTER(TweenReset);

void TweenReset::OnEnabled()
{
    if (resetWhenOnEnable)
        Reset();
}

std::vector<Tween*> TweenReset::Group()
{
    if (!m_arrTweeners)
        m_arrTweeners = object->FindAllBelow<Tween>(Which::All);
    std::vector<Tween*> tweens;
    for (Tween* tween : *m_arrTweeners)
        if (tween && tween->group == tweenGroup)
            tweens.push_back(tween);
    return tweens;
}

void TweenReset::Reset()
{
    ResetEnabledFalse();
    Play(true);
}

void TweenReset::ResetEnabledFalse()
{
    for (Tween* tween : Group())
        tween->ToStart();
}

void TweenReset::RemoveCallBack()
{
    m_waits.clear();
    callingCount = 0;
}

void TweenReset::Play(bool forward)
{
    RemoveCallBack();
    const auto countFinish = [this] {
        if (++callingCount == m_waits.size())
            m_allTweenFinishedCallback();
    };
    for (Tween* tween : Group()) {
        tween->SetEnabled(true);
        tween->Play(forward);
        if (tween->style == Tween::Style::Once && m_allTweenFinishedCallback.show)
            m_waits.push_back(tween->finished.Subscribe(countFinish));
    }
}

// --- Nothing calls these yet ---

void TweenReset::PlayReverse()
{
    ResetToEnd();
    Play(false);
}

void TweenReset::ResetToEnd()
{
    for (Tween* tween : Group())
        tween->ToEnd();
}
