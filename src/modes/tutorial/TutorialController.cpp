#include "modes/tutorial/TutorialController.h"

#include "core/diagnostics/NotBuilt.h"

void TutorialController::Init()
{
    return NotBuilt("TutorialController::Init");
}

void TutorialController::Start()
{
    return NotBuilt("TutorialController::Start");
}

void TutorialController::Update()
{
    return NotBuilt("TutorialController::Update");
}

bool TutorialController::IsEscapeWaitStep()
{
    return NotBuilt("TutorialController::IsEscapeWaitStep", false);
}
