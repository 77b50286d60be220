#pragma once
#include "battle/Fwd.h"

#include <vector>

// The handlers that hear of a skill's end. They run in the order in which they were added.
class EndOfSkillChain {
public:
    // An empty handler is ignored.
    void Add(EndOfSkillCallback handler)
    {
        if (handler)
            m_handlers.push_back(std::move(handler));
    }

    void Clear() { m_handlers.clear(); }

    explicit operator bool() const { return !m_handlers.empty(); }

    void operator()(AnimationState state, bool isLinkedCasting) const
    {
        for (size_t i = 0; i < m_handlers.size(); ++i)
            m_handlers[i](state, isLinkedCasting);
    }

private:
    std::vector<EndOfSkillCallback> m_handlers;
};

// The time source from which a skill reads its normalised time.
class ISkillFrameUpdater {
public:
    virtual ~ISkillFrameUpdater() = default;

    // The length in frames, and in seconds.
    virtual float totalFrame() const = 0;
    virtual float Length() const = 0;

    // Returns the normalised time without advancing it. It is negative while the source waits for its start.
    virtual float CurrentTime() const = 0;

    // Returns the normalised time for this frame. Call it once per simulated frame.
    virtual float UpdateAnimation() { return CurrentTime(); }

    // Runs after the skill's effects have been updated.
    virtual void CheckAnimationEnd() = 0;

    // Runs when the skill is cast. The start is a normalised time.
    virtual void Play(float /*startTime*/, float /*animationSpeed*/) {}

    virtual void Pause() {}

    virtual void Resume() {}

    virtual void Reset() {}

    virtual void Release() {}

    // These keep the source's state in the record of its skill.
    virtual void Save(SkillBaseInfoMemento& memento) const;
    virtual void Restore(const SkillBaseInfoMemento& memento);

    bool IsStartedAnimation = false;
    EndOfSkillChain endOfSkillCallBack;
};
