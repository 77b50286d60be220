// The assets that a battle loads ahead, and the views that it keeps at hand. CharacterManager loads the fighters.
#include "app/scenes/LoadManager.h"
#include "app/sound/SoundManager.h"
#include "app/ui/UIManager.h"
#include "assets/AssetBundleManager.h"
#include "battle/combat/PreloadPool.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Pet.h"
#include "battle/entities/visuals/ShaderList.h"
#include "battle/entities/visuals/ShownEffects.h"
#include "battle/ui/hud/UIView_DuelInterface.h"
#include "battle/ui/hud/UIView_ProgressiveInterface.h"
#include "battle/ui/pad/UIView_Controller.h"
#include "battle/ui/results/UIPopup_FinaleEffect.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "core/pool/ObjectPoolManager.h"
#include "core/presentation/particles/AnimatorUpdateModeParticle.h"
#include "core/text/StringDefine.h"
#include "data/model/account/MyInfo.h"
#include "data/model/account/OtherInfo.h"
#include "data/model/account/OtherUser.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/fighters/TeamDeck.h"
#include "data/tables/fighters/CharacterTable.h"
#include "data/tables/fighters/SkillTable.h"
#include "engine/animation/Animator.h"
#include "engine/graphics/Lighting.h"
#include "engine/graphics/Material.h"

void InGameManager::InitializeShaderList()
{
    const auto* original = AssetBundleManager::Instance()->GetAsset<SceneObject>(StringDefine::ShaderListPath);
    const ShaderList* list = original ? original->Get<ShaderList>() : nullptr;
    if (!list)
        return;
    ClearShaderList();
    for (const ShaderList::ShaderData& entry : list->shaderList)
        m_shaderList.emplace_back(entry.shaderName, entry.material);
}

Ref<Material> InGameManager::GetMaterial(std::string_view name) const
{
    const Material* listed = FindMaterial(name);
    return listed ? listed->Copy() : nullptr;
}

Material* InGameManager::FindMaterial(std::string_view name) const
{
    for (const auto& [shaderName, material] : m_shaderList)
        if (shaderName == name && material)
            return material;
    return nullptr;
}

static void PreloadSkills(Actor& actor)
{
    for (Skill* skill : actor.battle->skillList())
        if (skill)
            skill->EffectPreload();
}

void InGameManager::ActiveCharacterPreloadEffect()
{
    SoundManager::Instance()->ReserveQueue();
    if (AssetBundleManager* assets = AssetBundleManager::Instance())
        for (const std::string& path : InGameEffects)
            PreloadPool(assets->GetAsset(path), PreloadCount::Spark);
    for (Character* fighter : {currentControlCharacter(), currentOtherCharacter()}) {
        if (!fighter || !fighter->battle)
            continue;
        if (fighter->animationDriver)
            fighter->animationDriver->BindReactionClips();
        PreloadSkills(*fighter);
        for (Pet* pet : fighter->m_petList)
            if (pet && pet->battle)
                PreloadSkills(*pet);
    }
}

void InGameManager::LoadInGameEffect()
{
    for (const std::string& path : InGameEffects)
        LoadManager::Instance()->AddLoadAsset(LoadAssetType::Object, path);
}

// Leaves out the empty slots and the cards without a table row.
static CharacterData::CardList KnownCardsOf(CharacterData::CardList cards)
{
    std::erase_if(cards, [](const CharacterData::CardPtr& card) { return !card || !card->CharacterTableData; });
    return cards;
}

static CharacterData::CardList CardsOfSelectedDeck()
{
    const CharacterData::DeckPtr deck = MyInfo::Instance()->GetSelectedTeamDeck();
    return deck ? KnownCardsOf(deck->Iter()) : CharacterData::CardList();
}

static void LoadAndKeepTexture(std::string_view path)
{
    LoadManager::Instance()->AddLoadAsset(LoadAssetType::Texture, path, LoadEntryOptions{.dontRemove = true});
}

void InGameManager::LoadMyTeamSkillIcon()
{
    for (const CharacterData::CardPtr& card : CardsOfSelectedDeck())
        for (int32_t skillIndex : card->SkillIndexes())
            if (const SkillProto* skill = TableData::SkillTable::Find(skillIndex))
                LoadAndKeepTexture(skill->iconPath);
}

void InGameManager::LoadMyTeamThumbnail_Small()
{
    for (const CharacterData::CardPtr& card : CardsOfSelectedDeck())
        LoadAndKeepTexture(card->CharacterTableData->ThumbnailSmall());
}

static void LoadSpinesOf(const CharacterData::CardList& cards)
{
    for (const CharacterData::CardPtr& card : cards) {
        const CharacterProto& row = *card->CharacterTableData;
        LoadManager::Instance()->AddLoadAsset(LoadAssetType::SpineCharacter, row.templateSpineAssetName(),
                                              row.templateSpineBundleName());
    }
}

void InGameManager::LoadSpineAll()
{
    LoadSpinesOf(CardsOfSelectedDeck());
    if (const OtherInfo::UserPtr opponent = OtherInfo::Instance()->GetOtherUser())
        LoadSpinesOf(KnownCardsOf(opponent->CharacterIter()));
}

void InGameManager::SetDirectionalLight()
{
    const std::vector<Ref<Light>> lights = World::FindAll<Light>();
    const auto sun =
        std::ranges::find(lights, Light::Kind::Directional, [](const Light* light) { return light->kind; });
    if (sun != lights.end())
        DirectionalLight = *sun;
}

void InGameManager::CreateEffectOnPosition(std::string_view path, Vec3 position, Actor* target)
{
    AssetBundleManager* assets = AssetBundleManager::Instance();
    SceneObject* effect = ShownEffects::Show(assets ? assets->GetAsset(path) : nullptr);
    if (!effect)
        return;
    effect->transform->SetPosition(position);
    effect->SetActive(true);
    if (AnimatorUpdateModeParticle* pace = effect->Get<AnimatorUpdateModeParticle>())
        pace->TargetAnimator = target && target->animationDriver ? target->animationDriver->animator() : nullptr;
}

template <class View>
static View* CachedBattleView(Ref<View>& cache, eUIType type)
{
    if (!cache && UIManager::Instance)
        cache = UIManager::Instance->FindComponent<View>(type);
    return cache;
}

UIView_DuelInterface* InGameManager::DuelInterface() const
{
    return CachedBattleView(m_duelInterfaceView, eUIType::V_DuelInterface_canvas);
}

// --- Nothing calls these yet ---

UIView_Controller* InGameManager::controllerView() const
{
    return CachedBattleView(m_controllerView, eUIType::V_Controller_canvas);
}

UIView_ProgressiveInterface* InGameManager::ProgressiveInterface() const
{
    return CachedBattleView(m_progressiveInterface, eUIType::V_ProgressiveInterface_canvas);
}

UIPopup_FinaleEffect* InGameManager::finaleEffectPopup() const
{
    return UIPopup_FinaleEffect::Instance;
}
