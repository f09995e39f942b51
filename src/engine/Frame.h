#pragma once

#include "engine/App.h"

#include <cstdint>

// The stations of a frame, in the order in which App calls them. Each is written in the file of its
// topic; nothing else calls them. While some are still being written the missing ones are weak: App skips them.
namespace engine {
class SceneObject;
}

namespace engine::frame {

// Start and end of the program. Without a window (Headless) both do next to nothing.
[[gnu::weak]] void OpenWindow(AppMode mode); // Window.cpp
[[gnu::weak]] void CloseWindow();            // Window.cpp
[[gnu::weak]] void OpenSound(AppMode mode);  // Mixer.cpp
[[gnu::weak]] void CloseSound();             // Mixer.cpp

void ResetClock();                            // Clock.cpp: all times but the frame index start again
void AdvanceClock(std::int64_t microseconds); // Clock.cpp: a frame begins
void AdvanceFixedClock();                     // Clock.cpp: a fixed step begins

void ResetInput();                        // Input.cpp: nothing is held when the program starts
[[gnu::weak]] void PollInput();           // Input.cpp: window events and fed ones become this frame's readings
void DestroyScenes();                     // Scenes.cpp: at the end of the program
void EndRoutines(SceneObject &owner);     // Routine.cpp: it was switched off
void ChangeScene();                       // Scenes.cpp: a requested scene replaces the old one
void StartComponents();                   // Scenes.cpp: OnStart of all that is new
void FixedStepComponents();               // Scenes.cpp: OnFixedStep of all
void StepPhysics(float dt);               // Physics.cpp: one step of all bodies, then their contacts
void SyncPausedPhysics();                 // Physics.cpp: a fixed step at time scale 0, in which bodies stand still
void InterpolateBodies(float share);      // Physics.cpp: drawn places between the last two steps, 0 to 1
void ResumeFixedRoutines();               // Routine.cpp
[[gnu::weak]] void DispatchUiEvents();    // Ui.cpp: pointer, wheel and keys reach the widgets
void FrameComponents();                   // Scenes.cpp: OnFrame of all
[[gnu::weak]] void LayoutUi();            // Ui.cpp: groups arrange their children
[[gnu::weak]] void Render();              // Renderer.cpp: cameras, then the interface; shows the picture
[[gnu::weak]] void UpdateSound(float dt); // Mixer.cpp: clip times run with the frames where no device does it
void ResumeFrameRoutines();               // Routine.cpp
void ReleaseDestroyed();                  // Scenes.cpp

} // namespace engine::frame
