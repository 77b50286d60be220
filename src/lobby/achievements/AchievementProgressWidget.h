#pragma once
#include "engine/animation/Timeline.h"
#include "engine/scene/Child.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "lobby/achievements/AchievementWidget.h"

class AchievementNode;

// Draws what achievements and their groups have in common: icon, progress, the marks of the state, and the effect
// that takes the lock away.
class AchievementProgressWidget : public AchievementWidget {
protected:
    void ShowProgress(const AchievementNode& node, const std::string& icon);

    // Takes the lock away from a node whose unlock effect plays, and then returns true. The telegram doesn't tell which
    // node's effect has sent it, so any of them ends this one.
    bool EndUnlockEffect(AchievementNode& node, const Telegram& telegram);

private:
    void ShowMarks(const AchievementNode& node);

    Child<RawImage> m_rawIcon;
    Child<Slider> m_sliderProgress;
    Child<Text> m_txPercent;
    Child<Text> m_txCount;
    Child<SceneObject> m_objLock;
    Child<SceneObject> m_objOpen;
    Child<SceneObject> m_objComplete;
    Child<SceneObject> m_objReddot;

    // May be null. It sends SimpleCutscene::Event1 to the telegram centre when the lock is to go.
    Ref<Cutscene> m_unlockCutscene;

    FIELDS_OF(AchievementProgressWidget, AchievementWidget, m_rawIcon, m_sliderProgress, m_txPercent, m_txCount,
              m_objLock, m_objOpen, m_objComplete, m_objReddot, m_unlockCutscene)
};
