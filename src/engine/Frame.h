#pragma once

#include "engine/App.h"

// The stations of a frame, in the order in which App calls them. Each is written in the file of its
// topic; nothing else calls them.
namespace engine::frame {

// Start and end of the program. Without a window (Headless) both do next to nothing.
void OpenWindow(AppMode mode);  // Window.cpp
void CloseWindow();             // Window.cpp
void OpenSound(AppMode mode);   // Mixer.cpp
void CloseSound();              // Mixer.cpp

void PollInput();               // Input.cpp: window events and fed ones become this frame's readings
void ChangeScene();             // Scenes.cpp: a requested scene replaces the old one
void StartComponents();         // Scenes.cpp: OnStart of all that is new
void FixedStepComponents();     // Scenes.cpp: OnFixedStep of all
void StepPhysics(float dt);     // Physics.cpp: one step of all bodies, then their contacts
void SyncPausedPhysics();       // Physics.cpp: a fixed step at time scale 0, in which bodies stand still
void InterpolateBodies(float share); // Physics.cpp: drawn places between the last two steps, 0 to 1
void ResumeFixedRoutines();     // Routine.cpp
void DispatchUiEvents();        // Ui.cpp: pointer, wheel and keys reach the widgets
void FrameComponents();         // Scenes.cpp: OnFrame of all
void LayoutUi();                // Ui.cpp: groups arrange their children
void Render();                  // Renderer.cpp: cameras, then the interface; shows the picture
void UpdateSound(float dt);     // Mixer.cpp: clip times run with the frames where no device does it
void ResumeFrameRoutines();     // Routine.cpp
void ReleaseDestroyed();        // Scenes.cpp

} // namespace engine::frame
