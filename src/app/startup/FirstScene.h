#pragma once
#include "engine/scene/Routine.h"

// Runs `loadContent`, which must start the asset manager and load the tables, then opens the first scene.
void OpenFirstScene(Routine loadContent);

// Tells the engine the names of the game's layers. Templates use them, so this comes before any is loaded.
void NameLayers();

// Loads the root of the user interface and initialises its UIManager.
Routine OpenUIRoot();
