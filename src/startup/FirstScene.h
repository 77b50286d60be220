#pragma once
// Begins the game with its intro. The engine must have started, and ProgramSettings must name the servers.
void OpenFirstScene();

// Tells the engine the names of the game's layers. Templates use them, so this comes before any is loaded.
void NameLayers();
