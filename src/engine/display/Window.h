#pragma once
#include <cstdint>
#include <string>

// The program's one window. What happens to it becomes Input, and each frame's picture is shown in it.
// Closing it calls Application::Quit. Application::Machine follows its size.
namespace engine {
class FramePainter;

// Where on the display the window opens. Two windows in the middle would hide one another. Windows at the sides also
// share the gamepads out.
enum class WindowSide { Middle, Left, Right };

struct FirstWindow {
    WindowSide side = WindowSide::Middle;

    // The picture that task bars show: a PNG file.
    std::string icon;
};

// Says how Application::Start shall open the window.
void SetFirstWindow(FirstWindow window);

// Hands the window's events to Input. Does nothing without a window.
void ReadWindow();

// Shakes the gamepads that play in the window, where their drivers can.
void ShakePads(int32_t milliseconds);

// Null without a window, and for a window that has no OpenGL context.
FramePainter* WindowPainter();

namespace internal {
// Where no display can be opened, this logs one line and the program goes on without a window.
// Where the window gets no OpenGL context, it logs one line too, and the window stays empty.
void OpenWindow();

void CloseWindow();
bool HasWindow();

// Whether SDL 2 is only a layer over SDL 3, as on newer systems.
bool IsLayerOverSdl3();

// The painter of a program without a window. The first call makes its context. Null where there is no driver.
FramePainter* OffscreenPainter();

// A thread has one current context, so this painter gives way when a window opens.
void CloseOffscreenPainter();
} // namespace internal
} // namespace engine
