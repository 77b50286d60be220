#include "battle/entities/animation/ActorAnimationDriver.h"

#include "app/messages/MessageDispatcher.h"
#include "assets/AssetBundleManager.h"
#include "battle/entities/fighter/Pet.h"
#include "core/ids/battle.h"
#include "core/math/FloatCompare.h"
#include "core/text/StringDefine.h"
#include "core/text/ToolsIds.h"
#include "core/time/SyncClock.h"
#include "core/time/Time.h"
#include "engine/base/Assert.h"
#include "engine/math/Random.h"

REGISTER(ActorAnimationDriver);

// Returns the Hash of the state's name, or 0 for a state outside the table.
static int32_t HashOfStateName(AnimationState state)
{
    static const auto hashes = [] {
        std::array<int32_t, ActorAnimationDriver::StateCount> all{};
        [[maybe_unused]] const auto hasPlace = [&](const EnumName& name) { return name.value < std::ssize(all); };
        ASSERT(std::ranges::all_of(NamesOf(AnimationState{}), hasPlace), "raise StateCount for the new AnimationState");
        for (size_t index = 0; index < all.size(); ++index)
            all[index] = Hash(Ombrine::Tools::GetAnimationStateName(static_cast<AnimationState>(index)));
        return all;
    }();
    const auto index = static_cast<size_t>(state);
    return index < hashes.size() ? hashes[index] : 0;
}

ActorAnimationDriver::ActorAnimationDriver()
{
    m_slotNumbers.fill(-1);
    m_flagNumbers.fill(-1);
}

void ActorAnimationDriver::Initialize()
{
    m_owner = object->Get<Actor>();
    InitializeAnimatorController(nullptr, {});
    if (!m_stunClip)
        m_stunClip = GetAnimationClip(StringDefine::Stun);
    m_state.IsInputSkillCasting = false;
}

void ActorAnimationDriver::InitializeAnimatorController(AnimatorController* controller,
                                                        std::string_view animationSetName)
{
    if (m_owner && m_owner->m_meshRoot)
        m_animator = m_owner->m_meshRoot->object->FindBelow<Animator>();
    if (m_owner && m_owner->m_meshRoot && !m_animator)
        m_animator = m_owner->m_meshRoot->object->FindBelow<Animator>(Which::All);
    if (!m_animator)
        return;

    if (controller)
        m_controller = controller;
    else if (!m_controller)
        m_controller = m_animator->Controller();
    if (!m_controller)
        return;

    if (!animationSetName.empty())
        LoadAnimationSet(animationSetName);
    BindAnimator();
    FillSlots();
    m_state.speedList.clear();
    SortAnimationClipArray();
}

void ActorAnimationDriver::InitializeAnimatorController(std::string_view animatorControllerName,
                                                        std::string_view animatorControllerPath,
                                                        std::string_view animationSetName)
{
    InitializeAnimatorController(GetAnimatorController(animatorControllerName, animatorControllerPath),
                                 animationSetName);
}

AnimatorController* ActorAnimationDriver::GetAnimatorController(std::string_view animatorControllerName,
                                                                std::string_view animatorControllerPath)
{
    AssetBundleManager* assets = AssetBundleManager::Instance();
    if (!assets)
        return nullptr;
    return assets->GetAsset<AnimatorController>(fmt::format("{0}/{1}", animatorControllerPath, animatorControllerName));
}

// Looks up the slots and parameters once, so that no step has to.
void ActorAnimationDriver::BindAnimator()
{
    if (m_animator->Controller() != m_controller)
        m_animator->SetController(m_controller);
    m_animator->mode = Animator::Mode::FixedStep;
    m_animationRoot = m_animator->transform;

    for (size_t state = 0; state < StateCount; ++state)
        m_slotNumbers[state] = m_animator->SlotNumber(NameOf(static_cast<AnimationState>(state)));
    for (size_t flag = 0; flag < AnimatorFlagCount; ++flag)
        m_flagNumbers[flag] = m_animator->ParameterNumber(NameOf(static_cast<AnimatorFlag>(flag)));
    for (int32_t layer = static_cast<int32_t>(m_state.lastState.size()); layer < m_animator->LayerCount(); ++layer)
        m_state.lastState.push_back(0);
}

void ActorAnimationDriver::FillSlots()
{
    for (Data& data : m_animationsMechanim) {
        data.stateNameHash = data.StateHash();
        const auto state = static_cast<size_t>(GetAnimationStateByAniName(data.name));
        if (state < StateCount)
            m_animationHash[state] = data.stateNameHash;
        m_animator->SetClip(data.name, data.clip);
    }
}

AnimationState ActorAnimationDriver::GetAnimationStateByAniName(std::string_view aniName)
{
    return Ombrine::Tools::GetEnum(aniName, AnimationState::None);
}

void ActorAnimationDriver::SortAnimationClipArray()
{
    std::erase_if(m_damageVariation, [](const Ref<AnimationClip>& clip) { return !clip; });
}

// Animator::SetClip binds the clip, whatever the slot. SetSlotClip doesn't.
void ActorAnimationDriver::BindClip(AnimationClip* clip)
{
    if (!m_animator || !clip)
        return;
    AnimationClip* held = SlotClip(AnimationState::Stun);
    m_animator->SetClip(NameOf(AnimationState::Stun), clip);
    SetSlotClip(AnimationState::Stun, held);
}

void ActorAnimationDriver::BindReactionClips()
{
    for (AnimationClip* clip :
         {m_grabStand, m_grabStand_front, m_grabStand_back, m_grabStand_root, m_grabDamaged, m_stunDamaged})
        BindClip(clip);
    for (AnimationClip* clip : m_damageVariation)
        BindClip(clip);
}

// Lets go of all clips, so that their bundles can be unloaded.
void ActorAnimationDriver::Release()
{
    IActorAnimation::Release();
    for (Ref<AnimationClip>* clip : {&m_grabStand, &m_grabStand_front, &m_grabStand_back, &m_grabStand_root,
                                     &m_grabDamaged, &m_stunDamaged, &m_knockBack, &m_knockDown, &m_stunClip})
        *clip = nullptr;
    m_damageVariation.clear();
    m_animationsMechanim.clear();
    m_animationSets.clear();
    m_animationHash = {};
    m_state.lastState.clear();
    m_state.speedList.clear();
    m_animator = nullptr;
    m_controller = nullptr;
    m_owner = nullptr;
}

void ActorAnimationDriver::OnDestroyed()
{
    if (m_animator)
        m_animator->SetController(nullptr);
    Release();
}

void ActorAnimationDriver::LocalUpdate()
{
    if (!m_animator)
        return;
    const float dt = m_state.normalUpdate ? Time::deltaTime() : Time::unscaledDeltaTime();
    m_animator->Update(dt);
    if (FloatCompare::LessThan(0, dt))
        NextAnimationPlay();
}

void ActorAnimationDriver::NextAnimationPlay()
{
    NextAnimationPlayUpdate();
    for (size_t layer = 0; layer < m_state.lastState.size(); ++layer)
        UpdateAnimationState(static_cast<int32_t>(layer));
}

// The owner may start another state in answer to these messages. That one is announced in the next step.
void ActorAnimationDriver::UpdateAnimationState(int32_t layer)
{
    if (!m_animator || layer < 0 || layer >= m_animator->LayerCount() || layer >= std::ssize(m_state.lastState))
        return;
    const int32_t last = m_state.lastState[layer];
    const int32_t current = m_animator->now.layers[layer].state;
    m_state.previousState = GetStateFromNameHash(last);
    if (current == last)
        return;

    if (const Data* ended = FindData(last))
        SendAnimMessage(TelegramMessage::Animation::EndAnimation, *ended);
    if (const Data* started = FindData(current))
        SendAnimMessage(TelegramMessage::Animation::StartAnimation, *started);
    m_state.lastState[layer] = current;
}

bool ActorAnimationDriver::IsIgnoreTransitionState() const
{
    return !m_owner || m_owner->HasCondition(ActorConditions::Catched);
}

void ActorAnimationDriver::SendAnimMessage(TelegramMessage_Animation eAnimState, const Data& cTarget)
{
    if (!m_owner)
        return;
    const auto state = static_cast<int32_t>(GetStateFromNameHash(cTarget.StateHash()));
    MessageDispatcher::DispatchMessage(0, m_owner->entityID(), eAnimState, state);
}

void ActorAnimationDriver::StepZero()
{
    if (m_animator)
        m_animator->Update(0);
}

const ActorAnimationDriver::Data* ActorAnimationDriver::FindData(int32_t hash) const
{
    const auto found = std::ranges::find(m_animationsMechanim, hash, &Data::StateHash);
    return hash == 0 || found == m_animationsMechanim.end() ? nullptr : &*found;
}

bool ActorAnimationDriver::ChangeState(AnimationState state)
{
    const Data* data = FindData(StateHash(state));
    return data && ChangeState(state, data->clip);
}

bool ActorAnimationDriver::PlayAnimation(AnimationClip* clip, int32_t layer, float normalizedTime, float animationSpeed)
{
    if (!m_animator)
        return false;
    SetSlotClip(m_state.currentState, clip);
    m_state.baseAnimationSpeed = animationSpeed;
    StepZero();
    PlayAnimation(m_state.currentState, layer, normalizedTime);
    return true;
}

void ActorAnimationDriver::PlayAnimation(std::string_view aniName, int32_t layer, float normalizedTime)
{
    PlayState(Hash(aniName), layer, normalizedTime);
}

void ActorAnimationDriver::PlayAnimation(AnimationState state, int32_t layer, float normalizedTime)
{
    PlayState(HashOfStateName(state), layer, normalizedTime);
}

void ActorAnimationDriver::PlayState(int32_t hash, int32_t layer, float normalizedTime)
{
    if (!m_animator)
        return;
    m_animator->Play(hash, layer, normalizedTime);
    m_animator->Update(0);
}

void ActorAnimationDriver::SetAnimation(AnimationState eState, AnimationClip* clip)
{
    SetSlotClip(eState, clip);
    StepZero();
}

int32_t ActorAnimationDriver::SlotOf(AnimationState state) const
{
    const auto index = static_cast<size_t>(state);
    return m_animator && index < StateCount ? m_slotNumbers[index] : -1;
}

AnimationClip* ActorAnimationDriver::SlotClip(AnimationState slot) const
{
    const int32_t number = SlotOf(slot);
    return number < 0 ? nullptr : m_animator->now.clips[number].Get();
}

void ActorAnimationDriver::SetSlotClip(AnimationState slot, AnimationClip* clip)
{
    if (const int32_t number = SlotOf(slot); number >= 0)
        m_animator->now.clips[number] = clip;
}

void ActorAnimationDriver::SwapSlotClip(AnimationState slot, AnimationClip* clip)
{
    if (clip)
        SetSlotClip(slot, clip);
}

size_t ActorAnimationDriver::PickVariation(AnimationState state, AnimationState random, AnimationState first,
                                           size_t count)
{
    ASSERT(count > 0, "there is no variation to pick");
    if (state != random)
        return std::min(static_cast<size_t>(state) - static_cast<size_t>(first), count - 1);
    if (SyncClock::current->m_enableSync)
        Random::Battle.Seed(SyncClock::current->m_currentFrame);
    return Random::Battle.Range(0, static_cast<int32_t>(count));
}

AnimationClip* ActorAnimationDriver::PickDamageVariation(AnimationState state) const
{
    if (m_damageVariation.empty())
        return nullptr;
    return m_damageVariation[PickVariation(state, AnimationState::Damage, AnimationState::DamageType1,
                                           m_damageVariation.size())];
}

AnimationClip* ActorAnimationDriver::StunClipFor(AnimationState state) const
{
    switch (state) {
    case AnimationState::Damage:
    case AnimationState::DamageType1:
    case AnimationState::DamageType2:
    case AnimationState::DamageType3: return PickDamageVariation(state);
    case AnimationState::KnockBack: return m_knockBack;
    case AnimationState::KnockDown: return m_knockDown;
    case AnimationState::Stun: return m_stunClip;
    case AnimationState::StunDamage: return m_stunDamaged;
    case AnimationState::GrabStand: return m_grabStand;
    case AnimationState::Grab_Stand_Front: return m_grabStand_front;
    case AnimationState::Grab_Stand_Back: return m_grabStand_back;
    case AnimationState::Grab_Stand_Root: return m_grabStand_root;
    default: return nullptr;
    }
}

void ActorAnimationDriver::OnStun(AnimationState state)
{
    SwapSlotClip(AnimationState::Stun, StunClipFor(state));
    SetBool(AnimatorFlag::Stun, true);
    PlayAnimation(AnimationState::Stun);
}

void ActorAnimationDriver::RestoreStunAnimation(bool animatorUpdate)
{
    if (!m_stunClip)
        m_stunClip = GetAnimationClip(StringDefine::Stun);
    SetSlotClip(AnimationState::Stun, m_stunClip);
    if (animatorUpdate)
        StepZero();
}

const Animator::Layer* ActorAnimationDriver::FindLayer(int32_t hash) const
{
    const Animator* animator = m_animator;
    if (!animator || hash == 0)
        return nullptr;
    for (const Animator::Layer& layer : animator->now.layers)
        if (layer.state == hash)
            return &layer;
    return nullptr;
}

bool ActorAnimationDriver::IsPlaying(AnimationState state) const
{
    return FindLayer(StateHash(state));
}

bool ActorAnimationDriver::IsPlaying(std::span<const AnimationState> states) const
{
    return std::ranges::any_of(states, [this](AnimationState state) { return IsPlaying(state); });
}

bool ActorAnimationDriver::IsMoving() const
{
    using enum ids::Ombrine_AnimationState;
    return IsPlaying({Run, Back_Walk, Back_Step, Walk});
}

bool ActorAnimationDriver::IsKnockDown() const
{
    using enum ids::Ombrine_AnimationState;
    return IsPlaying({Float_End, KnockBack, KnockDown});
}

bool ActorAnimationDriver::IsDownRecovery() const
{
    return IsPlaying({AnimationState::Down_Recover, AnimationState::KnockDown_Recover});
}

bool ActorAnimationDriver::IsDamaged() const
{
    using enum ids::Ombrine_AnimationState;
    return IsPlaying({Damage, DamageType1, DamageType2, DamageType3}) || IsFloatBounce() || IsDown();
}

bool ActorAnimationDriver::IsFloatBounce() const
{
    using enum ids::Ombrine_AnimationState;
    return IsPlaying({Float_Start, Float_Start1, Float_Start2, Float_Start3, Float_Bounce, Float_End});
}

bool ActorAnimationDriver::IsCurrentAnimation(std::string_view name) const
{
    return m_animator && !name.empty() && m_animator->now.layers[0].state == Hash(name);
}

bool ActorAnimationDriver::IsCurrentAnimation(AnimationState state) const
{
    const int32_t hash = HashOfStateName(state);
    return m_animator && hash != 0 && m_animator->now.layers[0].state == hash;
}

float ActorAnimationDriver::GetAnimationNormalizedTime(std::string_view name) const
{
    const Animator::Layer* layer = FindLayer(Hash(name));
    return layer ? layer->time : -1;
}

float ActorAnimationDriver::GetAnimationNormalizedTime(AnimationState state) const
{
    const Animator::Layer* layer = FindLayer(StateHash(state));
    return layer ? layer->time : -1;
}

float ActorAnimationDriver::GetCurrentNormalizedTime(int32_t layer) const
{
    if (!m_animator || layer < 0 || layer >= std::ssize(m_animator->now.layers))
        return 0;
    return m_animator->now.layers[layer].time;
}

AnimationClip* ActorAnimationDriver::GetCurrentClipInfo() const
{
    for (int32_t layer = 0; m_animator && layer < m_animator->LayerCount(); ++layer)
        if (AnimationClip* clip = m_animator->CurrentClip(layer))
            return clip;
    return nullptr;
}

AnimationState ActorAnimationDriver::GetStateFromNameHash(int32_t hash) const
{
    const auto found = std::ranges::find(m_animationHash, hash);
    if (found == m_animationHash.end())
        return AnimationState::MAX;
    return static_cast<AnimationState>(found - m_animationHash.begin());
}

AnimationClip* ActorAnimationDriver::GetAnimationClip(AnimationState state) const
{
    return ContainsKey(state) ? SlotClip(state) : nullptr;
}

AnimationClip* ActorAnimationDriver::GetAnimationClip(std::string_view name) const
{
    const auto found = std::ranges::find(m_animationsMechanim, name, &Data::name);
    return found == m_animationsMechanim.end() ? nullptr : found->clip.Get();
}

bool ActorAnimationDriver::GetBool(AnimatorFlag flag) const
{
    const int32_t number = m_flagNumbers[static_cast<size_t>(flag)];
    return number >= 0 && m_animator && m_animator->now.parameters[number] != 0;
}

void ActorAnimationDriver::SetBool(AnimatorFlag flag, bool val)
{
    const int32_t number = m_flagNumbers[static_cast<size_t>(flag)];
    if (number >= 0 && m_animator)
        m_animator->now.parameters[number] = val ? 1 : 0;
}

float ActorAnimationDriver::GetFloat(std::string_view param) const
{
    return m_animator ? m_animator->Get(param) : 0;
}

void ActorAnimationDriver::SetFloat(std::string_view param, float val)
{
    if (m_animator)
        m_animator->Set(param, val);
}

void ActorAnimationDriver::EnableAniamtor(bool enable)
{
    if (m_animator)
        m_animator->SetEnabled(enable);
    if (!m_owner)
        return;
    for (Pet* pet : m_owner->m_petList)
        if (pet && pet->animationDriver)
            pet->animationDriver->EnableAniamtor(enable);
}

Animator::Mode ActorAnimationDriver::GetAnimatorUpdateMode(bool normal)
{
    if (SyncClock::current->m_enableSync)
        return Animator::Mode::Frame;
    return normal ? Animator::Mode::FixedStep : Animator::Mode::Unscaled;
}

bool ActorAnimationDriver::LoadAnimationSet(int32_t index)
{
    if (index < 0 || index >= std::ssize(m_animationSets))
        return false;
    CloneAnimationSet(m_animationsMechanim, m_animationSets[index].animList);
    if (m_animator)
        for (const Data& data : m_animationsMechanim)
            m_animator->SetClip(data.name, data.clip);
    return true;
}

bool ActorAnimationDriver::LoadAnimationSet(std::string_view name)
{
    const std::vector<Data>* set = FindAnimationSet(name);
    if (set)
        CloneAnimationSet(m_animationsMechanim, *set);
    return set;
}

std::vector<ActorAnimationDriver::Data>* ActorAnimationDriver::FindAnimationSet(std::string_view name)
{
    const auto found = std::ranges::find(m_animationSets, name, &AnimationSet::name);
    return found == m_animationSets.end() ? nullptr : &found->animList;
}

// --- Nothing calls these yet ---

void ActorAnimationDriver::PlayAnimationTrigger(std::string_view aniName)
{
    PlayAnimation(aniName);
    SetBool(aniName, false);
}

std::string ActorAnimationDriver::GetCurrentAnimationName() const
{
    const AnimationClip* clip = GetCurrentClipInfo();
    return clip ? clip->name : std::string();
}

bool ActorAnimationDriver::ContainsParameter(std::string_view name) const
{
    return m_animator && m_animator->ParameterNumber(name) >= 0;
}

void ActorAnimationDriver::SetUpdateMode(Animator::Mode mode)
{
    if (m_animator)
        m_animator->mode = mode;
}

bool ActorAnimationDriver::SaveAnimationSet(int32_t index)
{
    if (index < 0 || index >= std::ssize(m_animationSets))
        return false;
    CloneAnimationSet(m_animationSets[index].animList, m_animationsMechanim);
    return true;
}

bool ActorAnimationDriver::SaveAnimationSet(std::string_view name)
{
    std::vector<Data>* set = FindAnimationSet(name);
    if (set)
        CloneAnimationSet(*set, m_animationsMechanim);
    return set;
}
