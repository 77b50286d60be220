#pragma once
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"
#include "core/ids.h"
#include "engine/ui/GridCell.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"

#include <memory>
#include <string>
#include <vector>

namespace GameData {
class SkillData;
}

// One skill that can be watched.
class UIUnit_SkillPreviewInfo : public GridCell {
public:
    void UpdateContent(const std::shared_ptr<GameData::SkillData>& data);

    static std::string GetActiveSkillTypeText(ActiveSkillType type);
    Color GetActiveSkillTypeColor(ActiveSkillType type) const;

private:
    Color m_colorActive;
    Color m_colorFinish; // for finishing and ultimate skills; the one above for all others
    std::vector<Ref<Graphic>> m_objColorTarget;
    Child<RawImage> m_rawThumbnail;
    Child<Text> m_txtName;
    Child<Text> m_txtActiveSkillType;
    FIELDS_OF(UIUnit_SkillPreviewInfo, GridCell, m_colorActive, m_colorFinish, m_objColorTarget, m_rawThumbnail,
              m_txtName, m_txtActiveSkillType)
};

// Lists a fighter's skills in front of the stage, and names the one that is being performed.
class UIView_SkillPreview : public UIBase {
public:
    using SkillList = std::vector<std::shared_ptr<GameData::SkillData>>;

    void SetSkillList(SkillList skills);

    // The callback gets the index of the tapped skill's row.
    void SetPreviewCallback(Then<int32_t> onClickPreview) { m_onClickPreview = std::move(onClickPreview); }

    void SetActiveSkillList(bool isActive) { m_skillScrollView->object->SetActive(isActive); }

    void ShowSkillName(std::string skillName);

    void HideSkillName() { m_objSkillName->SetActive(false); }

private:
    void OnClickPreview(int32_t entry);
    void OnClickBack();

    SkillList m_skills;
    Then<int32_t> m_onClickPreview;

    Child<ScrollGrid> m_skillScrollView;
    Child<SceneObject> m_objSkillName;
    Child<Text> m_txtSkillName;
    FIELDS_OF(UIView_SkillPreview, UIBase, m_skillScrollView, m_objSkillName, m_txtSkillName)
    METHODS(UIView_SkillPreview, (OnClickPreview, m_skillScrollView), OnClickBack)
};
