#pragma once

// Names the layers, builds the root of the interface and opens the scene that the program begins with.
void OpenFirstScene();
