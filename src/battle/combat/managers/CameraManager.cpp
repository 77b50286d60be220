
void CameraManager::SetTarget(BaseEntity*)
{
    return NotBuilt("CameraManager::SetTarget");
}
