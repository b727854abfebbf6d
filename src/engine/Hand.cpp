/*
 * Plays the game from code: finds active objects by name, works out where they stand on the
 * screen, feeds pointer and key events into the stage's input and runs frames so that the engine
 * answers them. The finger's place is kept in _at and goes with its events, so a press has to come
 * before a move or a release. Each gesture runs at least one frame of a fixed length, whatever the
 * real time. An object that can't be found or touched makes the call throw.
 */
#include "engine/Hand.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <stdexcept>
#include <thread>

#include "base/File.h"
#include "base/Text.h"
#include "engine/Stage.h"
#include "engine/canvas/BoxCollider.h"
#include "engine/canvas/Label.h"

namespace engine {

using Kind = InputEvent::Kind;

// Only the last part has to be the object's own name; the rest may fit any ancestor, not just the
// parent. "Window/Ok" fits an Ok that is two levels below Window.
static bool IsNamed(const Object* object, std::string_view path) {
    const size_t slash = path.rfind('/');
    if (object->name != path.substr(slash == path.npos ? 0 : slash + 1)) return false;
    if (slash == path.npos) return true;
    for (object = object->Parent(); object; object = object->Parent())
        if (IsNamed(object, path.substr(0, slash))) return true;
    return false;
}

// Adds the active objects of that name to the list, in the order of drawing.
static void CollectNamed(Object& top, std::string_view path, std::vector<Object*>& found) {
    for (Object* child : top.Children()) {
        // What is below an inactive object isn't active in the scene either, so the walk doesn't
        // go in.
        if (!child->ActiveSelf()) continue;
        if (IsNamed(child, path)) found.push_back(child);
        CollectNamed(*child, path, found);
    }
}

// Whether a touch on the object hits it, something below it, or something that it is below of.
static bool IsReached(const Object& object) {
    // A touch on a button's label may land on the button, and one on a window's middle may land on
    // something inside it: both count.
    const Object* hit = Pointers::Find(Hand::PlaceOf(object));
    return hit && (hit->IsBelow(object) || object.IsBelow(*hit));
}

Object* Hand::Find(std::string_view name) {
    std::vector<Object*> found;
    CollectNamed(World::Root(), name, found);
    if (found.empty()) return nullptr;
    // Searched from the last drawn, so the topmost wins. If none can be reached, the last drawn is
    // still returned, which lets Press say what lies above it.
    auto reached = std::find_if(found.rbegin(), found.rend(), [](Object* object) { return IsReached(*object); });
    return reached == found.rend() ? found.back() : *reached;
}

static Object& MustFind(std::string_view name) {
    Object* found = Hand::Find(name);
    if (!found) throw std::runtime_error("there is no active " + std::string(name));
    return *found;
}

// A rectangle gives the middle of its area; another object is placed through a camera that shows
// it. Without such a camera the world's point is returned as it is.
Vec2 Hand::PlaceOf(const Object& object) {
    if (const Rectangle* place = Rectangle::Of(object)) return place->LocalToScreen(place->Area().Center());
    const Vec2 point = object.transform.WorldPosition().xy();
    const Camera* camera = PointerRaycaster::CameraOf(object);
    return camera ? camera->WorldToScreen(point) : point;
}

void Hand::Wait(float seconds) {
    // Rounded up: 0.05 seconds with frames of 1/30 make 1.5, so 2 frames run. Zero seconds still
    // run one.
    const int frames = std::max(1, static_cast<int>(std::ceil(seconds / _frameSeconds)));
    for (int i = 0; i < frames; ++i) _stage.Run(_frameSeconds);
}

void Hand::WaitUntil(const std::function<bool()>& happened, float atMost) {
    const auto latest = std::chrono::steady_clock::now() + std::chrono::seconds(60);
    for (float waited = 0; !happened(); waited += _frameSeconds) {
        // Frames can go by much faster than the time they stand for, so the game's seconds alone
        // would cut slow reading short.
        if (waited > atMost && std::chrono::steady_clock::now() > latest)
            throw std::runtime_error("it hasn't happened in time");
        Wait();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));  // for what is read from the disk
    }
}

void Hand::Feed(Kind kind) { _stage.frame.input.Feed({.kind = kind, .pointer = 1, .position = _at}); }

void Hand::PressAt(Vec2 point) {
    _at = point;
    Feed(Kind::Down);
    Wait();
}

void Hand::MoveTo(Vec2 point, float seconds) {
    const Vec2 from = _at;
    // Rounded down, unlike in Wait: 0.25 seconds with frames of 1/30 make 7 moves, the first a
    // seventh of the way and the last exactly at the point.
    const int frames = std::max(1, static_cast<int>(seconds / _frameSeconds));
    for (int i = 1; i <= frames; ++i) {
        _at = Lerp(from, point, static_cast<float>(i) / static_cast<float>(frames));
        Feed(Kind::Move);
        Wait();
    }
}

void Hand::Release() {
    Feed(Kind::Up);
    Wait();
}

void Hand::Press(std::string_view name) {
    // Gives a window up to 1.5 seconds of the game to come into reach. A name that isn't there
    // throws at once: this waits for reach, not for the object to appear.
    for (float waited = 0; waited < 1.5f && !IsReached(MustFind(name)); waited += _frameSeconds) Wait();
    // Looked up again, since the frames just run may have moved, replaced or removed the object.
    const Object& object = MustFind(name);
    if (!IsReached(object)) {
        const Object* above = Pointers::Find(PlaceOf(object));
        throw std::runtime_error("can't touch " + std::string(name) + ": " +
                                 (above ? above->name + " lies above it" : "no pointer finds it"));
    }
    PressAt(PlaceOf(object));
}

void Hand::Tap(std::string_view name) {
    Press(name);
    Release();
}

void Hand::TapOnceReady(std::string_view name) {
    // Unlike Press, this also bears that the object doesn't exist yet. No frame runs between the
    // last check and the tap, so Press finds it within reach.
    WaitUntil([name] {
        const Object* found = Find(name);
        return found && IsReached(*found);
    });
    Tap(name);
}

void Hand::Drag(std::string_view name, Vec2 way, float seconds) {
    Press(name);
    // Press has left _at in the object's middle, so the way counts from there.
    MoveTo(_at + way, seconds);
    Release();
}

void Hand::Type(std::string_view text) {
    while (!text.empty()) {
        // Cut by characters and advanced by the piece's own size, as a character can take several
        // bytes. All pieces are fed before the one frame that handles them.
        const std::string_view character = text::Prefix(text, 1);
        _stage.frame.input.Feed({.kind = Kind::Typed, .text = std::string(character)});
        text.remove_prefix(character.size());
    }
    Wait();
}

void Hand::Strike(Key key) {
    // Down and up reach the same frame, so the key is never held over a frame's end.
    _stage.frame.input.Feed({.kind = Kind::KeyDown, .key = key});
    _stage.frame.input.Feed({.kind = Kind::KeyUp, .key = key});
    Wait();
}

std::string Hand::Read(std::string_view name) const {
    for (const Label* label : MustFind(name).GetAllInChildren<Label>())
        if (label->IsRunning()) return label->Text();
    throw std::runtime_error("no text is seen at " + std::string(name));
}

void Hand::Shoot(const std::string& file) const { WriteFile(file, _stage.window.Screenshot().Png()); }

}  // namespace engine
