#include "battle/entities/stage/CameraWallObject.h"

#include "battle/combat/managers/CameraManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/fighter/Character.h"
#include "battle/ui/cameras/InGameCamera.h"
#include "core/math/FloatCompare.h"

REGISTER(CameraWallObject);

void CameraWallObject::OnCreated()
{
    if (!m_wallLeft || !m_wallRight)
        return;
    m_wallLeft->transform->SetLocalPosition({m_distance, 0, 0});
    m_wallRight->transform->SetLocalPosition({-m_distance, 0, 0});
}

void CameraWallObject::OnLateFrame()
{
    m_ingameCamera = dynamic_cast<InGameCamera*>(CameraManager::Instance()->Current());
    const Character* fighter = InGameManager::View()->currentControlCharacter();
    if (!m_ingameCamera || !fighter)
        return;
    const CameraOneway mode = m_ingameCamera->m_onewayDirection;
    const Vec3 fighterPosition = fighter->transform->Position();
    if (mode != m_prevOneway) {
        ShowWalls(mode);
        transform->SetPosition(fighterPosition);
        m_prevOneway = mode;
    }

    // The rig's cameras look back along z, but the rig itself isn't turned: its right is the left of the screen.
    if (mode == CameraOneway::LeftOnly)
        Trail(fighterPosition, m_ingameCamera->transform->Right());
    else if (mode == CameraOneway::RightOnly)
        Trail(fighterPosition, -m_ingameCamera->transform->Right());
}

void CameraWallObject::ShowWalls(CameraOneway mode)
{
    if (m_wallLeft)
        m_wallLeft->SetActive(mode == CameraOneway::RightOnly || mode == CameraOneway::Fixed);
    if (m_wallRight)
        m_wallRight->SetActive(mode == CameraOneway::LeftOnly || mode == CameraOneway::Fixed);
}

// Follows a fighter who is ahead in `direction`, and never goes back.
void CameraWallObject::Trail(Vec3 fighterPosition, Vec3 direction)
{
    const float lead = Dot(fighterPosition - transform->Position(), direction);
    if (FloatCompare::GreaterOrEqualTo(lead, 0))
        transform->SetPosition(transform->Position() + direction * lead * m_ingameCamera->Speed());
}
