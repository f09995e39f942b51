// Start reading here. App.h runs a program frame by frame. Scenes.h builds its objects (SceneObject.h), whose
// components (Component.h) do all the work, in the callbacks named there. Renderer.h and Camera.h draw the world,
// Body.h and BoxCollider.h move it; the interface is made of UiRect.h, Graphic.h and the widgets beside them.
// src/dev/Demo.cpp shows all of this on a few pages, and tests/engine/Headless.h runs the engine without a window.
#pragma once

#include "engine/App.h"

#include <cstdint>

namespace engine {
class SceneObject;
}

// The phases of a frame, each with the file that has its code. For the engine alone.
namespace engine::frame {

// Start and end of the program.
void ResetClock();             // Clock.cpp: all but the frame index
void ResetInput();             // Input.cpp: nothing is held when the program starts
void ResetUi();                // Ui.cpp: no finger is on the interface
void OpenWindow(AppMode mode); // Window.cpp
void OpenSound(AppMode mode);  // Mixer.cpp
void DestroyScenes();          // Scenes.cpp
void CloseSound();             // Mixer.cpp
void CloseWindow();            // Window.cpp

// A frame, in this order.
void AdvanceClock(std::int64_t microseconds); // Clock.cpp
void PollInput();                             // Input.cpp: events become this frame's readings
void ChangeScene();                           // Scenes.cpp: a requested scene replaces the old one
void StartComponents();                       // Scenes.cpp: OnStart of all that is visible for the first time
// ... the fixed steps that are due, see below
void InterpolateBodies(float share); // PhysicsWorld.cpp: shows bodies between their last two steps (share 1: the last)
void DispatchUiEvents();             // Ui.cpp: pointer, wheel and keys reach the widgets
void FrameComponents();              // Scenes.cpp: OnFrame of all that is visible
void LayoutUi();                     // Ui.cpp: layouts and widgets arrange their parts
void Render();                       // Renderer.cpp: cameras, then the interface; shows the picture
void UpdateSound(float dt);          // Mixer.cpp: voices follow their sources, even without a sound card
void ResumeRoutines();               // Routine.cpp
void ReleaseDestroyed();             // Scenes.cpp

// A fixed step, in this order. After AdvanceFixedClock, InterpolateBodies(1) puts objects where their bodies are.
void AdvanceFixedClock();   // Clock.cpp
void FixedStepComponents(); // Scenes.cpp: OnFixedStep of all that is visible
void StepPhysics(float dt); // PhysicsWorld.cpp: one step of all bodies, then their contacts
void SyncPausedPhysics();   // PhysicsWorld.cpp: instead of StepPhysics at time scale 0

void EndRoutines(SceneObject &owner); // Routine.cpp: for an owner that was hidden or destroyed

} // namespace engine::frame
