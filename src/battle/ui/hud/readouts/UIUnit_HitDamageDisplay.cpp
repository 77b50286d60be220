#include "battle/ui/hud/readouts/UIUnit_HitDamageDisplay.h"

#include "core/scene/EngineExts.h"
#include "core/text/StringFormatter.h"
#include "engine/scene/World.h"

REGISTER(UIUnit_HitDamageDisplay);
REGISTER(UIUnit_HitDamageDisplayCell);

void UIUnit_HitDamageDisplayCell::UpdateContent(const HitDamageRecorder::HitDamageInfo& info)
{
    m_txtTitle->text = core::FormatForPlayer("{0}. {1}", index + 1, FormatTag("System.Corvane.HitInfo.Damage.Name"));
    m_txtDamage->text = info.ToString();
    m_txtDamage->color = info.isHit ? m_hitColor : m_missColor;
}

void UIUnit_HitDamageDisplay::OnEnabled()
{
    HitDamageRecorder::Instance()->RegistHitInfoChanged({this, &UIUnit_HitDamageDisplay::OnHitInfoChanged});
}

void UIUnit_HitDamageDisplay::OnDisabled()
{
    if (HitDamageRecorder::IsInstantiated())
        HitDamageRecorder::Instance()->RemoveHitInfoChanged({this, &UIUnit_HitDamageDisplay::OnHitInfoChanged});
}

void UIUnit_HitDamageDisplay::OnHitInfoChanged()
{
    const HitDamageRecorder* recorder = HitDamageRecorder::Instance();
    const HitDamageRecorder::HitDamageInfo last = recorder->GetLastInfo();
    m_txtHitCombo->text = std::to_string(recorder->hitCombo);
    m_txtTotalDamage->text = std::to_string(recorder->totalDamage);
    m_txtCurrentHitDamage->text = last.ToString();
    m_txtCurrentHitDamage->color = last.isHit ? m_hitColor : m_missColor;
    m_scrollView->Relayout();
    m_scrollView->SetContents<UIUnit_HitDamageDisplayCell>(recorder->hitDamageInfos);
}

void UIUnit_HitDamageDisplay::ShowDetail(bool isShown)
{
    m_isDetail = isShown;
    m_objDetailGroup->SetActive(isShown);
    m_objDetailOpenBtn->SetActive(!isShown);
}

void UIUnit_HitDamageDisplay::OnClickDataReset()
{
    HitDamageRecorder* recorder = HitDamageRecorder::Instance();
    recorder->ResetData(recorder->TargetEntityID);
}

// --- Nothing calls these yet ---

void UIUnit_HitDamageDisplay::ActiveByFindScene(bool active)
{
    EngineExts::SafeSetActive(World::Find<UIUnit_HitDamageDisplay>(Which::All), active);
}
