#include "engine/draw/Window.h"

#include <GLES3/gl3.h>
#include <SDL.h>
#include <fmt/core.h>

#include <stdexcept>
#include <thread>

#include "base/Log.h"
#include "engine/Clock.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/Painter.h"
#include "engine/draw/TextureMemory.h"
#include "engine/input/Input.h"

namespace engine {

static unsigned windowCount = 0;

Window* Window::Instance() { return InstanceOf<Window>::Current(); }

unsigned Window::Number() { return Instance() ? windowCount : 0; }

struct NoGraphics : std::runtime_error {
    using std::runtime_error::runtime_error;
};

template <class Error>
[[noreturn]] static void FailToOpen(const char* what) {
    std::string reason = SDL_GetError();
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    throw Error(fmt::format("{}: {}", what, reason));
}

// Room for title and borders. Half of it stays free above, as some systems take the place for that of the picture.
constexpr int FrameRoom = 70;

static SDL_Rect PlaceOnScreen(const WindowSettings& settings) {
    SDL_Rect room{};
    SDL_GetDisplayUsableBounds(0, &room);
    const double wide = room.w - FrameRoom, high = room.h - FrameRoom;
    const double scale = std::min({1.0, wide / settings.width, high / settings.height});
    if (scale <= 0) return {SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, settings.width, settings.height};
    constexpr double Widest = 2.5;  // times the height: beside that there would be black bars
    const int width = static_cast<int>(settings.fillsScreen ? std::min(wide, Widest * high) : settings.width * scale),
              height = static_cast<int>(settings.fillsScreen ? high : settings.height * scale);
    return {room.x + (room.w - width) / 2, room.y + (room.h - height) / 2, width, height};
}

// Xlib ends the program at the first question that the server refuses, as those of GLX from afar: before another way to
// draw is tried.
static void OutliveRefusals() {
    if (std::string_view(SDL_GetCurrentVideoDriver()) != "x11") return;
    using Handler = int (*)(void* display, void* error);
    void* set = SDL_LoadFunction(SDL_LoadObject("libX11.so.6"), "XSetErrorHandler");
    if (set) reinterpret_cast<Handler (*)(Handler)>(set)([](void*, void*) { return 0; });
}

void Window::Open(const WindowSettings& settings, bool hidden) {
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) FailToOpen<std::runtime_error>("no screen");
    OutliveRefusals();
    // Without any screen the library ends at its invisible driver by itself: nobody would see why nothing appears.
    if (!hidden && std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen") {
        SDL_SetError("the system shows no display");
        FailToOpen<std::runtime_error>("no screen");
    }
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    uint32_t flags = SDL_WINDOW_OPENGL | (hidden ? SDL_WINDOW_HIDDEN : SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    const SDL_Rect place = hidden ? SDL_Rect{0, 0, 16, 16} : PlaceOnScreen(settings);
    _window = SDL_CreateWindow(settings.title.c_str(), place.x, place.y, place.w, place.h, flags);
    _graphics = _window ? SDL_GL_CreateContext(_window) : nullptr;
    if (_graphics) return;
    if (_window) SDL_DestroyWindow(_window);
    FailToOpen<NoGraphics>("no graphics");
}

Window::Window(const WindowSettings& settings) {
    const char* driver = SDL_getenv("SDL_VIDEODRIVER");
    bool hidden = settings.hidden || (driver && std::string_view(driver) == "offscreen");
    if (hidden) {
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    }
    // Fingers and the mouse come as what they are.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
    // The screen stays on while the window has the focus. The system tells people who keeps it on.
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_SetHint(SDL_HINT_APP_NAME, settings.title.c_str());
    try {
        Open(settings, hidden);
    } catch (const NoGraphics&) {  // some drivers refuse this kind on the usual way, and have it on the other
        SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
        try {
            Open(settings, hidden);
        } catch (const NoGraphics&) {  // or not at all, and the processor has to draw
            SDL_setenv("LIBGL_ALWAYS_SOFTWARE", "1", true);
            Open(settings, hidden);
        }
    }
    SDL_GL_SetSwapInterval(hidden ? 0 : 1);
    // Where the driver gives a window in sRGB, unasked, it would convert our colours, which are in sRGB already.
    constexpr unsigned FRAMEBUFFER_SRGB = 0x8DB9;
    if (SDL_GL_ExtensionSupported("GL_EXT_sRGB_write_control")) glDisable(FRAMEBUFFER_SRGB);
    ++windowCount;
    _asleep = Clock::Instance().Asleep();
    TextureMemory::Instance().Open();
    _painter = std::make_unique<Painter>();
    if (hidden) _picture = std::make_unique<Texture>(settings.width, settings.height);
}

Window::~Window() {
    _picture.reset();
    _painter.reset();
    SDL_GL_DeleteContext(_graphics);
    SDL_DestroyWindow(_window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

Vec2 Window::Size() const {
    if (_picture) return _picture->Size();
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(_window, &width, &height);
    return {static_cast<float>(width), static_cast<float>(height)};
}

void Window::SetSize(int width, int height) {
    if (_picture)
        _picture = std::make_unique<Texture>(width, height);
    else
        SDL_SetWindowSize(_window, width, height);
}

bool Window::IsFullScreen() const { return (SDL_GetWindowFlags(_window) & SDL_WINDOW_FULLSCREEN_DESKTOP) != 0; }

// In the screen's own resolution. The library would take the pointer along with the window's corner.
void Window::SetFullScreen(bool on) {
    static SDL_Rect roomBefore;
    SDL_Rect room{};
    SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(_window), &room);
    if (on) roomBefore = room;
    int x = 0, y = 0, width = 0, height = 0;
    SDL_GetGlobalMouseState(&x, &y);
    SDL_GetWindowSize(_window, &width, &height);
    if (SDL_SetWindowFullscreen(_window, on ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0) != 0)
        logs::Warning("the window keeps its size: {}", SDL_GetError());
    // The screen has changed meanwhile. Where it has room for a window, only the system knows surely.
    if (!SDL_RectEquals(&room, &roomBefore)) {
        SDL_RestoreWindow(_window);
        SDL_SetWindowSize(_window, width - FrameRoom, height - FrameRoom);
        SDL_MaximizeWindow(_window);
    }
    SDL_WarpMouseGlobal(x, y);
}

bool Window::IsMinimised() const {
    // A maximised window is only said to be hidden then.
    return !_picture && (SDL_GetWindowFlags(_window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN)) != 0;
}

// Desktops on Wayland take icons from installed programs only.
void Window::SetIcon(const Sprite& picture) {
    if (!_picture) DrawForSystem(picture, 128, [this](SDL_Surface* icon) { SDL_SetWindowIcon(_window, icon); });
}

void Window::Paint(std::function<void(Painter&)> paint) {
    if (IsMinimised()) return;
    TextureMemory::Instance().BeginFrame();
    _paint = std::move(paint);
    PaintFrame(_picture.get(), !_picture);
    _drawCalls = _painter->TakeCalls();
}

void Window::PaintFrame(const Texture* on, bool hasPixels) const {
    Vec2 size = Size();
    if (size.x < 1 || size.y < 1) return;
    _painter->Into(on ? on->Frame() : 0, static_cast<int>(size.x), static_cast<int>(size.y), {0, 0, size.x, size.y},
                   _paint, hasPixels);
}

// What the screen has been given isn't ours to read any more.
Image Window::Screenshot() const {
    const Vec2 size = Size();
    std::unique_ptr<Texture> shot;
    if (!_picture) shot = std::make_unique<Texture>(static_cast<int>(size.x), static_cast<int>(size.y));
    const Texture& picture = _picture ? *_picture : *shot;
    if (_paint) PaintFrame(&picture, true);
    return picture.Read();
}

void Window::Show() {
    if (_picture) return;
    // The game goes on, if slowly: what it has begun ends, and the server hears of it.
    IsMinimised() ? SDL_Delay(50) : SDL_GL_SwapWindow(_window);
    WaitForNextFrame();
}

// A sleep ends a little late. The next frame is counted from when this one was due, or each would be later than the
// last.
void Window::WaitForNextFrame() {
    using namespace std::chrono;
    const auto now = steady_clock::now(), due = _shownAt + microseconds(1'000'000 / _frameRate);
    const bool sleeps = due > now + milliseconds(1);  // else the screen sets the pace, for which Show has waited
    if (sleeps) std::this_thread::sleep_until(due);
    _shownAt = sleeps ? due : now;
}

static std::pair<int, int> PlaceOfArrow() {
    std::pair<int, int> place;
    SDL_GetGlobalMouseState(&place.first, &place.second);
    return place;
}

// Some drivers lose all pictures and buffers while the device sleeps, and tell nobody.
void Window::RestorePixels() {
    constexpr double Shortest = 0.1;  // no sleep is that short
    const double asleep = Clock::Instance().Asleep();
    if (asleep < _asleep + Shortest) return;
    _asleep = asleep;
    _painter = std::make_unique<Painter>();
    LetterSheet::Instance().LosePixels();
    TextureMemory::Instance().LosePixels();
}

void Window::Poll(Input& input) {
    RestorePixels();  // first: who is touched may ask what is painted there
    TextureMemory::Instance().KeepPaintings();
    SDL_Event event;
    while (SDL_PollEvent(&event)) Take(event, input);
}

void Window::Take(const SDL_Event& from, Input& input) {
    using Kind = InputEvent::Kind;
    Vec2 size = Size();
    int width = 1, height = 1;
    SDL_GetWindowSize(_window, &width, &height);
    auto pointer = [&](Kind kind, int id, float x, float y) {  // x and y from 0 to 1, y down
        InputEvent event{kind};
        event.pointer = id;
        event.position = {x * size.x, (1 - y) * size.y};
        return event;
    };
    auto mouse = [&](Kind kind, int x, int y) {
        return pointer(kind, 0, static_cast<float>(x) / static_cast<float>(width),
                       static_cast<float>(y) / static_cast<float>(height));
    };
    auto loseMouse = [&] {
        if (SDL_GetMouseState(nullptr, nullptr) == 0) input.Feed(pointer(Kind::Move, 0, -9, -9));
    };
    auto notice = [&](Kind kind, bool on) {
        InputEvent event{kind};
        event.on = on;
        input.Feed(event);
    };
    switch (from.type) {
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (from.button.button == SDL_BUTTON_LEFT)
                input.Feed(
                    mouse(from.type == SDL_MOUSEBUTTONDOWN ? Kind::Down : Kind::Up, from.button.x, from.button.y));
            break;
        case SDL_MOUSEMOTION:
            if (_arrowOfFinger && _arrowOfFinger == PlaceOfArrow()) break;
            _arrowOfFinger.reset();
            input.Feed(mouse(Kind::Move, from.motion.x, from.motion.y));
            break;
        case SDL_MOUSEWHEEL: {
            InputEvent event = mouse(Kind::Wheel, from.wheel.mouseX, from.wheel.mouseY);
            event.wheel = from.wheel.preciseY;
            input.Feed(event);
            break;
        }
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: {
            Kind kind = from.type == SDL_FINGERDOWN ? Kind::Down : from.type == SDL_FINGERUP ? Kind::Up : Kind::Move;
            input.Feed(pointer(kind, Finger(from.tfinger.fingerId, kind == Kind::Up), from.tfinger.x, from.tfinger.y));
            _arrowOfFinger = PlaceOfArrow();
            if (kind == Kind::Down) loseMouse();
            break;
        }
        case SDL_KEYDOWN:
        case SDL_KEYUP: {
            InputEvent event{from.type == SDL_KEYDOWN ? Kind::KeyDown : Kind::KeyUp};
            const SDL_Keycode key = from.key.keysym.sym;
            event.key = key == SDLK_AC_BACK ? Key::Escape : key == SDLK_KP_ENTER ? Key::Enter : static_cast<Key>(key);
            input.Feed(event);
            break;
        }
        case SDL_TEXTINPUT: {
            InputEvent event{Kind::Typed};
            event.text = from.text.text;
            input.Feed(event);
            break;
        }
        case SDL_APP_WILLENTERBACKGROUND: notice(Kind::Pause, true); break;
        case SDL_APP_DIDENTERFOREGROUND: notice(Kind::Pause, false); break;
        case SDL_QUIT: notice(Kind::Quit, true); break;
        case SDL_WINDOWEVENT:
            switch (from.window.event) {
                case SDL_WINDOWEVENT_MINIMIZED: notice(Kind::Pause, true); break;
                case SDL_WINDOWEVENT_RESTORED: notice(Kind::Pause, false); break;
                case SDL_WINDOWEVENT_FOCUS_GAINED:
                    SDL_DisableScreenSaver();
                    notice(Kind::Focus, true);
                    break;
                case SDL_WINDOWEVENT_FOCUS_LOST:
                    SDL_EnableScreenSaver();
                    notice(Kind::Focus, false);
                    break;
                case SDL_WINDOWEVENT_LEAVE:  // after a quick move the last place is one inside
                    loseMouse();
                    break;
            }
            break;
    }
}

int Window::Finger(int64_t id, bool lifted) {
    auto slot = std::find(_fingers.begin(), _fingers.end(), id);
    if (slot == _fingers.end()) slot = std::find(_fingers.begin(), _fingers.end(), NoFinger);
    if (slot == _fingers.end()) slot = _fingers.insert(slot, id);
    *slot = lifted ? NoFinger : id;
    return static_cast<int>(slot - _fingers.begin()) + 1;
}

void ShowMessage(const std::string& title, const std::string& text) {
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), text.c_str(), nullptr);
}

}  // namespace engine
