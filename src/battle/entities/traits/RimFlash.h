#pragma once
#include "battle/Fwd.h"
#include "engine/scene/Component.h"

// Times the flash of an actor's rim light after a hit. It lies on the actor's object, and unlike a routine needs no
// memory for each hit.
class RimFlash : public Component {
public:
    void OnCreated() override;

    // A flash during another one lengthens it.
    void Flash(const Actor& actor);

    // Ends the flash. A charge that glowed before goes on glowing.
    void OnFrame() override;

private:
    // The materials that flash, each with the power that its rim had before.
    std::vector<std::pair<Ref<Material>, float>> m_flashing;

    double m_endTime = 0;
};
