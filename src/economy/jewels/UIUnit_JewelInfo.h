#pragma once
#include "app/ui/UIBase.h"
#include "economy/controllers/Equipment.h"
#include "engine/scene/Child.h"

class UIUnit_SocketGrade;

// Shows a jewel, what it adds to its stat, and what a socket makes of that.
class UIUnit_JewelInfo : public UIBase {
public:
    // The grade 0 stands for no socket.
    void SetData(const GameData::ControllerJewelData& jewel, int32_t socketGrade);

private:
    void SetStatInfo(const GameData::ControllerJewelData& jewel);
    void SetSocketInfo(const GameData::ControllerJewelData& jewel, int32_t grade);

    Child<RawImage> m_rawIcon;
    Child<RawImage> m_rawMiniIcon;
    Child<SceneObject> m_objSealed;
    Child<SceneObject> m_objNFT;
    Child<Text> m_txtTokenId;
    Child<Text> m_txtLevel;
    Child<Text> m_txtJewelStat1;
    Child<Text> m_txtJewelStat2;
    Child<SceneObject> m_objSocketInfo;
    Child<UIUnit_SocketGrade> m_imgSocketGrade;
    Child<Text> m_txtSocketGrade;
    Child<Text> m_txtSocketRate;
    Child<Text> m_txtSocketStat;
    FIELDS_OF(UIUnit_JewelInfo, UIBase, m_rawIcon, m_rawMiniIcon, m_objSealed, m_objNFT, m_txtTokenId, m_txtLevel,
              m_txtJewelStat1, m_txtJewelStat2, m_objSocketInfo, m_imgSocketGrade, m_txtSocketGrade, m_txtSocketRate,
              m_txtSocketStat)
};
