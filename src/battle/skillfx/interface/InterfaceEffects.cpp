#include "battle/skillfx/interface/InterfaceEffects.h"

#include "app/ui/UIManager.h"
#include "assets/AssetBundleManager.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/actor/Actor.h"
#include "battle/skillfx/interface/UIUnit_ShowUIStopGame.h"
#include "core/pool/ObjectPoolManager.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/RectTransform.h"

REGISTER(UIUnit_ShowUIStopGame);
REGISTER(SkillEffectUnitBase);
REGISTER(SkillEffectShowUI);
REGISTER(SkillEffectHideAllUI);

SceneObject* SkillEffectUnitBase::UnitTemplate()
{
    if (!m_template && AssetBundleManager::Instance())
        m_template = AssetBundleManager::Instance()->GetAsset<SceneObject>(m_resourcePath);
    return m_template;
}

void SkillEffectUnitBase::ShowUnit()
{
    ReturnUnit();
    if (!UIManager::IsInstantiated())
        return;
    m_ui = ObjectPoolManager::GetSceneObject(UnitTemplate(), {}, false);
    if (!m_ui)
        return;

    m_ui->transform->SetParent(UIManager::Instance->root(), Keep::Local);
    m_ui->transform->ResetLocal();
    if (RectTransform* rect = m_ui->Get<RectTransform>())
        rect->position = {};
    m_ui->SetActive(true);

    if (UIUnit_ShowUIStopGame* unit = m_ui->Get<UIUnit_ShowUIStopGame>()) {
        unit->Owner = Owner();
        unit->MySkill = GetSkill();
        unit->ShowUI();
    }
}

void SkillEffectUnitBase::EndUnit()
{
    if (UIUnit_ShowUIStopGame* unit = m_ui ? m_ui->Get<UIUnit_ShowUIStopGame>() : nullptr)
        unit->EndUI();
    ReturnUnit();
}

void SkillEffectUnitBase::ReturnUnit()
{
    if (SceneObject* unit = std::exchange(m_ui, nullptr))
        ObjectPoolManager::ReturnSceneObject(unit);
}

void SkillEffectUnitBase::EndEffectEmpty()
{
    SkillEffectBase::EndEffectEmpty();
    ReturnUnit();
}

void SkillEffectUnitBase::Release()
{
    SkillEffectBase::Release();
    ReturnUnit();
    m_template = nullptr;
}

void SkillEffectShowUI::EndEffect()
{
    SkillEffectBase::EndEffect();
    EndUnit();
}

void SkillEffectHideAllUI::SetHidden(bool isHidden)
{
    m_hidesInterface = isHidden;
    if (UIManager::IsInstantiated() && UIManager::Instance->m_UICamera)
        UIManager::Instance->m_UICamera->SetEnabled(!isHidden);
}

void SkillEffectHideAllUI::ShowAgain()
{
    if (m_hidesInterface)
        SetHidden(false);
}

void SkillEffectHideAllUI::EndEffectEmpty()
{
    SkillEffectBase::EndEffectEmpty();
    ShowAgain();
}
