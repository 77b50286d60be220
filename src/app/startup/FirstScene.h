#pragma once

// Defines the layers, reads the packaged texts, creates the UIManager and starts to load the first scene.
void OpenFirstScene();
