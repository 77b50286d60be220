#include "bots/Player.h"

#include "app/scenes/LoadManager.h"
#include "app/scenes/SceneManager.h"
#include "app/ui/UIManager.h"
#include "assets/AssetBundleManager.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "engine/base/Log.h"
#include "engine/display/Display.h"
#include "engine/services/Http.h"
#include "engine/system/Application.h"
#include "engine/system/SystemInternal.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiInternal.h"
#include "net/NetworkManager.h"
#include "net/realtime/transport/CVoriRidEngineService.h"
#include "net/web/NetworkRequest.h"
#include "net/web/WebPipeline.h"

#include <filesystem>
#include <thread>

namespace bots {
namespace {
using Toolkit = engine::internal::Ui;

constexpr int32_t StepsPerSecond = 60;

// Whether the names of the path stand on objects above this one, in that order. Objects in between don't matter.
bool LiesBelow(const Transform& start, std::string_view path)
{
    for (const Transform* above = start.Parent(); above && !path.empty(); above = above->Parent()) {
        const size_t slash = path.rfind('/');
        if (above->object->name == path.substr(slash + 1))
            path = slash == path.npos ? "" : path.substr(0, slash);
    }
    return path.empty();
}

bool Reads(const Text& label, const std::function<bool(const std::string& text)>& isMeant)
{
    return isMeant(label.text) || (Player::englishOf && std::ranges::any_of(Player::englishOf(label.text), isMeant));
}

bool IsCalled(const SceneObject& object, std::string_view name)
{
    const Text* label = object.Get<Text>();
    return object.name == name || (label && Reads(*label, [&](const std::string& text) { return text == name; }));
}

std::vector<const SceneObject*> WidgetsCalled(std::string_view name)
{
    const size_t slash = name.rfind('/');
    std::vector<const SceneObject*> widgets;
    for (const Ref<RectTransform>& rect : World::FindAll<RectTransform>()) {
        const bool fitsPath = slash != name.npos && IsCalled(*rect->object, name.substr(slash + 1)) &&
                              LiesBelow(*rect->transform, name.substr(0, slash));
        if (fitsPath || IsCalled(*rect->object, name))
            widgets.push_back(rect->object);
    }
    return widgets;
}

Vec2 MiddleOf(const RectTransform& rect)
{
    const Rect area = Toolkit::AreaOf(rect);
    return {area.x + area.width / 2, area.y + area.height / 2};
}

// The object that hears of a tap on this one.
const SceneObject* TapTakerOf(const SceneObject& object)
{
    const auto* handler = dynamic_cast<const Component*>(object.FindAbove<TapHandler>().Get());
    return handler ? handler->object : nullptr;
}

std::optional<Vec2> ReachablePlace(const SceneObject& widget)
{
    const RectTransform* rect = widget.Get<RectTransform>();
    if (!rect || !widget.IsActiveInHierarchy())
        return std::nullopt;
    const Vec2 middle = MiddleOf(*rect);
    const Transform* hit = Toolkit::Hit(middle);
    if (hit && TapTakerOf(widget) && TapTakerOf(*hit->object) == TapTakerOf(widget))
        return middle;
    for (; hit; hit = hit->Parent())
        if (hit == widget.transform)
            return middle;
    return std::nullopt;
}

std::optional<Vec2> FirstReachablePlace(const std::vector<const SceneObject*>& widgets)
{
    for (const SceneObject* widget : widgets)
        if (const std::optional<Vec2> place = ReachablePlace(*widget))
            return place;
    return std::nullopt;
}

// The drag that brings a widget outside of its list nearer to the list's middle.
std::optional<std::pair<Vec2, Vec2>> ScrollTowards(const std::vector<const SceneObject*>& widgets)
{
    for (const SceneObject* widget : widgets) {
        const ScrollArea* list = widget->FindAbove<ScrollArea>();
        if (!list)
            continue;
        const RectTransform& window = *list->object->Get<RectTransform>();
        const Rect area = Toolkit::AreaOf(window);
        const Vec2 middle = MiddleOf(window);
        const Vec2 away = MiddleOf(*widget->Get<RectTransform>()) - middle;
        const Transform* hit = Toolkit::Hit(middle);
        const bool isOutside = std::abs(away.x) >= area.width / 2 || std::abs(away.y) >= area.height / 2;
        if (!isOutside || !hit || hit->object->FindAbove<ScrollArea>() != list)
            continue;
        const Vec2 step{std::clamp(away.x, -area.width / 2, area.width / 2),
                        std::clamp(away.y, -area.height / 2, area.height / 2)};
        return std::pair(middle, middle - step);
    }
    return std::nullopt;
}

bool IsAtRest()
{
    const bool isLoading = LoadManager::IsInstantiated() && LoadManager::Instance()->IsLoadingInProgress();
    return !isLoading && !SceneManager::IsEnteringScene();
}

// What can't be counted like the HTTP calls: the unpacking of downloads, and the answers of the real-time servers.
bool WaitsForAThread()
{
    const Ref<AssetBundleManager> assets = AssetBundleManager::Instance();
    const Ref<UIManager> ui = UIManager::Instance;
    const bool logsIn = SceneManager::IsCurrentScene(SceneType::Login) && NetworkManager::IsConnect();
    return logsIn || (assets && assets->IsUnpackWorking()) || (ui && ui->bShowLoadingIndicator());
}

// The busy indicator is off for a frame between two requests, and the next one's would swallow a tap made then.
bool IsBetweenRequests()
{
    return NetworkManager::HasWEB() && !NetworkManager::WEB<WebPipeline>()->IsIdle() &&
           !NetworkRequest::m_onNetworkError;
}

std::vector<eUIType> OpenElements()
{
    std::vector<eUIType> open;
    for (int32_t type = 0; type < static_cast<int32_t>(eUIType::UI_COUNT_MAX); ++type)
        if (Player::IsOpen(static_cast<eUIType>(type)))
            open.push_back(static_cast<eUIType>(type));
    return open;
}

std::string DescribeScreen()
{
    std::string description =
        fmt::format("scene {}{}, open:", NameOf(SceneManager::currentSceneType()), IsAtRest() ? "" : " (loading)");
    for (const eUIType element : OpenElements())
        description += fmt::format(" {}", NameOf(element));
    description += "; texts:";
    for (const Ref<Text>& label : World::FindAll<Text>())
        if (!label->text.empty())
            description += fmt::format(" \"{}\"", label->text);
    return description;
}
} // namespace

Player::Player(std::string pictureFolder) : m_pictureFolder(std::move(pictureFolder))
{
    m_log = Log::written.Subscribe([this](LogLevel level, std::string line) {
        const std::lock_guard guard(m_errorsLock);
        if (level >= LogLevel::Warning)
            m_errors.emplace_back(level, std::move(line));
    });
}

std::vector<std::string> Player::TakeErrors(LogLevel lowest)
{
    const std::lock_guard guard(m_errorsLock);
    std::vector<std::string> lines;
    for (auto& [level, line] : std::exchange(m_errors, {}))
        if (level >= lowest)
            lines.push_back(std::move(line));
    return lines;
}

// --- Waiting ---

void Player::Frames(int32_t count)
{
    for (; count > 0; --count) {
        Application::Step(1.0 / StepsPerSecond);
        LetServersAnswer();
        if (afterFrame)
            afterFrame();
    }
}

// Steps run far ahead of real time, in which the servers' threads work, and their answers must not time out. So a frame
// lasts until the open calls are done, and at most as long as a real one. A server that stays silent for long is taken
// to be meant to, and the frames speed up again.
void Player::LetServersAnswer()
{
    using namespace std::chrono;
    constexpr int32_t FramesPerTurn = 4;
    if (letServersWork && ++m_frames % FramesPerTurn == 0) {
        VoriRidEngine::CVoriRidEngineService::AwaitSocketThread();
        letServersWork();
    }
    constexpr int32_t MostSlowFrames = 2 * StepsPerSecond;
    if (Http::OpenCalls() == 0) {
        m_framesWithOpenCalls = 0;
        if (WaitsForAThread())
            std::this_thread::sleep_for(milliseconds(2));
        return;
    }
    const auto longest =
        ++m_framesWithOpenCalls > MostSlowFrames ? milliseconds(1) : milliseconds(1000 / StepsPerSecond);
    const auto end = steady_clock::now() + longest;
    while (Http::OpenCalls() > 0 && steady_clock::now() < end)
        std::this_thread::sleep_for(microseconds(100));
    if (Http::OpenCalls() == 0)
        m_framesWithOpenCalls = 0;
}

void Player::Wait(double seconds)
{
    Frames(static_cast<int32_t>(std::ceil(seconds * StepsPerSecond)));
}

// On a busy machine the frames can run out before a server's thread has had its turn. So a wait gives up only after a
// few more seconds in real time.
void Player::WaitUntil(std::string_view what, const std::function<bool()>& isThere, double seconds)
{
    constexpr int32_t FramesOfGrace = 5 * StepsPerSecond;
    const double frames = seconds * StepsPerSecond;
    for (int32_t frame = 0; !isThere(); ++frame) {
        if (frame > frames + FramesOfGrace) {
            Picture("stuck");
            throw Stuck(fmt::format("waited in vain for {} - {}", what, DescribeScreen()));
        }
        if (frame > frames)
            std::this_thread::sleep_for(std::chrono::milliseconds(1000 / StepsPerSecond));
        Frames(1);
    }
}

void Player::WaitFor(eUIType element, double seconds)
{
    WaitUntil(NameOf(element), [&] { return IsOpen(element) && IsAtRest(); }, seconds);
    PictureNewScreens();
}

void Player::WaitFor(SceneType scene, double seconds)
{
    WaitUntil(NameOf(scene), [&] { return SceneManager::IsCurrentScene(scene) && IsAtRest(); }, seconds);
    PictureNewScreens();
}

void Player::WaitUntilClosed(eUIType element, double seconds)
{
    WaitUntil(fmt::format("{} to close", NameOf(element)), [&] { return !IsOpen(element); }, seconds);
}

void Player::WaitForText(std::string_view text, double seconds)
{
    WaitUntil(fmt::format("the text \"{}\"", text), [&] { return Sees(text); }, seconds);
}

// --- Input ---

Vec2 Player::Reach(std::string_view name, const std::function<std::vector<const SceneObject*>()>& candidates)
{
    constexpr int32_t MostDrags = 30;
    PictureNewScreens();
    std::optional<Vec2> place;
    int32_t drags = 0;
    int32_t framesHeldBack = 0;
    WaitUntil(fmt::format("\"{}\" to be within reach", name), [&] {
        place = FirstReachablePlace(candidates());
        if (const auto drag = place || drags == MostDrags ? std::nullopt : ScrollTowards(candidates())) {
            ++drags;
            Drag(drag->first, drag->second);
        }
        return place && !Display::KeepsPicture() && (!IsBetweenRequests() || ++framesHeldBack > StepsPerSecond);
    });

    // Where the last tap was, a person looks first what there is now.
    constexpr double look = 1; // seconds
    constexpr float sameSpot = 50;
    if (std::hypot(place->x - m_lastTap.x, place->y - m_lastTap.y) < sameSpot)
        Wait(look);

    // The widget may have come with a screen of its own, and still be moving into place.
    PictureNewScreens();
    if (onLook)
        onLook();
    return FirstReachablePlace(candidates()).value_or(*place);
}

void Player::Touch(Vec2 place, int32_t frames)
{
    Input::PutTouch(0, place, true);
    Frames(frames);
    Input::PutTouch(0, place, false);
    Frames(2);
}

void Player::Tap(std::string_view widget)
{
    TapAt(Reach(widget, [&] { return WidgetsCalled(widget); }));
}

void Player::Tap(const SceneObject* widget)
{
    if (!widget)
        throw Stuck("there is no such widget - " + DescribeScreen());
    const Ref<const SceneObject> target = widget;
    TapAt(Reach(std::string(widget->name),
                [&] { return target ? std::vector{target.Get()} : std::vector<const SceneObject*>(); }));
}

void Player::TapAt(Vec2 place)
{
    Touch(place, 2);
    m_lastTap = place;
}

void Player::Hold(std::string_view widget, double seconds)
{
    Touch(Reach(widget, [&] { return WidgetsCalled(widget); }), static_cast<int32_t>(seconds * StepsPerSecond));
}

void Player::Drag(Vec2 from, Vec2 to)
{
    constexpr int32_t Steps = 8;
    for (int32_t step = 0; step <= Steps; ++step) {
        Input::PutTouch(0, from + (to - from) * (static_cast<float>(step) / Steps), true);
        Frames(1);
    }

    // The finger rests before it lifts, so that a list doesn't roll on.
    Touch(to, 12);
}

void Player::Press(Key key, int32_t frames)
{
    PictureNewScreens();
    Input::PutKey(key, true);
    Frames(frames);
    Input::PutKey(key, false);
    Frames(2);
}

void Player::Type(std::string_view text)
{
    while (!text.empty()) {
        const auto isFollowing = [](char byte) { return (byte & 0xC0) == 0x80; };
        const auto next = std::find_if_not(text.begin() + 1, text.end(), isFollowing);
        const std::string letter(text.begin(), next);
        text.remove_prefix(letter.size());
        if (letter == "\b") {
            Press(Key::Backspace);
        } else {
            engine::internal::PutText(letter);
            Frames(1);
        }
    }
}

// --- Looking ---

bool Player::IsOpen(eUIType element)
{
    return UIManager::Instance && UIManager::Instance->IsOpenUI(element);
}

bool Player::Sees(std::string_view text)
{
    return std::ranges::any_of(World::FindAll<Text>(), [&](const Ref<Text>& label) {
        return label->IsEnabled() &&
               Reads(*label, [&](const std::string& each) { return each.find(text) != std::string::npos; });
    });
}

std::optional<Vec2> Player::PlaceOf(std::string_view widget)
{
    return FirstReachablePlace(WidgetsCalled(widget));
}

void Player::Picture(std::string_view name)
{
    if (onLook)
        onLook();
    if (m_pictureFolder.empty())
        return;
    std::filesystem::create_directories(m_pictureFolder);
    const std::string file = fmt::format("{}/{}.png", m_pictureFolder, name);
    if (!Display::SaveFrame(file))
        Log::Error("{} can't be written", file);
}

void Player::PictureNewScreens()
{
    if (m_pictureFolder.empty() || !IsAtRest())
        return;

    // What a popup covers gets its picture when it is in front.
    std::vector<eUIType> fresh = OpenElements();
    std::erase_if(fresh, [&](eUIType element) {
        const UIManager& ui = *UIManager::Instance;
        return m_pictured.contains(element) || (ui.CheckActivePopupStack() && !ui.IsCurrentUI(element));
    });
    if (fresh.empty())
        return;

    // Pictures load, and what opens with a movement comes to rest.
    Frames(20);
    for (const eUIType element : fresh)
        if (IsOpen(element) && m_pictured.insert(element).second)
            Picture(NameOf(element));
}
} // namespace bots
