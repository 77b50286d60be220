#pragma once
#include "engine/scene/Routine.h"

// Runs `loadContent`, which must start the asset manager and load the tables, then sets up sound, options, fonts and
// the interface, and enters the lobby with an account that needs no server.
void OpenFirstScene(Routine loadContent);

// Tells the engine the names of the game's layers. Templates use them, so this comes before any is loaded.
void NameLayers();

// Loads the root of the user interface and initialises its UIManager.
Routine OpenUIRoot();
