#pragma once
// Forward declarations of the battle's classes that name each other, and the callbacks that pass between them.
#include "core/ids.h"
#include "core/ids/battle.h"
#include "data/tables/Fwd.h"
#include "engine/base/Fwd.h"

#include <functional>

// Entities.
class AbilityBase;
class AbilityCondition;
class AbilityManager;
class AbilityStat;
class Actor;
class ActorAnimationDriver;
class ActorNodeEffect;
class ActorNodeEffectList;
class AnimationEffect;
class AnimationEffectController;
class BaseEntity;
class Character;
class CharacterAnimationController;
class CharacterFactory;
class CharacterInitializer;
class EntityFactory;
class EntityID;
class IActorAnimation;
class IEntityInitializer;
class ITrait;
class InGameCameraVS;
class ModelPreset;
class MovingEntity;
class MovingWallCenterPosition;
class Pet;
class PetAnimationController;
class PetInitializer;
class RimController;
class ShaderList;
class Team;
class TeamInitializer;
class TextureInverter;
class TextureVariation;
class TextureVariationIndex;
struct AnimationSpeedAuth;
struct CharacterAnimationControllerMemento;
struct CharacterMemento;
struct Condition;
struct RollActionData;

// Combat.
class AIMoveController;
class BSpline;
class BSplineControlPoint;
class Battle;
class BattleEffect;
class BattleStats;
class CameraManager;
class CatchActor;
class CharacterBattleController;
class CharacterManager;
class CharacterMoveController;
class CharacterUpdateManager;
class CinemaSkillAnimation;
class ComboManager;
class DamagedComboManager;
class DropMovement;
class HitBoxManager;
class HitDamageRecorder;
class ISkillFrameUpdater;
class InGameManager;
class Movement;
class MovementServiceBase;
class MovementServiceLocator;
class ObjectSkillMove;
class PathMoveController;
class PetBattleController;
class PetMovement;
class Projectile;
class ProjectileImpactInfo;
class ProjectileManager;
class ProjectileMovement;
class RegionChecker;
class RemoteCharacterMoveController;
class RemoteMoveController;
class RollLimit;
class Skill;
class SkillAbility;
class SkillAdditionImpact;
class SkillAnimation;
class SkillImpactCatch;
class SkillImpactCounter;
class SkillImpactInfo;
class SkillImpactSimple;
class SmootherVector3;
class TeamManager;
class ThrowMovement;
class Timer;
class TimerList;
class TimerManager;
struct AIMoveControllerMemento;
struct BattleMemento;
struct CatchMemento;
struct DamagedComboMgrMemento;
struct SkillBaseInfoMemento;
struct SkillImpactOverrideData;
struct SkillMoveInfo;

// Skill effects.
class SetTargetPosition;
class SimpleCutscene;
class SkillEffectActorTurn;
class SkillEffectAnimationSpeed;
class SkillEffectBase;
class SkillEffectCancelChecker;
class SkillEffectCreateTemplate;
class SkillEffectFireProjectile;
class SkillEffectInputKeyHoldLinkedSkill;
class SkillEffectInputKeyLinkedSkill;
class SkillEffectLinkedSkill;
class SkillEffectPatchData;
class SkillEffectPeriodicImpact;
class SkillEffectProjectile;
class SkillEffectProjectileReflection;
class SkillEffectShowUIStopGame;
class SkillEffectThrowProjectile;
class SkillMove;
class SkillMoveToTarget;

// Netcode.
class IConditional;
class IInputable;
class INetCodeAction;
class INetCodeTCP;
class IUpdatable;
class NetCode;
class NetCodeBase;
class NetCodeManager;
class NetCodeModel;
class SimulationCallBackManager;

// What the battle uses of the rest of the game.
class ControllerOptionData;
class FighterMasteryIngameData;
class Fixed64;
class IGameRuleData;
class InGameData;
class InGameFighterData;
class InputController;
class JewelIngameData;
class MapTextureCanvas;
class Scene_Multi_Duel;
class UIActionButton;
class UIPopup_FinaleEffect;
class UIView_Controller;
class UIView_DuelInterface;
class UIView_ProgressiveInterface;
struct Telegram;

namespace AI {
class SteeringBehavior;
}

namespace SyncSimulation {
class GameStateSync;
class Prediction;
struct ActorGameState;
struct CommonGameState;
struct GameState;
struct InputData;
} // namespace SyncSimulation

namespace CharacterData {
class Character;
class TeamDeck;
} // namespace CharacterData

namespace DBData {
class User;
}

namespace GameData {
struct ActorSoundData;
class BattleData;
} // namespace GameData

namespace TAV::C2S::Protocol {
class User_Check_Data;
}

using AnimationState = ids::Ombrine_AnimationState;

// Is called for each hit that a volume accepts.
using HitCallback = std::function<void(Actor* target, Skill* skill, SkillImpactInfo* impact)>;

// Delivers the damage of a resolved hit to its victim.
using DamageCallback =
    std::function<void(Actor* attacker, SkillImpactInfo* impact, Fixed64 damage, bool isCritical, bool isGuard)>;

using EndOfSkillCallback = std::function<void(AnimationState state, bool isLinkedCasting)>;
