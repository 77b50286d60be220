#include "engine/display/Window.h"

#include "engine/audio/Audio.h"
#include "engine/audio/Mixer.h"
#include "engine/base/Log.h"
#include "engine/base/Systems.h"
#include "engine/display/FramePainter.h"
#include "engine/display/Keyboard.h"
#include "engine/system/Application.h"
#include "engine/system/Input.h"
#include "engine/system/SystemInternal.h"
#include "engine/ui/DrawList.h"

#include <array>
#include <ranges>

#include <GLES2/gl2ext.h>
#include <SDL.h>
#include <SDL_image.h>
#include <dlfcn.h>

namespace engine {
namespace {
struct Pad {
    SDL_GameController* controller = nullptr;
    SDL_JoystickID id = -1;
};

struct Finger {
    SDL_TouchID device = 0;
    SDL_FingerID id = 0;
};

constexpr Finger Mouse{-1, -1};
constexpr int32_t LeastWindowWidth = 640;
constexpr int32_t LeastWindowHeight = 360;

SDL_Window* s_window = nullptr;
SDL_GLContext s_context = nullptr;
FramePainter::Quality s_quality = FramePainter::Quality::Fast;
FirstWindow s_first;

// CloseWindow destroys the painter. The program's end does not, because the driver may be gone by then.
FramePainter* s_painter = nullptr;

// The pads that play in this window.
std::vector<Pad> s_pads;

// Each pad that is connected, and in which of two windows it plays.
std::map<SDL_JoystickID, WindowSide> s_padSides;

std::vector<std::optional<Finger>> s_fingers; // by the number that Input gives them: the lowest that is free
bool s_isFull = false, s_isTyping = false, s_isMinimised = false;

// --- Pads: A, B, X, Y, L1, R1, L2, R2, left and right stick as buttons 0 to 9; cross and left stick as one pair of
// axes ---
constexpr SDL_GameControllerButton PadButtons[] = {SDL_CONTROLLER_BUTTON_A,
                                                   SDL_CONTROLLER_BUTTON_B,
                                                   SDL_CONTROLLER_BUTTON_X,
                                                   SDL_CONTROLLER_BUTTON_Y,
                                                   SDL_CONTROLLER_BUTTON_LEFTSHOULDER,
                                                   SDL_CONTROLLER_BUTTON_RIGHTSHOULDER,
                                                   SDL_CONTROLLER_BUTTON_INVALID,
                                                   SDL_CONTROLLER_BUTTON_INVALID,
                                                   SDL_CONTROLLER_BUTTON_LEFTSTICK,
                                                   SDL_CONTROLLER_BUTTON_RIGHTSTICK};
constexpr int32_t LeftTrigger = 6, RightTrigger = 7;
constexpr int16_t LeastPull = 16000;

Key ButtonKey(size_t button)
{
    return Key(int32_t(Key::JoystickButton0) + int32_t(button));
}

// An event names its button with a byte, and newer versions of SDL tell of more buttons than have a name here.
using ForEachButton = std::array<int32_t, 256>;

// By how many pads each button is held.
ForEachButton s_holders{};

// How often each button went down since the last frame.
ForEachButton s_presses{};

// A tool that remaps a pad adds a second one, which repeats each press.
void GoDown(uint8_t button)
{
    if (s_holders[button]++ == 0)
        ++s_presses[button];
}

void GoUp(uint8_t button)
{
    s_holders[button] = std::max(s_holders[button] - 1, 0);
}

int32_t PressesOf(SDL_GameControllerButton button)
{
    return button == SDL_CONTROLLER_BUTTON_INVALID ? 0 : s_presses[size_t(button)];
}

// A button that is let go before the frame reads its pad has been pressed all the same.
bool IsPressed(SDL_GameController* pad, SDL_GameControllerButton button)
{
    return PressesOf(button) > 0 || SDL_GameControllerGetButton(pad, button);
}

void PullTrigger(const SDL_ControllerAxisEvent& event)
{
    const bool isLeft = event.axis == SDL_CONTROLLER_AXIS_TRIGGERLEFT;
    if ((isLeft || event.axis == SDL_CONTROLLER_AXIS_TRIGGERRIGHT) && event.value > LeastPull)
        Input::PutKey(ButtonKey(isLeft ? LeftTrigger : RightTrigger), true);
}

// `less` is the first of two buttons of the cross: up or left.
float Direction(SDL_GameController* pad, SDL_GameControllerAxis axis, SDL_GameControllerButton less)
{
    constexpr float DeadZone = 0.25f; // a stick at rest must read as exactly 0
    const int cross = IsPressed(pad, SDL_GameControllerButton(less + 1)) - IsPressed(pad, less);
    const float stick = SDL_GameControllerGetAxis(pad, axis) / 32767.0f;
    const float moved = std::max(std::abs(stick) - DeadZone, 0.0f) / (1 - DeadZone);
    return cross ? cross : std::copysign(moved, stick);
}

bool IsPulled(SDL_GameController* pad, SDL_GameControllerAxis trigger)
{
    return SDL_GameControllerGetAxis(pad, trigger) > LeastPull;
}

// Several pads work as one.
void ReadPads()
{
    if (s_pads.empty())
        return;
    std::array<bool, std::size(PadButtons)> held{};
    Vec2 stick;
    for (const Pad& pad : s_pads) {
        for (size_t i = 0; i < held.size(); ++i)
            held[i] |= IsPressed(pad.controller, PadButtons[i]);
        held[LeftTrigger] |= IsPulled(pad.controller, SDL_CONTROLLER_AXIS_TRIGGERLEFT);
        held[RightTrigger] |= IsPulled(pad.controller, SDL_CONTROLLER_AXIS_TRIGGERRIGHT);
        stick.x += Direction(pad.controller, SDL_CONTROLLER_AXIS_LEFTX, SDL_CONTROLLER_BUTTON_DPAD_LEFT);
        stick.y -= Direction(pad.controller, SDL_CONTROLLER_AXIS_LEFTY, SDL_CONTROLLER_BUTTON_DPAD_UP);
    }
    for (size_t i = 0; i < held.size(); ++i) {
        // Each press counts, also when a slow frame holds several. Before it, the button was up.
        for (int32_t press = PressesOf(PadButtons[i]); press > 0; --press) {
            Input::PutKey(ButtonKey(i), false);
            Input::PutKey(ButtonKey(i), true);
        }
        Input::PutKey(ButtonKey(i), held[i]);
    }
    s_presses = {};
    Input::PutAxis("Axis5", stick.x);
    Input::PutAxis("Axis6", stick.y); // up is positive
}

void TellPads()
{
    std::vector<std::string> names;
    for (const Pad& pad : s_pads) {
        const char* name = SDL_GameControllerName(pad.controller);
        names.push_back(name ? name : "");
    }
    Input::PutJoysticks(std::move(names));
}

// Two windows share the pads out. Both hear of the same pads in the same order, so they agree on each.
void OpenPad(int index)
{
    const SDL_JoystickID id = SDL_JoystickGetDeviceInstanceID(index);
    const size_t onTheLeft = std::ranges::count(s_padSides | std::views::values, WindowSide::Left);
    const WindowSide side = onTheLeft * 2 > s_padSides.size() ? WindowSide::Right : WindowSide::Left;
    const bool isNew = s_padSides.emplace(id, side).second;
    const bool playsHere = s_first.side == WindowSide::Middle || s_first.side == side;
    SDL_GameController* controller = isNew && playsHere ? SDL_GameControllerOpen(index) : nullptr;
    if (!controller)
        return;
    s_pads.push_back({controller, id});
    TellPads();
}

void ReportUnknownPad(int index)
{
    if (SDL_IsGameController(index))
        return;
    char id[33];
    SDL_JoystickGetGUIDString(SDL_JoystickGetDeviceGUID(index), id, sizeof(id));
    Log::Info("No buttons are known of the gamepad {}. SDL_GAMECONTROLLERCONFIG can name them", id);
}

void ClosePad(SDL_JoystickID id)
{
    s_padSides.erase(id);
    const auto pad = std::find_if(s_pads.begin(), s_pads.end(), [&](const Pad& each) { return each.id == id; });
    if (pad == s_pads.end())
        return;
    SDL_GameControllerClose(pad->controller);
    s_pads.erase(pad);
    TellPads();
    if (!s_pads.empty())
        return;
    s_holders = s_presses = {};
    for (size_t i = 0; i < std::size(PadButtons); ++i)
        Input::PutKey(ButtonKey(i), false);
    Input::PutAxis("Axis5", 0);
    Input::PutAxis("Axis6", 0);
}

// --- Fingers ---
Vec2 WindowSize()
{
    int width = 0;
    int height = 0;
    SDL_GetWindowSize(s_window, &width, &height);
    return {float(width), float(height)};
}

// Where the picture lies in a window of that size: in the middle, and as large as fits. The window isn't resized for
// it: a window manager refuses that when the window is maximised or tiled, and SDL doesn't tell.
Rect PictureArea(Vec2 window)
{
    const Device& screen = Application::Machine();
    const float scale = std::min(window.x / std::max(screen.width, 1), window.y / std::max(screen.height, 1));
    const Vec2 size{std::max(std::round(screen.width * scale), 1.0f),
                    std::max(std::round(screen.height * scale), 1.0f)};
    return {std::floor((window.x - size.x) / 2), std::floor((window.y - size.y) / 2), size.x, size.y};
}

// Converts a place in the window, from its top left, to pixels of the screen from the bottom left.
Vec2 OnScreen(Vec2 fromTop)
{
    const Device& screen = Application::Machine();
    const Rect area = PictureArea(WindowSize());
    return {(fromTop.x - area.x) * screen.width / area.width,
            screen.height - (fromTop.y - area.y) * screen.height / area.height};
}

// Converts a part of the screen to a part of the window, from its top left.
SDL_Rect InWindow(const Rect& part)
{
    const Device& screen = Application::Machine();
    const Rect area = PictureArea(WindowSize());
    const float scale = area.width / screen.width;
    return {int(area.x + part.x * scale), int(area.y + (screen.height - part.y - part.height) * scale),
            int(part.width * scale), int(part.height * scale)};
}

void Point(Finger finger, Vec2 fromTop, bool down)
{
    auto place = std::find_if(s_fingers.begin(), s_fingers.end(), [&](const auto& each) {
        return each && each->device == finger.device && each->id == finger.id;
    });
    if (place == s_fingers.end()) {
        if (!down)
            return;
        place = std::find(s_fingers.begin(), s_fingers.end(), std::nullopt);
        if (place == s_fingers.end())
            place = s_fingers.insert(place, finger);
        else
            *place = finger;
    }
    Input::PutTouch(int32_t(place - s_fingers.begin()), OnScreen(fromTop), down);
    if (!down)
        place->reset();
}

void Point(const SDL_TouchFingerEvent& finger, bool down)
{
    Point({finger.touchId, finger.fingerId}, {finger.x * WindowSize().x, finger.y * WindowSize().y}, down);
}

void Click(const SDL_MouseButtonEvent& button)
{
    const bool down = button.state == SDL_PRESSED;
    constexpr int32_t order[] = {0, 0, 2, 1, 3, 4}; // the right one is the second
    if (button.button < std::size(order))
        Input::PutKey(Key(int32_t(Key::Mouse0) + order[button.button]), down);
    if (button.button == SDL_BUTTON_LEFT)
        Point(Mouse, {float(button.x), float(button.y)}, down);
}

void Move(const SDL_MouseMotionEvent& motion)
{
    internal::TypedNow().pointer = OnScreen({float(motion.x), float(motion.y)});
    if (motion.state & SDL_BUTTON_LMASK)
        Point(Mouse, {float(motion.x), float(motion.y)}, true);
}

// --- The window ---
// A window that is higher than 4:3 keeps dark bars above and below the picture. Scenes and screens are made for wide
// ones, and would be cut off at the sides. On a scaled display of Wayland, the window has more pixels than its size
// says.
void FillWindow()
{
    int width = 0;
    int height = 0;
    SDL_GL_GetDrawableSize(s_window, &width, &height);
    Device& machine = Application::Machine();
    machine.width = width;
    machine.height = std::min(height, std::max(width * 3 / 4, 1));
    machine.safeArea = {0, 0, float(machine.width), float(machine.height)};
    Application::windowResized.Raise();
}

// SDL also calls a window restored that was maximised and not minimised. The program hears only of real changes.
void Minimise(bool isMinimised)
{
    if (std::exchange(s_isMinimised, isMinimised) == isMinimised)
        return;
    Mixer::Pause(isMinimised && !Application::Machine().runsInBackground);
    Application::paused.Raise(isMinimised);
}

void ReopenLostSound()
{
    if (!Mixer::IsOpen())
        AudioSource::ResetDevice();
}

// Whether a device has vanished that isn't known to be the open one.
bool s_hasDeviceVanished = false;

// SDL may keep a device open whose sound server is gone:
// - PipeWire's device asks for no more sound.
// - As a layer over SDL 3, SDL 2 lets any other device ask on for nobody, and only tells that some device has vanished.
//
// With other drivers than PipeWire's, a device that stops asking is merely suspended. To close it would hold up the
// game until it resumes.
bool IsSoundLost()
{
    if (!Mixer::IsOpen())
        return true;
    if (SDL_GetCurrentAudioDriver() == std::string_view("pipewire"))
        return !Mixer::IsPlaying();
    return s_hasDeviceVanished && Mixer::IsPlaying() && internal::IsLayerOverSdl3();
}

// Nothing tells of the devices of a sound server that has been restarted, and newer versions of SDL reach them only
// after a new start, which fails while the server is away. The driver stays the same: another one could take the sound
// card from the server. A machine without sound devices is spared the time that this takes.
void ReconnectToSoundServer()
{
    static std::string driver;
    const char* running = SDL_GetCurrentAudioDriver(); // null after a start that has failed
    if (running)
        driver = running;
    const bool mayHaveDevices = !running || Mixer::IsOpen() || SDL_GetNumAudioDevices(/*iscapture=*/0) > 0;
    if (!IsSoundLost() || driver.empty() || !mayHaveDevices)
        return;
    s_hasDeviceVanished = false;
    Mixer::Close();
    if (SDL_AudioInit(driver.c_str()) == 0)
        ReopenLostSound();
}

void TakeWindowEvent(const SDL_WindowEvent& event)
{
    switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
        // A full screen shows the size that was asked for.
        if (!s_isFull && event.data1 > 0 && event.data2 > 0)
            FillWindow();
        break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
        // In one of two windows, somebody plays on with a pad.
        if (s_first.side == WindowSide::Middle)
            Application::focusLost.Raise();
        break;
    case SDL_WINDOWEVENT_FOCUS_GAINED: ReconnectToSoundServer(); break;
    case SDL_WINDOWEVENT_MINIMIZED: Minimise(true); break;
    case SDL_WINDOWEVENT_MAXIMIZED:
    case SDL_WINDOWEVENT_RESTORED: Minimise(false); break;
    }
}

void FollowMachine()
{
    const bool isFull = Application::Machine().fullScreen;
    if (std::exchange(s_isFull, isFull) != isFull)
        SDL_SetWindowFullscreen(s_window, isFull ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

// There is none after the only one has been switched off. SDL 2 then crashes when it waits for the display on Wayland,
// or tells an input method on an X server where the text is.
bool HasMonitor()
{
    return SDL_GetNumVideoDisplays() > 0;
}

// The input method is on only while something is being written.
void FollowTyping()
{
    const std::optional<Rect> typingArea = HasMonitor() ? internal::TypingArea() : std::nullopt;
    if (typingArea) {
        const SDL_Rect area = InWindow(*typingArea);
        SDL_SetTextInputRect(&area);
    }
    if (typingArea.has_value() == s_isTyping)
        return;
    s_isTyping = typingArea.has_value();
    if (!s_isTyping)
        return SDL_StopTextInput();
    SDL_StartTextInput();

    // An input method now also delivers what it was composing when the player left a field. That counts already.
    SDL_PumpEvents();
    SDL_FlushEvents(SDL_TEXTEDITING, SDL_TEXTINPUT);
}

void TakeEvent(const SDL_Event& event)
{
    switch (event.type) {
    case SDL_QUIT: Application::Quit(); break;
    case SDL_WINDOWEVENT: TakeWindowEvent(event.window); break;
    case SDL_KEYDOWN:
    case SDL_KEYUP: TakeKey(event.key, s_isTyping); break;
    case SDL_KEYMAPCHANGED: ReadKeyboardLayout(); break;
    case SDL_TEXTINPUT: TakeTypedText(event.text.text, /*isInOrder=*/internal::IsLayerOverSdl3()); break;
    case SDL_TEXTEDITING: internal::PutUnfinishedText(event.edit.text); break;
    case SDL_TEXTEDITING_EXT:
        internal::PutUnfinishedText(event.editExt.text);
        SDL_free(event.editExt.text);
        break;
    case SDL_MOUSEWHEEL:
        internal::TypedNow().wheel.x += event.wheel.preciseX;
        internal::TypedNow().wheel.y += event.wheel.preciseY;
        break;
    case SDL_MOUSEMOTION: Move(event.motion); break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP: Click(event.button); break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION: Point(event.tfinger, true); break;
    case SDL_FINGERUP: Point(event.tfinger, false); break;
    case SDL_JOYDEVICEADDED: ReportUnknownPad(event.jdevice.which); break;
    case SDL_CONTROLLERDEVICEADDED: OpenPad(event.cdevice.which); break;
    case SDL_CONTROLLERDEVICEREMOVED: ClosePad(event.cdevice.which); break;
    case SDL_CONTROLLERBUTTONDOWN: GoDown(event.cbutton.button); break;
    case SDL_CONTROLLERBUTTONUP: GoUp(event.cbutton.button); break;
    case SDL_CONTROLLERAXISMOTION: PullTrigger(event.caxis); break;
    case SDL_AUDIODEVICEREMOVED:
        if (event.adevice.iscapture)
            break;
        if (!Mixer::IsDevice(event.adevice.which)) {
            s_hasDeviceVanished = true;
            break;
        }
        // The game's sounds reopen the device themselves. To open it twice would hold up the game.
        Mixer::Close();
        AudioSource::deviceChanged.Raise(true);
        ReopenLostSound();
        break;
    case SDL_AUDIODEVICEADDED:
        if (!event.adevice.iscapture)
            ReopenLostSound();
        break;
    }
}
} // namespace

// Where there is none SDL draws into the void, which is of use only to whoever asks for it.
static bool HasDisplay()
{
    return SDL_GetCurrentVideoDriver() != std::string_view("offscreen") || SDL_GetHint(SDL_HINT_VIDEODRIVER);
}

// The first size fits the display and leaves room for a title bar. At a side the window takes half of the display, so
// that its neighbour stays in view.
static SDL_Rect FirstPlace()
{
    constexpr int32_t TitleBarHeight = 40;
    const Device& machine = Application::Machine();
    SDL_Rect window{SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, machine.width, machine.height};
    SDL_Rect display{};
    if (SDL_GetDisplayUsableBounds(0, &display) != 0)
        return window;
    const int32_t widest = std::min(s_first.side == WindowSide::Middle ? display.w : display.w / 2,
                                    (display.h - TitleBarHeight) * machine.width / machine.height);
    if (widest < window.w) {
        window.w = std::max(widest, LeastWindowWidth);
        window.h = window.w * machine.height / machine.width;
    }
    if (s_first.side == WindowSide::Left)
        window.x = display.x;
    if (s_first.side == WindowSide::Right)
        window.x = display.x + display.w - window.w;
    return window;
}

static void ShowIcon()
{
    if (s_first.icon.empty())
        return;
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> icon(IMG_Load(s_first.icon.c_str()),
                                                                        SDL_FreeSurface);
    if (icon)
        SDL_SetWindowIcon(s_window, icon.get());
}

static SDL_Window* CreateWindow(uint32_t flags)
{
    const std::string& title = internal::StartOptions().title;
    const SDL_Rect place = FirstPlace();
    Application::SetResolution(place.w, place.h, /*fullScreen=*/false);
    return SDL_CreateWindow(title.empty() ? program_invocation_short_name : title.c_str(), place.x, place.y, place.w,
                            place.h, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | flags);
}

// The window itself needs no depth buffer: only finished frames are drawn into it.
static bool CreateWindowWithContext()
{
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    for (const SDL_GLattr channel : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE})
        SDL_GL_SetAttribute(channel, 8);
    s_window = CreateWindow(SDL_WINDOW_OPENGL);
    s_context = s_window ? SDL_GL_CreateContext(s_window) : nullptr;
    return s_context != nullptr;
}

// Old graphics cards, and those of some virtual machines, know no OpenGL ES 3, and some X servers no GLX. Mesa can draw
// on the processor instead. With EGL, it decides that for each window. SDL turns to EGL only when it starts anew.
static bool CreateWindowWithoutGraphicsCard()
{
    constexpr const char* Choice = "LIBGL_ALWAYS_SOFTWARE";
    if (s_window)
        SDL_DestroyWindow(s_window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
    SDL_InitSubSystem(SDL_INIT_VIDEO);
    setenv(Choice, "1", /*overwrite=*/1);
    const bool hasContext = CreateWindowWithContext();
    unsetenv(Choice); // a browser that the program opens still uses the card
    return hasContext;
}

static void CreateWindowWithPainter()
{
    internal::CloseOffscreenPainter();
    if (!CreateWindowWithContext() && !CreateWindowWithoutGraphicsCard()) {
        Log::Error("There is no OpenGL ES 3, so the program runs without pictures: {}", SDL_GetError());
        s_window = s_window ? s_window : CreateWindow(0);
        return;
    }

    // The picture's colours are meant for the screen as they are. Some drivers would take them for linear light and
    // brighten them on their way into the window.
    if (SDL_GL_ExtensionSupported("GL_EXT_sRGB_write_control"))
        glDisable(GL_FRAMEBUFFER_SRGB_EXT);
    s_painter = new FramePainter;
    s_quality = gl::IsSoftware() ? FramePainter::Quality::Fast : FramePainter::Quality::Smooth;
}

// Without a sound card, ALSA prints a line for each device that it tries. Ours says the same in one.
static void SilenceSoundSystem()
{
    using Handler = void (*)(const char*, int, const char*, int, const char*, ...);

    struct Quiet {
        static void Ignore(const char*, int, const char*, int, const char*, ...) {}
    };

    static void* const library = dlopen("libasound.so.2", RTLD_NOW);
    if (void* setHandler = library ? dlsym(library, "snd_lib_error_set_handler") : nullptr)
        reinterpret_cast<int (*)(Handler)>(setHandler)(Quiet::Ignore);
}

void SetFirstWindow(FirstWindow window)
{
    s_first = std::move(window);
}

void internal::OpenWindow()
{
    if (s_window)
        return;
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // the click that chooses the window counts as well
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1"); // a long composition comes in one piece

    // For newer versions of SDL, a pen is a mouse and a finger at once, and each of its taps would count twice.
    SDL_SetHint("SDL_PEN_TOUCH_EVENTS", "0");

    if (s_first.side != WindowSide::Middle) {
        // Only one of two windows has the focus, and somebody plays in the other.
        SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1");

        // On Wayland, which newer versions of SDL prefer, no program can choose where its window opens, and many
        // desktops put one in front of the other. Most of them offer X11 as well.
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11,wayland");
    }

    // What task bars and volume controls call the program.
    if (const std::string& title = internal::StartOptions().title; !title.empty()) {
        SDL_SetHint(SDL_HINT_APP_NAME, title.c_str());
        SDL_setenv("SDL_VIDEO_X11_WMCLASS", title.c_str(), 0);
        SDL_setenv("SDL_VIDEO_WAYLAND_WMCLASS", title.c_str(), 0);
    }

    // On a scaled display of Wayland, newer versions of SDL would take the window's size for pixels, and open a much
    // smaller one.
    SDL_setenv("SDL_VIDEO_WAYLAND_SCALE_TO_DISPLAY", "0", 0);

    if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0 && HasDisplay())
        CreateWindowWithPainter();
    if (!s_window) {
        Log::Info("No display can be opened, so the program runs without a window");
        return CloseWindow();
    }
    SDL_SetWindowMinimumSize(s_window, LeastWindowWidth, LeastWindowHeight);
    ShowIcon();
    SDL_StopTextInput();
    OpenKeyboard();
    FillWindow();
    SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER); // tells of each pad that is there already
    SilenceSoundSystem();
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0)
        Mixer::Open();
    else
        Log::Info("No sound: {}", SDL_GetError());
}

void internal::CloseWindow()
{
    Mixer::Close();
    Mixer::Pause(false); // the window may have been minimised
    CloseKeyboard();
    for (const Pad& pad : s_pads)
        SDL_GameControllerClose(pad.controller);
    s_pads.clear();
    s_padSides.clear();
    s_holders = s_presses = {};
    s_fingers.clear();
    delete std::exchange(s_painter, nullptr);
    if (s_context)
        SDL_GL_DeleteContext(std::exchange(s_context, nullptr));
    if (s_window)
        SDL_DestroyWindow(std::exchange(s_window, nullptr));
    s_isFull = s_isTyping = s_isMinimised = false;
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool internal::HasWindow()
{
    return s_window != nullptr;
}

bool internal::IsLayerOverSdl3()
{
    // SDL 2 itself never comes so far.
    constexpr Uint8 FirstPatchOfLayer = 50;
    SDL_version version;
    SDL_GetVersion(&version);
    return version.patch >= FirstPatchOfLayer;
}

void ShakePads(int32_t milliseconds)
{
    constexpr Uint16 strength = 0x6000;
    for (const Pad& pad : s_pads)
        SDL_GameControllerRumble(pad.controller, strength, strength, Uint32(std::max(milliseconds, 0)));
}

FramePainter* WindowPainter()
{
    return s_painter;
}

// Set when a frame has waited for the display so long that nobody can see the window: it is on another workspace, or
// covered. Holds until the window has the focus.
static bool s_isUnseen = false;

// A desktop shows the frames of a window that nobody sees only about once a second, and waiting for them would hold up
// a match, for the opponent too. On an X server, such a window stops waiting until it has the focus again. On Wayland,
// where no frame is ever torn, only the window with the focus waits, also in a program that uses X11 there.
static bool WaitsForDisplay(bool hasFocus)
{
    if (!HasMonitor())
        return false;
    const bool isOnWayland =
        SDL_GetCurrentVideoDriver() == std::string_view("wayland") || std::getenv("WAYLAND_DISPLAY");
    return hasFocus || (!isOnWayland && !s_isUnseen);
}

void ShowFrame()
{
    if (!s_painter || s_isMinimised || !s_painter->Paint(s_quality))
        return;
    int width = 0;
    int height = 0;
    SDL_GL_GetDrawableSize(s_window, &width, &height);
    const Vec2 window{float(width), float(height)};

    // Some drivers wait when a frame is begun, and others when it is done.
    constexpr Uint64 longestWait = 500; // milliseconds
    const Uint64 start = SDL_GetTicks64();
    const bool hasFocus = SDL_GetWindowFlags(s_window) & SDL_WINDOW_INPUT_FOCUS;
    s_painter->ShowInWindow(window, PictureArea(window));
    SDL_GL_SetSwapInterval(WaitsForDisplay(hasFocus));
    SDL_GL_SwapWindow(s_window);
    s_isUnseen = !hasFocus && (s_isUnseen || SDL_GetTicks64() - start > longestWait);
}

void ReadWindow()
{
    if (!s_window)
        return;
    FollowKeyboardLayout();
    for (SDL_Event event; SDL_PollEvent(&event);)
        TakeEvent(event);
    ReadPads();
    FollowMachine();
    FollowTyping();
}
} // namespace engine
