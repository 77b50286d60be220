#pragma once
// What the roles of a duel do differently: whose fighters stand on the local side, and whether the start and the end of
// a round are presented.
#include "engine/scene/Routine.h"
#include "net/realtime/RealtimeFwd.h"

class Controller_Multi_Duel;
class Scene_Multi_Duel;

class IDuelSceneAction {
public:
    virtual ~IDuelSceneAction() = default;

    virtual void Release() = 0;
    virtual void ExecuteRoundStart() = 0;

    // Runs when the round's end is known. The local simulation may not have reached it yet.
    virtual void ExecuteRoundEnd(std::string_view player1AccountID, std::string_view player2AccountID,
                                 c2s::eROUND_END_REASON reason) = 0;

    // Runs when the simulation has stopped, and when the battle ends between two rounds.
    virtual void RoundEndAction(bool timeOut) = 0;

    // These queue the local side's fighters for loading, and put them into the controlled team.
    virtual void LoadMyTeam() = 0;
    virtual void CreateCharacter() = 0;

    // The table revision that the fighters of both sides are built with.
    virtual int32_t Revision() const { return INT32_MAX; }
};

// The steps from which the roles are made.
class DuelSceneAction : public IDuelSceneAction {
public:
    explicit DuelSceneAction(Scene_Multi_Duel* scene) : scene(scene) {}

    void Release() override { scene = nullptr; }

    void ExecuteRoundEnd(std::string_view player1AccountID, std::string_view player2AccountID,
                         c2s::eROUND_END_REASON reason) override;

    // No role acts on this: a round ends through the netcode. Nothing calls this yet.
    virtual void OnActorDead() {}

protected:
    Controller_Multi_Duel& Controller() const;

    void StartPresented();
    void StartAtOnce();
    void EndPresented(bool timeOut);
    void EndAtOnce(bool timeOut);

    // Runs when the fight has begun.
    virtual void OnRoundStarted();

    Scene_Multi_Duel* scene;

private:
    static Routine RoundEndActionImpl(Controller_Multi_Duel* controller);

    RoutineHandle m_endDisplay;
};

// An online match, with the player's selected deck.
class DuelSceneAction_Player : public DuelSceneAction {
public:
    using DuelSceneAction::DuelSceneAction;

    void ExecuteRoundStart() override { StartPresented(); }

    void RoundEndAction(bool timeOut) override { EndPresented(timeOut); }

    void LoadMyTeam() override;
    void CreateCharacter() override;

protected:
    void OnRoundStarted() override;
};

// The base of the roles in which the local side is always the left one, played by OtherInfo::leftSideUser.
class DuelSceneAction_LeftSide : public DuelSceneAction {
public:
    explicit DuelSceneAction_LeftSide(Scene_Multi_Duel* scene);

    void LoadMyTeam() override;
    void CreateCharacter() override;
};

// A replay, or practice.
class DuelSceneAction_Replay : public DuelSceneAction_LeftSide {
public:
    using DuelSceneAction_LeftSide::DuelSceneAction_LeftSide;

    void ExecuteRoundStart() override { StartPresented(); }

    void RoundEndAction(bool timeOut) override { EndPresented(timeOut); }

    int32_t Revision() const override;
};

// A verification run against an opponent who does nothing, without any presentation. No mode uses it.
class DuelSceneAction_Tessivar : public DuelSceneAction_Replay {
public:
    using DuelSceneAction_Replay::DuelSceneAction_Replay;

    void ExecuteRoundStart() override { StartAtOnce(); }

    void RoundEndAction(bool timeOut) override { EndAtOnce(timeOut); }
};

// Checks the result of a match, without any presentation. No mode uses it.
class DuelSceneAction_Judge : public DuelSceneAction_LeftSide {
public:
    using DuelSceneAction_LeftSide::DuelSceneAction_LeftSide;

    void ExecuteRoundStart() override { StartAtOnce(); }

    void RoundEndAction(bool timeOut) override { EndAtOnce(timeOut); }
};

// Watches a running match. No mode uses it.
class DuelSceneAction_Observer : public DuelSceneAction_LeftSide {
public:
    using DuelSceneAction_LeftSide::DuelSceneAction_LeftSide;

    void ExecuteRoundStart() override;

    void RoundEndAction(bool) override {}

protected:
    void OnRoundStarted() override;

private:
    bool m_isPresented = false;
};
