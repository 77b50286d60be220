#pragma once

// An effect that can hold its skill: while it answers true, the effects after it are not updated.
class ICinemaCondition {
public:
    virtual ~ICinemaCondition() = default;
    virtual bool IsPaused() const = 0;
};
