#include "battle/entities/visuals/DrawnBody.h"

#include "battle/combat/hits/SkillImpactInfo.h"
#include "battle/combat/managers/CameraManager.h"
#include "battle/combat/movement/Movement.h"
#include "battle/entities/actor/Actor.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/netcode/loop/NetCodeBase.h"
#include "core/math/LerpExts.h"
#include "core/time/Time.h"

#include <algorithm>
#include <numbers>

// In degrees.
struct DrawnBody::Bend {
    std::string_view bone;

    // In the middle of a turn. The left leg takes the step, as it leads in the stance.
    float step = 0;

    // When a blow takes the legs away.
    float sweep = 0;

    // When the body falls through the air, on its back.
    float fall = 0;

    static const Bend& Of(std::string_view bone);
};

const DrawnBody::Bend& DrawnBody::Bend::Of(std::string_view bone)
{
    static constexpr Bend None{};
    static constexpr Bend Bends[] = {
        {"Bip001 Pelvis", 0, -34, 8},     {"Bip001 Spine", 0, -8, 14},      {"Bip001 Head", 0, 20, 16},
        {"Bip001 L UpperArm", 0, 0, -45}, {"Bip001 R UpperArm", 0, 0, -60}, {"Bip001 L Thigh", -32, -18, -42},
        {"Bip001 L Calf", 54, -20, -15},  {"Bip001 L Foot", -12, 0, 0},     {"Bip001 R Thigh", -14, -44, -28},
        {"Bip001 R Calf", 28, -10, -10},  {"Bip001 R Foot", -14, 0, 0},
    };
    const auto* found = std::ranges::find(Bends, bone, &Bend::bone);
    return found == std::end(Bends) ? None : *found;
}

namespace {
constexpr float TurnSeconds = 0.15f;
constexpr float HurriedTurnSeconds = 0.07f;
constexpr float ChangeSeconds = 0.1f;
constexpr float FallSeconds = 0.2f; // from a grip to the ground

// A fighter who gets farther than this in one frame has vanished and appears elsewhere.
constexpr float FarthestStep = 0.6f;

Quat Mirrored(Quat rotation)
{
    return {rotation.x, -rotation.y, -rotation.z, rotation.w};
}

std::string TwinName(std::string name)
{
    if (const size_t left = name.find(" L "); left != name.npos)
        name[left + 1] = 'R';
    else if (const size_t right = name.find(" R "); right != name.npos)
        name[right + 1] = 'L';
    return name;
}

// Where a point of a body's part is drawn, as seen from `space`, which lies above that part. Null stands for the world.
Vec3 DrawnPoint(const Transform& part, Vec3 point, const Transform* space = nullptr)
{
    for (const Transform* each = &part; each && each != space; each = each->Parent()) {
        const auto place = each->DrawnLocal();
        point = place.position + place.rotation * Scale(place.scale, point);
    }
    return point;
}

// Is 0 while the fight stands still for this fighter.
float AnimationSpeedOf(const Actor& actor)
{
    return actor.animationDriver ? std::clamp(actor.animationDriver->GetAnimationSpeed(), 0.0f, 1.0f) : 1;
}

// Tells whether a skill shows the mesh of the opposite facing.
bool ShowsOtherSide(const Actor& actor)
{
    const bool isMirrored = actor.m_meshRoot && actor.m_meshRoot->LocalScale().x < 0;
    return isMirrored != (actor.currentDir() == Movement_Direction::Left);
}

// How far the body is off its place while a hit holds it. The heavier the blow, the longer it holds and the farther
// the body trembles.
float TrembleOf(const Actor& actor)
{
    constexpr float Held = 0.01f;
    constexpr float MetresForSecond = 0.3f;
    const SkillImpactInfo* impact = actor.LastDamagedSkillImpactInfo();
    const bool isStruck = SyncClock::current->m_enableSync && (actor.IsDamaged() || actor.IsGuard());
    if (!impact || !isStruck || AnimationSpeedOf(actor) > Held)
        return 0;
    const float farthest = std::min(impact->m_hitDelayTimeDefencer * MetresForSecond, 0.05f);
    return SyncClock::current->m_currentFrame / 2 % 2 == 0 ? farthest : -farthest;
}

// Is 1 when a low blow has just taken the fighter's legs away, and falls to 0 until the body lies on the ground.
float SweepOf(const Actor& actor)
{
    constexpr float Knee = 0.8f; // metres
    constexpr float TimeOfFall = 0.4f;
    const SkillImpactInfo* impact = actor.LastDamagedSkillImpactInfo();
    const bool isLow = impact && impact->m_localOffset.y + impact->m_boxSize.y / 2 < Knee;
    if (!isLow || !actor.animationDriver || !actor.animationDriver->IsPlaying(AnimationState::KnockDown))
        return 0;
    return std::max(1 - actor.animationDriver->GetAnimationNormalizedTime(AnimationState::KnockDown) / TimeOfFall,
                    0.0f);
}

// Is the share of its full speed with which a launched body falls. It is negative on the way up.
float FlightOf(const Actor& actor)
{
    constexpr float FullSpeed = 7; // metres a second
    const bool isLaunched = actor.animationDriver && actor.animationDriver->IsPlaying(
                                                         {AnimationState::Float_Start, AnimationState::Float_Bounce});
    if (!isLaunched || !actor.movement || actor.movement->isGrounded())
        return 0;
    return std::clamp(-actor.movement->velocity().y / FullSpeed, -1.0f, 1.0f);
}

// Tells whether the fighter falls, lies or gets up.
bool IsFallen(const Actor& actor)
{
    const ActorAnimationDriver* animation = actor.animationDriver;
    return animation && (animation->IsFloatBounce() || animation->IsKnockDown() || animation->IsDownRecovery());
}

// Returns None during blows, hits and evasions: on its feet, a body begins these at once.
AnimationState StanceOf(const Actor& actor)
{
    using enum ids::Ombrine_AnimationState;
    for (const AnimationState stance : {Idle_Battle, Run, Back_Walk, Guard, Down_Recover, KnockDown_Recover})
        if (actor.animationDriver && actor.animationDriver->IsPlaying(stance))
            return stance;
    return None;
}
} // namespace

void DrawnBody::OnCreated()
{
    NetCodeBase::simulated.Add(this, [this] { Record(); });
}

void DrawnBody::OnDisabled()
{
    DrawInPlace();
}

void DrawnBody::ForgetPlace()
{
    m_steps = {};
    m_isHeld = false;
    m_isLetGo = false;
}

const DrawnBody::Step* DrawnBody::StepOf(int32_t frame) const
{
    if (frame < 0)
        return nullptr;
    const Step& step = m_steps[size_t(frame) % m_steps.size()];
    return step.frame == frame ? &step : nullptr;
}

void DrawnBody::Record()
{
    if (!m_actor)
        return;
    Step now{.frame = SyncClock::current->m_currentFrame,
             .direction = m_actor->currentDir(),
             .position = m_actor->position(),
             .isAttacking = m_actor->IsAttacking()};

    // Who is grabbed hangs by the grip, and the feet may be far from the body.
    if (m_actor->HasCondition(ActorConditions::Catched) && m_actor->m_trBip001)
        now.position.x = m_actor->m_trBip001->Position().x;
    if (const Step* last = StepOf(now.frame - 1)) {
        now.remainingTurn = RemainingTurnAfter(*last, now);
        now.remainingWay = RemainingWayAfter(*last, now);
    }
    m_steps[size_t(now.frame) % m_steps.size()] = now;
}

// A turn back goes on from where the body has got to.
float DrawnBody::RemainingTurnAfter(const Step& last, const Step& now) const
{
    const bool isElsewhere = std::abs(now.position.x - last.position.x) > FarthestStep || !m_actor->VisibleMesh();
    const bool isPosed = ShowsOtherSide(*m_actor) || CameraManager::NowAnimationCamera();
    if (isElsewhere || isPosed || m_actor->IsDamaged())
        return 0;
    const float remaining = now.direction == last.direction ? last.remainingTurn : 1 - last.remainingTurn;
    const float seconds = m_actor->IsAttacking() ? HurriedTurnSeconds : TurnSeconds;
    return std::max(remaining - AnimationSpeedOf(*m_actor) * SyncClock::current->m_fixedTime / seconds, 0.0f);
}

// For the fight, whoever is pulled, grabbed or pushed out of the other body is in the new place at once, and whoever
// breaks away in the air is on the ground. A skill that takes its own fighter to another side means it so, but none
// does that in its first frame.
Vec3 DrawnBody::RemainingWayAfter(const Step& last, const Step& now) const
{
    constexpr float MetresPerSecond = 18;
    if (!m_actor->VisibleMesh() || CameraManager::NowAnimationCamera())
        return {};
    const float farthest = MetresPerSecond * SyncClock::current->m_fixedTime;
    const auto remaining = [farthest](float before, float step, bool isMeant) {
        const float way = before + (std::abs(step) > farthest && !isMeant ? step : 0);
        return std::copysign(std::max(std::abs(way) - farthest, 0.0f), way);
    };
    const Vec3 step = last.position - now.position;
    return {remaining(last.remainingWay.x, step.x, last.isAttacking && now.isAttacking),
            remaining(last.remainingWay.y, step.y, m_actor->HasCondition(ActorConditions::Catched)), 0};
}

const DrawnBody::Step* DrawnBody::PresentStep() const
{
    return SyncClock::current->m_enableSync ? StepOf(SyncClock::current->m_currentFrame) : nullptr;
}

float DrawnBody::RemainingTurn() const
{
    const Step* now = PresentStep();
    return now ? now->remainingTurn : 0;
}

// When the frame that was drawn last has run again and put the body elsewhere, the eye still has it in the old place.
void DrawnBody::UpdateCorrection()
{
    // Whoever gets farther than this has vanished or appeared.
    constexpr float Farthest = 2.5f;
    constexpr float Invisible = 0.005f;
    constexpr float MetresPerSecond = 15;
    constexpr float SharePerSecond = 20;
    const Step* now = PresentStep();
    const Step* again = now ? StepOf(std::min(m_lastDrawn.frame, now->frame)) : nullptr;
    if (again)
        m_correction = m_correction + m_lastDrawn.DrawnPosition() - again->DrawnPosition();
    m_lastDrawn = now ? *now : Step();

    const float distance = Length(m_correction);
    if (!again || distance > Farthest || distance < Invisible) {
        m_correction = {};
        return;
    }
    const float way = std::min(distance * SharePerSecond, MetresPerSecond) * Clock::UnscaledDelta();
    m_correction = m_correction * std::max(1 - way / distance, 0.0f);
}

void DrawnBody::OnLateFrame()
{
    DrawInPlace();
    if (!m_actor || !m_actor->m_meshRoot)
        return;
    FindBones();
    UpdateCorrection();
    UpdateTurn();
    UpdateStance();
    const float turn = SmoothStep(m_turn);
    const Motion motion{turn, SmoothStep(SweepOf(*m_actor)), FlightOf(*m_actor), turn > 0 ? 0 : SmoothStep(m_change)};
    const Step* now = PresentStep();
    const Vec3 remainingWay = now ? now->remainingWay : Vec3();

    // Nobody trembles on the way to another place.
    const float tremble = remainingWay == Vec3() ? TrembleOf(*m_actor) : 0;
    const Vec3 way = m_correction + remainingWay;
    if (turn > 0 || tremble != 0 || way != Vec3()) {
        const Transform& root = *m_actor->m_meshRoot.Get();
        const Vec3 offset = Vec3{0, 0, tremble} + m_actor->transform->VectorToLocal(way);
        root.DrawAt(root.LocalPosition() + offset, root.LocalRotation() * Quat::Euler(0, 180 * turn, 0));
        m_isDrawnElsewhere = true;
    }
    if (motion != Motion{})
        DrawLimbs(motion);
    if (m_isLetGo && motion.change > 0)
        DrawInGrip(motion.change);
    if (m_isHeld)
        m_inGrip = DrawnPosture();
    if (!m_bones.empty() && m_bones[0].bone)
        m_lowestDrawn = LowestHeight();
    for (Bone& each : m_bones)
        if (each.bone)
            each.drawn = each.bone->DrawnLocal().rotation;
}

// A knock-out ends the simulated frames, and slow motion may follow. Then the engine's time ends the turn.
void DrawnBody::UpdateTurn()
{
    const bool isSimulated = SyncClock::current->m_enableSync;
    m_turn = isSimulated ? RemainingTurn() : std::max(m_turn - Time::deltaTime() / TurnSeconds, 0.0f);
}

void DrawnBody::UpdateStance()
{
    m_change = std::max(m_change - Time::deltaTime() / (m_isLetGo ? FallSeconds : ChangeSeconds), 0.0f);
    const AnimationState stance = StanceOf(*m_actor);
    const bool wasHeld = std::exchange(m_isHeld, m_actor->HasCondition(ActorConditions::Catched));
    const bool isLetGo = wasHeld && !m_isHeld && !CameraManager::NowAnimationCamera();

    // Whoever rolls or strikes right after a fall gets up first.
    const bool wasFallen = std::exchange(m_isFallen, IsFallen(*m_actor));
    const bool standsUp = wasFallen && !m_isFallen && !m_isHeld && !m_actor->IsDamaged();
    if (stance == m_stance && !isLetGo && !standsUp)
        return;
    m_stance = stance;
    m_isLetGo = isLetGo;
    m_change = stance == AnimationState::None && !isLetGo && !standsUp ? 0 : 1;
    m_lowestBefore = m_lowestDrawn;
    for (Bone& each : m_bones)
        each.before = each.drawn;
}

void DrawnBody::FindBones()
{
    const Transform* model = m_actor->m_trBip001;
    if (m_model == model)
        return;
    m_model = model;
    m_bones.clear();
    if (model)
        AddBonesBelow(*model);
    m_lowestDrawn = LowestHeight();
}

void DrawnBody::AddBonesBelow(const Transform& parent)
{
    for (const Transform* child : parent.Children()) {
        if (!child->object->name.starts_with("Bip001 "))
            continue;
        const std::string& name = child->object->name;
        m_bones.push_back({child, m_model->FindBelow(TwinName(name)), &Bend::Of(name), child->LocalRotation(),
                           child->LocalRotation()});
        AddBonesBelow(*child);
    }
}

// The bodies that look to the two sides are mirror images. So a turn begins with the limbs of both sides exchanged.
void DrawnBody::DrawLimbs(const Motion& motion)
{
    m_isDrawnElsewhere = true;
    const float lowest = LowestHeight();
    const float middleOfTurn = 4 * motion.turn * (1 - motion.turn);
    for (const Bone& each : m_bones) {
        if (!each.bone || !each.twin)
            continue;
        const Bend& bend = *each.bend;
        const float degrees = bend.step * middleOfTurn + bend.sweep * motion.sweep + bend.fall * motion.flight;
        const Quat turned = Slerp(each.bone->LocalRotation(), Mirrored(each.twin->LocalRotation()), motion.turn);
        each.bone->DrawAt(each.bone->LocalPosition(),
                          Slerp(turned * Quat::Euler(degrees, 0, 0), each.before, motion.change));
    }

    // The feet keep their height, or whatever a lying body rests on. Who was thrown into the air comes down first.
    const Transform* pelvis = m_bones.empty() ? nullptr : m_bones[0].bone.Get();
    if (pelvis && (motion.turn > 0 || motion.change > 0)) {
        const float goal = lowest + (m_lowestBefore - lowest) * motion.change;
        const Vec3 sinking{0, goal - LowestHeight(), 0};
        pelvis->DrawAt(pelvis->LocalPosition() + sinking, pelvis->DrawnLocal().rotation);
    }
}

DrawnBody::Posture DrawnBody::DrawnPosture() const
{
    if (m_bones.empty() || !m_bones[0].bone || !m_model)
        return {};
    return {DrawnPoint(*m_bones[0].bone, {}), DrawnPoint(*m_model, {0, 1, 0}) - DrawnPoint(*m_model, {})};
}

// For the fight, whoever is let go stands on the ground at once. Here the body falls from the grip: it turns around its
// pelvis, which comes down.
void DrawnBody::DrawInGrip(float share)
{
    const Transform* root = m_actor->m_meshRoot;
    const Transform* space = root->Parent();
    if (!space)
        return;
    constexpr float DegreesPerRadian = 180 / std::numbers::pi_v<float>;
    const Posture now = DrawnPosture();
    const float lean = std::atan2(Cross(now.up, m_inGrip.up).z, Dot(now.up, m_inGrip.up)) * DegreesPerRadian;
    const Quat turn = Quat::AngleAxis(lean * share, space->DirectionToLocal({0, 0, 1}));
    const Vec3 pelvis = space->PointToLocal(now.pelvis);
    const Vec3 goal = space->PointToLocal(Lerp(now.pelvis, m_inGrip.pelvis, share));
    const auto drawn = root->DrawnLocal();
    root->DrawAt(goal + turn * (drawn.position - pelvis), turn * drawn.rotation);
    m_isDrawnElsewhere = true;
}

float DrawnBody::LowestHeight() const
{
    float lowest = std::numeric_limits<float>::max();
    for (const Bone& each : m_bones)
        if (each.bone)
            lowest = std::min(lowest, DrawnPoint(*each.bone, {}, m_model).y);
    return lowest;
}

void DrawnBody::DrawInPlace()
{
    if (!std::exchange(m_isDrawnElsewhere, false))
        return;
    if (m_actor && m_actor->m_meshRoot)
        m_actor->m_meshRoot->DrawInPlace();
    for (const Bone& each : m_bones)
        if (each.bone)
            each.bone->DrawInPlace();
}
