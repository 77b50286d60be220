#pragma once
#include "core/ids.h"
#include "engine/base/Event.h"
#include "engine/base/Log.h"
#include "engine/system/Input.h"

#include <functional>
#include <optional>
#include <set>
#include <stdexcept>
#include <string>

namespace bots {
// Plays the running program as a person would: steps its frames, looks at the screen, taps and presses keys. All input
// goes through the engine's devices, so a button that is covered or locked can't be tapped.
//
// A widget is named by the text on it, by its object's name, or by either with the names of objects above it in front:
// "Confirm", "m_btnClose", "P_SystemPopup/m_objOkBtn". Of several that fit, the first that a finger reaches is meant.
class Player {
public:
    // Is thrown when what the player waits for doesn't come. Its text says what that was, and what the screen shows.
    struct Stuck : std::runtime_error {
        using std::runtime_error::runtime_error;
    };

    // The seconds of the game's time after which a wait gives up.
    static constexpr double Patience = 10;

    // With a folder, the player saves there a picture of every view and popup that it reaches, named after its eUIType.
    explicit Player(std::string pictureFolder = {});
    virtual ~Player() = default;

    // Runs after every frame. A test's opponent acts here.
    std::function<void()> afterFrame;

    // Gives the real-time servers a turn, when they run in this process. The frames wait for it now and then, so that
    // no answer comes too late only because its thread had to wait for a processor.
    std::function<void()> letServersWork;

    // Runs whenever the player looks at the screen: before a tap on a widget, and for a picture.
    std::function<void()> onLook;

    void Frames(int32_t count);
    void Wait(double seconds);

    // `what` completes the sentence "waited in vain for ...".
    void WaitUntil(std::string_view what, const std::function<bool()>& isThere, double seconds = Patience);

    // These also wait until no transition or load is under way.
    void WaitFor(eUIType element, double seconds = Patience);
    void WaitFor(SceneType scene, double seconds = Patience);

    void WaitUntilClosed(eUIType element, double seconds = Patience);
    void WaitForText(std::string_view text, double seconds = Patience);

    // Waits until a finger can reach the widget, and taps it. A list is scrolled if the widget lies outside of it.
    void Tap(std::string_view widget);

    // Taps a widget that the caller has found, such as the third cell of a grid.
    void Tap(const SceneObject* widget);

    // Places are pixels from the bottom left.
    virtual void TapAt(Vec2 place);
    void Drag(Vec2 from, Vec2 to);

    // Holds a finger on the widget for that long.
    void Hold(std::string_view widget, double seconds);

    void Press(Key key, int32_t frames = 2);

    // Types a text into the field that has the focus, letter by letter. '\b' is the Backspace key.
    void Type(std::string_view text);

    void Back() { Press(Key::Escape); }

    static bool IsOpen(eUIType element);

    // Whether a label on the screen contains the text.
    static bool Sees(std::string_view text);

    // Where the widget can be tapped now. Returns nothing when there is none, or when no finger reaches it.
    static std::optional<Vec2> PlaceOf(std::string_view widget);

    // Returns the English texts that a label's text may be a translation of. With it, a script names widgets by their
    // English texts whatever the language of the screen is.
    static inline std::function<std::vector<std::string>(const std::string& shown)> englishOf;

    // Saves the screen as `name`.png. Without a folder the player only looks at it.
    void Picture(std::string_view name);

    // Saves the views and popups that are in front and have no picture yet. WaitFor, taps and keys do this by
    // themselves.
    void PictureNewScreens();

    // Returns the errors that were logged since the last call, or also the warnings.
    std::vector<std::string> TakeErrors(LogLevel lowest = LogLevel::Error);

private:
    Vec2 Reach(std::string_view name, const std::function<std::vector<const SceneObject*>()>& candidates);
    void Touch(Vec2 place, int32_t frames);
    void LetServersAnswer();

    std::string m_pictureFolder;
    std::set<eUIType> m_pictured;
    int32_t m_framesWithOpenCalls = 0;
    int32_t m_frames = 0;
    Vec2 m_lastTap;
    std::mutex m_errorsLock;
    std::vector<std::pair<LogLevel, std::string>> m_errors;
    Subscription m_log;
};
} // namespace bots
